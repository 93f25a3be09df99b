#pragma once

#include <charconv>
#include <string_view>

#include "engine/base/Geometry.h"
#include "foundations/Using.h"

namespace rosarium::ColorUtil {

// #RGB, #RGBA, #RRGGBB or #RRGGBBAA, as masters and packages write colours. Anything else is transparent
// black.
inline Color GetColorFromHex(std::string_view text) {
    constexpr Color none{0, 0, 0, 0};
    size_t digits = text.size() - 1, width = digits > 4 ? 2 : 1, count = digits / width;
    if (!text.starts_with('#') || digits % width || count < 3 || count > 4) return none;
    float parts[4] = {0, 0, 0, 1};
    for (size_t i = 0; i < count; ++i) {
        const char* start = text.data() + 1 + i * width;
        unsigned value = 0;
        if (std::from_chars(start, start + width, value, 16).ptr != start + width) return none;
        parts[i] = static_cast<float>(value) / (width == 2 ? 255.0f : 15.0f);
    }
    return {parts[0], parts[1], parts[2], parts[3]};
}

}  // namespace rosarium::ColorUtil
