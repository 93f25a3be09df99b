#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "events/state/EventRecord.h"

// The texts of the events' times and ranks. Times are shown as the device's clock has them.
namespace rosarium::Formatter {

// 3/5(金)09:07
std::string FormatSimpleDatetime(int64_t timestamp);
std::string FormatBasicEventPeriod(const EventRecord& event);
std::string FormatBasicFeverPeriod(EventFamily family, const Fever& fever);
std::string FormatCollectItemHistoryDateTime(int64_t timestamp);
// The text of that key with hours and minutes, each of two digits at least.
std::string FormatRemainingTime(std::string_view key, int64_t seconds);
// The rank, or why there is none.
std::string FormatRank(EventFamily family, int ranking, bool isRankedIn, bool isTallied);

}  // namespace rosarium::Formatter
