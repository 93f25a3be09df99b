#pragma once

#include "ui/FirstUse.h"

namespace rosarium {

// Asks the server and loads the guide ahead, so that ShowFirstUse has nothing to wait for. To be called behind
// the curtain: on a screen in her sight the player has begun to look around, and her taps would be lost.
Routine<> PrepareFirstUse(FirstUse type);

// Filled together with FirstUseWays.
struct FirstUsePreparation {
    std::function<Routine<>(FirstUse)> prepare;
};

}  // namespace rosarium
