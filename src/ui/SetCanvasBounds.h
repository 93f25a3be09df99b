#pragma once

#include <cmath>

#include "engine/base/Geometry.h"
#include "foundations/Using.h"

// Phones of 1125 × 2436 lose a part of their height to the notch. What styles place by the pixel shrinks by
// that.
namespace rosarium::SetCanvasBounds {

inline constexpr float HEIGHT_RATIO = 0.9039409f;

inline bool IsIPhoneX(Vector2 screen) {
    constexpr float shape = 1125.0f / 2436;
    return screen.y > 0 && std::abs(screen.x / screen.y - shape) <= 0.001f;
}
inline float HeightRatio(Vector2 screen) { return IsIPhoneX(screen) ? HEIGHT_RATIO : 1; }

}  // namespace rosarium::SetCanvasBounds
