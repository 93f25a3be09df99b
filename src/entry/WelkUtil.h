#pragma once

#include "engine/scene/Routine.h"
#include "foundations/Using.h"

namespace rosarium::WelkUtil {

// Tells the push service where this player's messages go. Once, and nothing depends on how it ends.
Routine<> SendPushToken();

}  // namespace rosarium::WelkUtil
