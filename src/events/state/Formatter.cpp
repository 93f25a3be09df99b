/*
 * Puts timestamps, spans of seconds and ranks into display text. Both period texts are built from
 * two strings of FormatSimpleDatetime, set into a localized pattern. Where the families word a
 * thing differently, the key is taken through the family's row.
 */
#include "events/state/Formatter.h"

#include "events/state/FamilyRow.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"

namespace rosarium::Formatter {

std::string FormatSimpleDatetime(int64_t timestamp) {
    DateTime time = UnixTime::FromUnixTime(timestamp);
    return Format("{0}/{1}({2}){3:D2}:{4:D2}", time.month, time.day,
                  UnixTime::GetShortenedDayOfWeek(timestamp), time.hour, time.minute);
}

std::string FormatBasicEventPeriod(const EventRecord& event) {
    return Localize("EVENT_PERIOD_FORMAT", FormatSimpleDatetime(event.started_at),
                    FormatSimpleDatetime(event.ended_at));
}

std::string FormatBasicFeverPeriod(EventFamily family, const Fever& fever) {
    return Localize(RowOf(family).Key("FEVER_SCHEDULE_RANGE_FORMAT"), FormatSimpleDatetime(fever.started_at),
                    FormatSimpleDatetime(fever.ended_at));
}

std::string FormatCollectItemHistoryDateTime(int64_t timestamp) {
    return UnixTime::LocalizeDate("COLLECT_EVENT_COLLECT_HISTORY_TAB_TEXT_DATE_FORMAT", timestamp);
}

std::string FormatRemainingTime(std::string_view key, int64_t seconds) {
    auto twoDigits = [](int64_t number) { return Format("{0:D2}", number); };
    // Hours are not carried into days, and odd seconds are dropped: 90059 seconds give 25 and 00,
    // 59 seconds give 00 and 00.
    return Localize(key, twoDigits(seconds / 3600), twoDigits(seconds % 3600 / 60));
}

std::string FormatRank(EventFamily family, int ranking, bool isRankedIn, bool isTallied) {
    const FamilyRow& row = RowOf(family);
    // Ranks count from 1, so a 0 falls through to the labels below even when isRankedIn is set.
    if (ranking >= 1 && isRankedIn) return Localize(row.Key("RANKING_RANK_LABEL"), ranking);
    return Localize(row.Key(isTallied ? "RANKING_NOT_CONTAINS_RANKING_LABEL" : "RANKING_UNCOUNTED_LABEL"));
}

}  // namespace rosarium::Formatter
