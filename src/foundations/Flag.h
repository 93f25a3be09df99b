#pragma once

#include "foundations/Json.h"

namespace rosarium {

// A member of a record that is true for the integer 1 only. A bool is true for anything but 0.
struct Flag {
    bool isSet = false;

    Flag(bool isSet = false) : isSet(isSet) {}
    operator bool() const { return isSet; }
};

inline bool ReadValue(JsonPlace place, Flag& flag) {
    int32_t number;
    if (!ReadValue(place, number)) return false;
    flag = number == 1;
    return true;
}

}  // namespace rosarium
