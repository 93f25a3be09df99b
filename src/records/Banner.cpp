/*
 * Reads banners from the data of "banner/list", picks and orders those that run at a given time,
 * and derives their period text and picture path.
 */
#include "records/Banner.h"

#include <algorithm>

#include "assets/packages/Packages.h"
#include "foundations/LanguageManager.h"
#include "foundations/Period.h"
#include "foundations/UnixTime.h"

namespace rosarium {

void Banner::Read(Fields& fields) {
    fields.Optional("banner_cd, description, order, start, end", Code, Description, OrderNo, Start, End);
    fields.Optional("important_flg, revival_flg, banner_type", ImportantFlg, RevivalFlg, FilterType);
    fields.Optional("scene, limit, text", Scene, Limit, DispTxt);
}

std::vector<Banner> Banner::All(const Json& apiresult, std::string_view list) {
    return apiresult["banner_list"].GetAsArray<Banner>(list);
}

std::vector<Banner> Banner::Make(const Json& apiresult, std::string_view list, int64_t now) {
    std::vector<Banner> banners = All(apiresult, list);
    // Drops the banners whose period does not hold the given time; an End of 0 sets no end.
    std::erase_if(banners, [now](const Banner& banner) {
        return !InPeriod(now, banner.Start, banner.End, PeriodEnd::InsideOrNone);
    });
    // Only in the list of events does the code decide between equals.
    if (list == EventList) std::ranges::stable_sort(banners, {}, &Banner::Code);
    // Stable, so banners with an equal OrderNo keep the order they had: by code among events, the
    // server's elsewhere.
    std::ranges::stable_sort(banners, {}, &Banner::OrderNo);
    return banners;
}

Option<Banner> Banner::OfSale(const Json& apiresult, const std::string& saleCd) {
    for (const Banner& banner : All(apiresult, EventList)) {
        if (banner.Scene.Param.GetAsString("code") == saleCd) return banner;
    }
    return {};
}

std::string Banner::ToLimitFormat() const {
    // The banner's own words win over the date. With neither, the text is empty, which is the case
    // that InDefilePeriod tells.
    if (Limit == 0 || !DispTxt.empty()) return DispTxt;
    return UnixTime::LocalizeDate("EVENT_TOP_PERIOD", Limit);
}

PictureFile Banner::File() const { return {PackageTextureBanner, "banner/" + Code + "_0.png"}; }

Option<std::string> RoundURL(const Json& apiresult) {
    Json lists = apiresult["banner_list"];
    // A missing flag reads as 0 and so counts as switched off.
    if (lists.GetAsInt("enable_plimmet_flg", 0) != 1) return {};
    return lists.GetAsString("round_api_url");
}

}  // namespace rosarium
