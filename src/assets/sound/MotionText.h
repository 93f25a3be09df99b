#pragma once

#include <string>

#include "foundations/Json.h"
#include "foundations/ReplaceAll.h"

namespace rosarium {

// What a motion says at a marked moment, such as {“se”: “2010”}: JSON, in quotes that a layout need not
// escape.
inline Json ParseMotionText(std::string text) {
    for (std::string_view quote : {"“", "”"}) text = ReplaceAll(std::move(text), quote, "\"");
    return Json::Parse(text);
}

}  // namespace rosarium
