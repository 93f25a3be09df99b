#pragma once

#include <charconv>
#include <optional>
#include <string_view>

#include "engine/base/Geometry.h"

namespace engine {

// #RRGGBB or #RRGGBBAA.
inline std::optional<Color> ParseColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    uint32_t value = 0;
    const char* end = text.data() + text.size();
    auto [stop, error] = std::from_chars(text.data() + 1, end, value, 16);
    if (error != std::errc() || stop != end) return {};
    return text.size() == 7 ? Color::Hex(value) : Color::Hex(value >> 8, float(value & 255) / 255);
}

}  // namespace engine
