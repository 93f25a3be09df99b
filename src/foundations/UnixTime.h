#pragma once

#include <cstdint>
#include <string>

#include "foundations/LanguageManager.h"
#include "foundations/Using.h"

namespace rosarium {

// A moment as the clock on the device shows it.
struct DateTime {
    int year = 1970;
    int month = 1;
    int day = 1;
    int hour = 0;
    int minute = 0;
    int second = 0;
    int dayOfWeek = 4;  // 0 is Sunday
};

// Unix seconds, as the server sends all its times, and what the player reads of them.
namespace UnixTime {

// The device's clock. Periods are compared with the time stamp of a reply instead.
int64_t Now();

DateTime FromUnixTime(int64_t unixTime);
int64_t FromDateTime(const DateTime& local);

// How long ago the last login was, in whole units that have begun: 61 minutes are 2 hours.
std::string GetLastLoginTime(int64_t timestamp, int64_t now = Now());
// 月, 火 and so on.
std::string GetShortenedDayOfWeek(int64_t unixTime);
// 2026.12.24
std::string GetDayText(int64_t unixTime);
// Empty for a time that is not set.
std::string GetParameterUpdatedDate(int64_t timestamp);
std::string GetLastRankingGeneratedDate(int64_t timestamp);

// The text of a key about a moment, for whose places there are year, month, day, hour, minute, second and day
// of the week.
std::string LocalizeDate(std::string_view key, int64_t timestamp);

// The text of a key about when something begins or ends: after the given arguments come month, day, day of the
// week, hour and minute.
template <class... Arguments>
std::string LocalizeEnd(std::string_view key, int64_t timestamp, const Arguments&... before) {
    DateTime end = FromUnixTime(timestamp);
    return Localize(key, before..., end.month, end.day, GetShortenedDayOfWeek(timestamp), end.hour,
                    end.minute);
}

}  // namespace UnixTime
}  // namespace rosarium
