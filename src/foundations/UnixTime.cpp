/*
 * Turns Unix seconds into the device's local calendar time and back, and words moments for the
 * player. FromUnixTime is the base: the day texts and LocalizeDate take their parts from it, so
 * they follow the device's time zone. Nothing is kept between calls.
 */
#include "foundations/UnixTime.h"

#include <algorithm>
#include <ctime>

namespace rosarium {

int64_t UnixTime::Now() { return std::time(nullptr); }

DateTime UnixTime::FromUnixTime(int64_t unixTime) {
    std::time_t time = unixTime;
    std::tm local{};
    localtime_r(&time, &local);
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour,
            local.tm_min,         local.tm_sec,     local.tm_wday};
}

int64_t UnixTime::FromDateTime(const DateTime& local) {
    std::tm time{};
    time.tm_year = local.year - 1900;
    time.tm_mon = local.month - 1;
    time.tm_mday = local.day;
    time.tm_hour = local.hour;
    time.tm_min = local.minute;
    time.tm_sec = local.second;
    // Lets mktime find out whether daylight saving applies; the 0 from the initialiser would claim
    // standard time and put summer moments an hour off where clocks change. dayOfWeek is not
    // passed on, since mktime ignores it.
    time.tm_isdst = -1;
    return std::mktime(&time);
}

std::string UnixTime::GetLastLoginTime(int64_t timestamp, int64_t now) {
    constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
    // A login later than now counts as now and gives a span of 0.
    int64_t span = now - std::clamp<int64_t>(timestamp, 0, std::max<int64_t>(now, 0));
    // Rounds up: 3660 seconds give (3660 + 3599) / 3600 = 2 hours.
    auto begun = [span](int64_t unit) { return (span + unit - 1) / unit; };
    if (span >= day) return Localize("FRIEND_PROFILE_LOGINDATE", begun(day));
    if (span >= hour) return Localize("FRIEND_PROFILE_LOGINHOUR", begun(hour));
    // Minutes go in steps of five: 360 seconds give 5 * 2 = 10, 3599 give 60. Anything under 6
    // minutes reads 1.
    return Localize("FRIEND_PROFILE_LOGINMINUTE", span >= 6 * minute ? 5 * begun(5 * minute) : 1);
}

std::string UnixTime::GetShortenedDayOfWeek(int64_t unixTime) {
    constexpr const char* names[] = {"日", "月", "火", "水", "木", "金", "土"};
    return names[FromUnixTime(unixTime).dayOfWeek];
}

std::string UnixTime::GetDayText(int64_t unixTime) {
    DateTime day = FromUnixTime(unixTime);
    return Format("{0:D4}.{1:D2}.{2:D2}", day.year, day.month, day.day);
}

std::string UnixTime::GetParameterUpdatedDate(int64_t timestamp) {
    return timestamp < 1 ? "" : LocalizeDate("PARAMETER_UPDATED_DATE", timestamp);
}

std::string UnixTime::GetLastRankingGeneratedDate(int64_t timestamp) {
    return timestamp < 1 ? "" : LocalizeDate("LAST_RANKING_GENERATED_DATE", timestamp);
}

std::string UnixTime::LocalizeDate(std::string_view key, int64_t timestamp) {
    DateTime date = FromUnixTime(timestamp);
    return Localize(key, date.year, date.month, date.day, date.hour, date.minute, date.second,
                    GetShortenedDayOfWeek(timestamp));
}

}  // namespace rosarium
