#pragma once

#include <functional>

#include "core/net/Call.h"
#include "engine/scene/Routine.h"
#include "records/UserStatus.h"

namespace rosarium::minigames {

// Offers one way to more stamina, and a video beside it, and carries out what the player chooses. `status`
// gets the new totals, and has to last as long as the routine; `onRecovered` runs before she is told of them.
Routine<> ShowStaminaShortageModal(UserStatus& status, StatusHandlers errors,
                                   std::function<void()> onRecovered);

}  // namespace rosarium::minigames
