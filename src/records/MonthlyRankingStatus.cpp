/*
 * Picks the notice about the ranking's updates from the date and time of the timestamp, testing
 * for a running tally first because that overrides the calendar.
 */
#include "records/MonthlyRankingStatus.h"

#include <chrono>

#include "foundations/UnixTime.h"

namespace rosarium {

UpdateAttentionMessage GetDateCategory(int64_t timestamp, const MonthlyRankingStatus& status) {
    using enum UpdateAttentionMessage;
    DateTime now = UnixTime::FromUnixTime(timestamp);
    if (status.ranking_tally_flg == 0 || (now.day == 1 && now.hour < 5)) return Aggregation;
    if (now.day < 23) return AM5Update;

    auto lastDay = (std::chrono::year(now.year) / now.month / std::chrono::last).day();
    // In April this holds from 23:50 on the 30th.
    bool isEnding = unsigned(now.day) == unsigned(lastDay) && now.hour == 23 && now.minute >= 50;
    return isEnding ? BeforeTheEnd : Every10Minutes;
}

}  // namespace rosarium
