#pragma once

#include <charconv>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Geometry.h"

namespace engine {

// #RRGGBB or #RRGGBBAA; in the short forms, #RGB and #RGBA, each digit stands for two.
inline std::optional<Color> ParseColor(std::string_view text) {
    if (!text.starts_with('#')) return {};
    std::string digits;
    for (char digit : text.substr(1)) digits.append(text.size() <= 5 ? 2 : 1, digit);
    if (digits.size() != 6 && digits.size() != 8) return {};
    uint32_t value = 0;
    const char* end = digits.data() + digits.size();
    auto [stop, error] = std::from_chars(digits.data(), end, value, 16);
    if (error != std::errc() || stop != end) return {};
    return digits.size() == 6 ? Color::Hex(value) : Color::Hex(value >> 8, float(value & 255) / 255);
}

}  // namespace engine
