/*
 * Picks and words the banners that advertise sales, out of the data of "banner/list". Make reads
 * the rows under "combinedsale", OfSale those under "event_top", so a banner found by one need not
 * be known to the other.
 */
#include "purchase/sales/SaleBanner.h"

#include <algorithm>

#include "assets/packages/Packages.h"
#include "foundations/LanguageManager.h"
#include "foundations/Period.h"
#include "foundations/UnixTime.h"

namespace rosarium {

std::vector<SaleBanner> SaleBanner::Make(const Json& banners, int64_t now) {
    auto shown = banners["banner_list"].GetAsArray<SaleBanner>("combinedsale");
    std::erase_if(shown,
                  [now](auto& row) { return !InPeriod(now, row.start, row.end, PeriodEnd::InsideOrNone); });
    // Rows of equal order stay as the server sent them.
    std::ranges::stable_sort(shown, {}, &SaleBanner::order);
    return shown;
}

Option<SaleBanner> SaleBanner::OfSale(const Json& banners, const std::string& saleCd) {
    for (const SaleBanner& banner : banners["banner_list"].GetAsArray<SaleBanner>("event_top")) {
        if (banner.scene.Param.GetAsString("code") == saleCd) return banner;
    }
    return {};
}

std::string SaleBanner::ToLimitFormat() const {
    // Words from the server win over the day; without either the result is empty.
    if (limit == 0 || !text.empty()) return text;
    DateTime last = UnixTime::FromUnixTime(limit);
    // Month and day are padded to two digits, so March 5 gives "03" and "05".
    return Localize("EVENT_TOP_PERIOD", last.year, Format("{0:D2}", last.month), Format("{0:D2}", last.day));
}

PictureFile SaleBanner::File() const { return {PackageTextureBanner, "banner/" + banner_cd + "_0.png"}; }

}  // namespace rosarium
