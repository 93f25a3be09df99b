#pragma once

#include <string>

#include "foundations/Json.h"

namespace rosarium {

// What a motion says at a marked moment, such as {“se”: “2010”}: JSON, in quotes that a layout need not escape.
inline Json ParseMotionText(std::string text) {
    for (std::string_view quote : {"“", "”"})
        for (size_t at; (at = text.find(quote)) != text.npos;) text.replace(at, quote.size(), "\"");
    return Json::Parse(text);
}

}  // namespace rosarium
