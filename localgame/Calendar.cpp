/*
 * Reckons with days, weeks and months in the machine's time zone, and turns date placeholders in
 * JSON text into numbers. The beginnings of days and months come from changing the fields of a
 * local time and letting mktime put them in order, so a day 32 or a month 13 rolls over. WithDates
 * finds each placeholder, ReadDistance sums its terms, and DateFrom applies them to the origin.
 */
#include "localgame/Calendar.h"

#include <charconv>
#include <ctime>
#include <stdexcept>
#include <string_view>

namespace localgame {
namespace {

std::tm LocalTime(int64_t time) {
    std::time_t seconds = time;
    std::tm local{};
    localtime_r(&seconds, &local);
    return local;
}

int64_t BeginOf(std::tm day) {
    day.tm_hour = day.tm_min = day.tm_sec = 0;
    // Lets mktime find out whether summer time holds on that day. The flag of the day it was
    // derived from could put the result an hour off.
    day.tm_isdst = -1;
    return std::mktime(&day);
}

struct Distance {
    int steps = 0;  // days or months
    int64_t seconds = 0;
};

// "+1+15h-30m"
Distance ReadDistance(std::string_view terms) {
    // "+1+15h-30m" gives 1 step and 54000 - 1800 = 52200 seconds.
    Distance distance;
    for (std::string_view rest = terms; !rest.empty();) {
        int number = 0;
        // Begins behind the sign, because from_chars takes no plus.
        auto [end, error] = std::from_chars(rest.data() + 1, rest.data() + rest.size(), number);
        if (error != std::errc() || (rest[0] != '+' && rest[0] != '-'))
            throw std::invalid_argument("'" + std::string(terms) + "' is no distance in time");
        if (rest[0] == '-') number = -number;
        rest.remove_prefix(end - rest.data());
        if (rest.starts_with('h') || rest.starts_with('m')) {
            distance.seconds += number * (rest[0] == 'h' ? secondsAnHour : secondsAMinute);
            rest.remove_prefix(1);
        } else {
            distance.steps += number;
        }
    }
    return distance;
}

int64_t DateFrom(std::string_view origin, Distance distance, int64_t now) {
    if (origin == "month") return MonthNumber(now, distance.steps);
    if (origin == "day") return Midnight(now, distance.steps) + distance.seconds;
    // From "now" a step is a fixed 86400 seconds, while from "day" it is a calendar day, which may
    // be an hour shorter or longer.
    return now + distance.steps * secondsADay + distance.seconds;
}

}  // namespace

int64_t Midnight(int64_t time, int daysLater) {
    std::tm local = LocalTime(time);
    local.tm_mday += daysLater;
    return BeginOf(local);
}

int64_t MonthBegin(int64_t time, int monthsLater) {
    std::tm local = LocalTime(time);
    local.tm_mon += monthsLater;
    local.tm_mday = 1;
    return BeginOf(local);
}

// Sunday is 0 in tm_wday and goes back 6 days, Monday is 1 and goes back none.
int64_t WeekBegin(int64_t time) { return Midnight(time, -((LocalTime(time).tm_wday + 6) % 7)); }

int64_t DayNumber(int64_t time) { return MonthNumber(time) * 100 + LocalTime(time).tm_mday; }

int64_t MonthNumber(int64_t time, int monthsLater) {
    std::tm local = LocalTime(time);
    // Counted through from year 0, so that years need no care: January 2024 less one is 24287,
    // which is 2023 * 12 + 11 and gives 202312.
    int months = (local.tm_year + 1900) * 12 + local.tm_mon + monthsLater;
    return months / 12 * 100 + months % 12 + 1;
}

std::string WithDates(std::string json, int64_t now) {
    for (std::string_view origin : {"day", "now", "month"}) {
        std::string opening = "\"{" + std::string(origin);
        for (size_t at = 0; (at = json.find(opening, at)) != json.npos; ++at) {
            size_t terms = at + opening.size(), end = json.find("}\"", terms);
            if (end == json.npos) throw std::invalid_argument("a date does not end");
            Distance distance = ReadDistance(std::string_view(json).substr(terms, end - terms));
            // The quotes are replaced too, so the value becomes a JSON number and not a string.
            json.replace(at, end + 2 - at, std::to_string(DateFrom(origin, distance, now)));
        }
    }
    return json;
}

}  // namespace localgame
