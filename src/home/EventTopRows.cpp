#include "home/EventTopRows.h"

#include "foundations/LanguageManager.h"

namespace rosarium::home {
namespace {

EventTopRow PromotionRow(const auto& promotion, const char* action, const JsonValue& parameters) {
    return {{.Description = promotion.roundText, .Scene = ActionRunner::Parameter(action, parameters)},
            true,
            promotion.imageURL};
}

}  // namespace

std::vector<EventTopRow> MakeEventTopRows(const std::vector<Banner>& banners,
                                          const Option<BvRoundBannerResult>& round,
                                          const Option<BvRoundWebBrowserBannerResult>& page) {
    std::vector<EventTopRow> rows;
    for (const Banner& banner : banners) rows.push_back({banner});
    if (round) {
        JsonValue parameters{{"title", Localize("ROUND_WEBVIEW_TITLE")}, {"code", round->code}};
        rows.insert(rows.begin() + std::min<size_t>(4, rows.size()),
                    PromotionRow(*round, "round", parameters));
    }
    if (page) rows.push_back(PromotionRow(*page, "browser", {{"url", page->url}}));
    return rows;
}

}  // namespace rosarium::home
