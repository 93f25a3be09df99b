#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "foundations/Record.h"

// Videos that earn tickets or stamina:
//
//     RewardAdsGet offer = co_await RewardAdsUtil::ApiRewardAdsGet(AdsType::Story);
//     _watch->SetActive(RewardAdsUtil::IsOffered(AdsType::Story, offer));
//     …
//     Option<RewardAdsSave> earned = co_await RewardAdsUtil::Watch(AdsType::Story, offer);
namespace rosarium {

enum class AdsType { Story, Minigame };

// What a video would earn.
struct RewardAdsGet {
    std::string ads_cd;  // empty: nothing, at the moment
    int32_t add_tickets = 0;
    int32_t add_stamina_p = 0;
    std::string present_item_cd;

    void Read(Fields& fields) {
        fields.Optional(NAMED(ads_cd, present_item_cd));
        fields.Within(0, 999'999).Optional(NAMED(add_tickets, add_stamina_p));
    }
};

// What it has earned, and the new totals.
struct RewardAdsSave {
    int32_t add_tickets = 0;
    int32_t remain_tickets = 0;
    int32_t add_stamina_p = 0;
    int32_t stamina_p = 0;
    std::string present_item_cd;

    void Read(Fields& fields) {
        fields.Within(0, 999'999).Optional(NAMED(add_tickets, remain_tickets, add_stamina_p, stamina_p));
        fields.Optional(NAMED(present_item_cd));
    }
};

// Input is off while any of these routines runs. After a refusal a notice leads on, and the waiting routine
// ends.
namespace RewardAdsUtil {

Routine<RewardAdsGet> ApiRewardAdsGet(AdsType type);
bool IsReady(AdsType type);
inline bool IsOffered(AdsType type, const RewardAdsGet& offer) {
    return !offer.ads_cd.empty() && IsReady(type);
}
// Shows the video and claims its reward. None when it was closed early, or did not come.
Routine<Option<RewardAdsSave>> Watch(AdsType type, RewardAdsGet offer);

}  // namespace RewardAdsUtil
}  // namespace rosarium
