#pragma once

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "engine/base/Geometry.h"
#include "foundations/Using.h"

namespace rosarium {

// The progress of a timed change, from 0 to 1. Its owner moves it on, frame by frame.
struct DurationFunction {
    float Length = -1;
    float Value = 1;

    DurationFunction() = default;  // has finished from the start
    explicit DurationFunction(float seconds) : Length(seconds), Value(0) {}

    void Update(float deltaTime) {
        Value = Length <= 0 ? 1 : std::clamp(Value + deltaTime / Length, 0.0f, 1.0f);
    }
    bool IsFinished() const { return Value >= 1; }
    void Reset() { Value = 0; }
    void Flush() { Value = 1; }
};

// Curves over a progress from 0 to 1. Some fall, and some come back to where they began.
namespace Easing {

using Map = std::function<float(float)>;

constexpr float kPi = std::numbers::pi_v<float>;

inline float Linear(float r) { return r; }
inline float EaseOutSine(float r) { return std::sin(r * kPi / 2); }
inline float EaseInSine(float r) { return std::sin((1 - r) * kPi / 2); }  // falls from 1 to 0
inline float EaseUpCos(float r) { return (1 - std::cos(r * kPi)) / 2; }
inline float EaseDownCos(float r) { return (std::cos(r * kPi) + 1) / 2; }
inline float EaseSemiCircle(float r) { return std::sin(r * kPi); }  // 0, 1, 0
inline float Cyclic(float r) { return std::sin(2 * kPi * std::fmod(r, 1.0f)); }
inline Map EaseTriangle(float apex = 0.5f) {  // 0, 1 at the apex, 0
    return [apex](float r) { return r <= apex ? r / apex : (1 - r) / (1 - apex); };
}
inline Map Fixed(float value) {
    return [value](float) { return value; };
}

template <class T>
T Interpolate(const Map& map, T start, T end, const DurationFunction& duration) {
    return Lerp(start, end, map(duration.Value));
}

}  // namespace Easing

}  // namespace rosarium
