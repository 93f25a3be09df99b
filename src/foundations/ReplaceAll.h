#pragma once

#include <string>
#include <string_view>

namespace rosarium {

// What is put in is not searched again. An empty mark is found nowhere.
inline std::string ReplaceAll(std::string text, std::string_view mark, std::string_view with) {
    if (mark.empty()) return text;
    for (size_t at = 0; (at = text.find(mark, at)) != text.npos; at += with.size())
        text.replace(at, mark.size(), with);
    return text;
}

}  // namespace rosarium
