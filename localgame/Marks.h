#pragma once

#include <string>

#include "localgame/Visit.h"

namespace localgame {

// Many actions only say that the player has seen something. Notes it for Player::HasSeen; false when the
// action is not one of them.
bool NoteSeen(Visit& visit, const std::string& action);

}  // namespace localgame
