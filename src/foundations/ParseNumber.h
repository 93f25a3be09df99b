#pragma once

#include <charconv>
#include <cstdint>
#include <string_view>

#include "foundations/Option.h"

namespace rosarium {

// None unless the whole text is a decimal number of 32 bits.
inline Option<int32_t> ParseNumber(std::string_view text) {
    int32_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

}  // namespace rosarium
