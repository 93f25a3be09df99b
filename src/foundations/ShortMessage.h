#pragma once

#include <string>
#include <string_view>

#include "engine/text/Utf8.h"
#include "foundations/Using.h"

namespace rosarium::Utilities {

// A text of more than `length` characters is cut there and ends in "…". Characters are counted in 16-bit
// units, like the server's limits; none is cut in two.
inline std::string CreateShortMessage(std::string_view text, int length) {
    for (std::string_view rest = text; !rest.empty();) {
        size_t kept = text.size() - rest.size();
        length -= TakeCharacter(rest) > 0xFFFF ? 2 : 1;
        if (length < 0) return std::string(text.substr(0, kept)) + "…";
    }
    return std::string(text);
}

}  // namespace rosarium::Utilities
