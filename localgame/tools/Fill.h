#pragma once

#include <map>
#include <string>

namespace localgame {

// "{name}" in a text becomes the value of that name. Brackets without a value stay as they are.
inline std::string Fill(std::string text, const std::map<std::string, std::string>& values) {
    for (auto& [name, value] : values) {
        std::string sign = "{" + name + "}";
        for (size_t at = 0; (at = text.find(sign, at)) != text.npos; at += value.size())
            text.replace(at, sign.size(), value);
    }
    return text;
}

}  // namespace localgame
