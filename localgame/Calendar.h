#pragma once

#include <cstdint>
#include <string>

// Times are Unix seconds. Days and months are those of this machine, as on the player's screen.
namespace localgame {

inline constexpr int64_t secondsAMinute = 60;
inline constexpr int64_t secondsAnHour = 60 * secondsAMinute;
inline constexpr int64_t secondsADay = 24 * secondsAnHour;

// The beginning of that day, or of one so many days later.
int64_t Midnight(int64_t time, int daysLater = 0);
// However the clock was set meanwhile.
inline bool IsSameDay(int64_t a, int64_t b) { return Midnight(a) == Midnight(b); }
// The midnight with which the month began, or one so many months later.
int64_t MonthBegin(int64_t time, int monthsLater = 0);
// The midnight with which the last Monday began.
int64_t WeekBegin(int64_t time);
// As 20240131 and 202401.
int64_t DayNumber(int64_t time);
int64_t MonthNumber(int64_t time, int monthsLater = 0);

// An end of 0 is none.
constexpr bool IsWithin(int64_t time, int64_t start, int64_t end) {
    return start <= time && (end <= 0 || time < end);
}

// Turns the dates in a JSON text into numbers: "{day}" is the last midnight, "{day-3}" and "{day+7}" are
// others, "{day+1+15h}" is tomorrow at three, "{now-20m}" a while ago, "{month-1}" the last month's number.
// Throws when one of them cannot be read.
std::string WithDates(std::string json, int64_t now);

}  // namespace localgame
