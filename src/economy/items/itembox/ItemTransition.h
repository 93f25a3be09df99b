#pragma once

#include "economy/items/status/UserItem.h"
#include "engine/scene/Routine.h"

namespace rosarium::items {

// Shows an item that is spent elsewhere, and leads there if the player likes.
Routine<> OfferTransition(UserItem item);

}  // namespace rosarium::items
