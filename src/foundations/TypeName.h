#pragma once

#include <string_view>

#include "foundations/Using.h"

namespace rosarium {

// "rosarium::Card", for messages.
template <class T>
constexpr std::string_view TypeName() {
    std::string_view function = __PRETTY_FUNCTION__;  // ends in "[T = rosarium::Card]"
    size_t start = function.rfind("= ") + 2;
    return function.substr(start, function.size() - 1 - start);
}

}  // namespace rosarium
