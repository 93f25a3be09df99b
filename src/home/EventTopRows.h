#pragma once

#include "home/BvRoundBannerRequest.h"
#include "records/Banner.h"

namespace rosarium::home {

// A row of the list of events: a banner of the game's own, or one that promotes another game.
struct EventTopRow : Banner {
    bool isPromotion = false;
    std::string ImageURL;  // only of a promotion
};

// The round stands fifth, or behind fewer banners; the outside page last.
std::vector<EventTopRow> MakeEventTopRows(const std::vector<Banner>& banners,
                                          const Option<BvRoundBannerResult>& round,
                                          const Option<BvRoundWebBrowserBannerResult>& page);

}  // namespace rosarium::home
