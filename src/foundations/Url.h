#pragma once

#include <cctype>
#include <charconv>
#include <string>
#include <string_view>

#include "foundations/Option.h"

namespace rosarium::Url {

// The byte that the text begins with, when that is written as "%E3".
inline Option<char> EscapedByte(std::string_view text) {
    if (text.size() < 3 || text[0] != '%') return {};
    unsigned byte = 0;
    const char* end = text.data() + 3;
    if (std::from_chars(text.data() + 1, end, byte, 16).ptr != end) return {};
    return static_cast<char>(byte);
}

// "%E3%81%82+b" reads "あ b". A percent sign that begins no escape stands: "50% OFF".
inline std::string Unescape(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        auto escaped = EscapedByte(text);
        plain += escaped.GetOrElse(text[0] == '+' ? ' ' : text[0]);
        text.remove_prefix(escaped ? 3 : 1);
    }
    return plain;
}

// A path as it stands in an address: letters, digits, "-._~" and slashes stay, all else is written as
// "%E3%81%82".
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

// One name in such a path: it can neither hold further folders nor lead out of its own.
inline std::string EscapeSegment(std::string_view name) {
    std::string escaped;
    for (char c : EscapePath(name)) escaped += c == '/' ? "%2F" : std::string(1, c);
    return name == ".." ? "%252E%252E" : escaped;
}

}  // namespace rosarium::Url
