#pragma once

#include <algorithm>
#include <cstdint>

#include "localgame/FieldList.h"

namespace localgame {

// A balance that comes back with time, a point every `Seconds`, up to `Full`. Gifts may raise it above that.
template <int64_t Full, int64_t Seconds>
struct Refilling {
    static constexpr int64_t full = Full;

    int64_t value = Full;
    int64_t since = 0;  // when the next point began to grow; 0: at the next visit

    void CatchUp(int64_t now) {
        if (since == 0 || since > now) since = now;
        int64_t grown = std::clamp<int64_t>(Full - value, 0, (now - since) / Seconds);
        value += grown;
        since = value >= Full ? now : since + grown * Seconds;
    }
    int64_t SecondsUntilFull(int64_t now) const {
        return value >= Full ? 0 : since + (Full - value) * Seconds - now;
    }

    void List(FieldList& fields) { fields(NAMED(value, since)); }
};

}  // namespace localgame
