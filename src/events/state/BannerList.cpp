/*
 * Reads the banners of an event, keeps those whose period fits the given time, and words how long
 * a banner's bonus can still be won. The filter runs once, in the constructor, so a list kept for
 * long does not drop banners that end later.
 */
#include "events/state/BannerList.h"

#include "events/state/Formatter.h"
#include "foundations/LanguageManager.h"
#include "foundations/Period.h"

namespace rosarium {

// "is_limit_flg" says in the scenario event that there is a limit, in the others that it has passed.
std::string BannerList::Banner::LimitText(EventFamily family) const {
    if (family == EventFamily::Scenario) {
        if (!is_limit_flg) return "";
        if (is_bonus_expired || get_flg) return Localize("SCENARIO_EVENT_BANNER_LIMIT_EXPIRED");
        // Unlike below, 0 gives no text here.
        if (limit_time < 1) return "";
        return Formatter::FormatRemainingTime("SCENARIO_EVENT_BANNER_LIMIT_TIME_FORMAT", limit_time);
    }
    // With the flag set, -1 gives the expired text; without it, -1 gives none. A 0 that is not yet
    // won is still shown as remaining time.
    if (is_limit_flg && (limit_time < 0 || get_flg)) return Localize("COLLECT_EVENT_BANNER_LIMIT_EXPIRED");
    if (limit_time < 0) return "";
    return Formatter::FormatRemainingTime("COLLECT_EVENT_BANNER_LIMIT_TIME_FORMAT", limit_time);
}

void BannerList::Banner::Read(Fields& fields) {
    fields.Optional(NAMED(event_banner_cd, title, order, start, end, get_flg, is_limit_flg, limit_time));
    fields.Optional(NAMED(is_bonus_expired, important_flg, revival_flg, banner_type, bonus_cd, scene));
    // A second key for the same field, so the code is found under either name.
    fields.Optional("event_bonus_cd", bonus_cd);
}

BannerList::BannerList(const Json& data, int64_t now) : banner_list(data.GetAsArray<Banner>("banner_list")) {
    std::erase_if(banner_list, [now](const Banner& banner) {
        return !InPeriod(now, banner.start, banner.end, PeriodEnd::InsideOrNone);
    });
}

}  // namespace rosarium
