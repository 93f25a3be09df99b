#pragma once

#include <cctype>
#include <charconv>
#include <optional>
#include <string>
#include <string_view>

#include "foundations/Using.h"

namespace rosarium::Url {

// "%E3%81%82+b" reads "あ b". Nothing when a percent sign isn't followed by two digits.
inline std::optional<std::string> Unescape(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned byte = text[i] == '+' ? ' ' : static_cast<unsigned char>(text[i]);
        if (text[i] == '%') {
            const char* digits = text.data() + i + 1;
            if (i + 2 >= text.size() || std::from_chars(digits, digits + 2, byte, 16).ptr != digits + 2) return {};
            i += 2;
        }
        plain += static_cast<char>(byte);
    }
    return plain;
}

// A path as it stands in an address: letters, digits, "-._~" and slashes stay, all else is written as "%E3%81%82".
inline std::string EscapePath(std::string_view path) {
    constexpr std::string_view hex = "0123456789ABCDEF";
    std::string escaped;
    for (unsigned char c : path) {
        if (std::isalnum(c) || std::string_view("-._~/").find(char(c)) != std::string_view::npos) {
            escaped += char(c);
        } else {
            ((escaped += '%') += hex[c >> 4]) += hex[c & 15];
        }
    }
    return escaped;
}

}  // namespace rosarium::Url
