#pragma once

#include "friends/FriendVariant.h"

// The two errands for which she types something. Whatever is refused comes back into the field.
namespace rosarium::friends {

// True when the request has gone out.
Routine<bool> ApplyTo(FriendVariant variant, Friend player);
Routine<> WriteTo(FriendVariant variant, Friend player);

}  // namespace rosarium::friends
