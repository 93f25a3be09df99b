#pragma once

namespace rosarium {

// The sound of a tap: going on, or back. Buttons play it by themselves.
struct SoundManager {
    static void PlayButtonSE(bool isPositive);
};

}  // namespace rosarium
