#pragma once

#include <string>
#include <string_view>

namespace rosarium {

// Puts the player's name into a text. In one pass, so that a name which looks like a placeholder stays as it
// is.
inline std::string AddressedTo(std::string_view text, const std::string& name) {
    constexpr std::string_view upper = "%NAME%", lower = "%name%";
    std::string addressed;
    while (!text.empty()) {
        bool isName = text.starts_with(upper) || text.starts_with(lower);
        addressed += isName ? std::string_view(name) : text.substr(0, 1);
        text.remove_prefix(isName ? upper.size() : 1);
    }
    return addressed;
}

}  // namespace rosarium
