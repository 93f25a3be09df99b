#pragma once

#include "economy/items/status/UserItem.h"
#include "engine/scene/Routine.h"

namespace rosarium::items {

// Asks for which event and how many, uses them, and shows what came of it. True when the item box is out of
// date after that.
Routine<bool> ConsumeItem(UserItem item, UserStatus status);

}  // namespace rosarium::items
