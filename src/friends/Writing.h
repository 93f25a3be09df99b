#pragma once

#include "friends/FriendVariant.h"

// The two errands for which she types something. Words that are refused come back into the field.
namespace rosarium::friends {

// True when the request has gone out. From a profile, only a refusal of the words brings the message back.
Routine<bool> ApplyTo(FriendVariant variant, Friend player, Page from);
Routine<> WriteTo(FriendVariant variant, Friend player);

}  // namespace rosarium::friends
