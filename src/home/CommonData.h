#pragma once

#include "foundations/Singleton.h"

namespace rosarium {

// What screens tell each other for as long as the game runs.
struct CommonData : Singleton<CommonData> {
    bool IsStartupFlag = false;  // the player is being shown her first steps
};

}  // namespace rosarium
