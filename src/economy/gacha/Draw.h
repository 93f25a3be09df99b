#pragma once

#include "economy/gacha/GachaUserStatus.h"
#include "engine/scene/Routine.h"

namespace rosarium::gacha {

// All that follows a tap on a draw button: the question what to pay with, the draw, and the way to its
// animation.
Routine<> Draw(Gacha gacha, UserStatus status, PlayCount type);

}  // namespace rosarium::gacha
