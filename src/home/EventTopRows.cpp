/*
 * Builds the list of events out of the game's own banners and up to two promotions of another
 * game. Each promotion becomes an ordinary row whose Scene holds the action to run, so a tap needs
 * no special case.
 */
#include "home/EventTopRows.h"

#include "foundations/LanguageManager.h"

namespace rosarium::home {
namespace {

// Works for both kinds of result, as each has a roundText and an imageURL. The inner braces fill
// the Banner base; its other fields keep their defaults.
EventTopRow PromotionRow(const auto& promotion, const char* action, const JsonValue& parameters) {
    return {{.Description = promotion.roundText, .Scene = ActionRunner::Parameter(action, parameters)},
            true,
            promotion.imageURL};
}

EventTopRow MakeRoundBanner(const BvRoundBannerResult& round) {
    return PromotionRow(round, "round", {{"title", Localize("ROUND_WEBVIEW_TITLE")}, {"code", round.code}});
}

EventTopRow MakeWebBrowserBanner(const BvRoundWebBrowserBannerResult& page) {
    return PromotionRow(page, "browser", {{"url", page.url}});
}

}  // namespace

std::vector<EventTopRow> MakeEventTopRows(const std::vector<Banner>& banners,
                                          const Option<BvRoundBannerResult>& round,
                                          const Option<BvRoundWebBrowserBannerResult>& page) {
    std::vector<EventTopRow> rows;
    for (const Banner& banner : banners) rows.push_back({banner});
    // With six banners the round goes in at index 4; with two it goes in at index 2, their end.
    // The page is added afterwards and so stays behind it.
    if (round) rows.insert(rows.begin() + std::min<size_t>(4, rows.size()), MakeRoundBanner(*round));
    if (page) rows.push_back(MakeWebBrowserBanner(*page));
    return rows;
}

}  // namespace rosarium::home
