#pragma once

#include <algorithm>

namespace rosarium {

// How fast messages are typed. Readers choose from VerySlow on.
enum class TextSpeed { NoWait, VerySlow, Slow, Normal, Fast, VeryFast };

inline TextSpeed ToTextSpeed(int value) { return static_cast<TextSpeed>(std::clamp(value, 1, 5)); }
inline TextSpeed Faster(TextSpeed speed) { return ToTextSpeed(static_cast<int>(speed) + 1); }
inline TextSpeed Slower(TextSpeed speed) { return ToTextSpeed(static_cast<int>(speed) - 1); }

// Seconds for each letter; below 0 all are there at once.
inline float ToFloat(TextSpeed speed) {
    switch (speed) {
        case TextSpeed::NoWait: return -1;
        case TextSpeed::VerySlow: return 0.15f;
        case TextSpeed::Slow: return 0.1f;
        case TextSpeed::Normal: break;
        case TextSpeed::Fast:
        case TextSpeed::VeryFast: return 1 / 60.0f;
    }
    return 0.05f;
}

}  // namespace rosarium
