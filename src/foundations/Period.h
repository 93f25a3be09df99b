#pragma once

#include <cstdint>

#include "foundations/Using.h"

namespace rosarium {

// What the last second of a period means. Where an end may be missing, 0 or less stands for none.
enum class PeriodEnd { Inside, Outside, InsideOrNone, OutsideOrNone };

// Times are Unix seconds; `now` is the time stamp of the user reply that the screen stands on.
constexpr bool InPeriod(int64_t now, int64_t start, int64_t end, PeriodEnd rule) {
    if (now < start) return false;
    if (end <= 0 && (rule == PeriodEnd::InsideOrNone || rule == PeriodEnd::OutsideOrNone)) return true;
    return now < end || (now == end && (rule == PeriodEnd::Inside || rule == PeriodEnd::InsideOrNone));
}

}  // namespace rosarium
