/*
 * Leads from a video on offer to its reward: ApiRewardAdsGet asks the server what a video would
 * earn, Watch shows it and then claims the reward by its ads_cd. AdMediationUtil does the loading
 * and showing; here each AdsType is only mapped to its place.
 */
#include "purchase/videos/RewardAdsUtil.h"

#include "engine/base/Log.h"
#include "engine/scene/Game.h"
#include "purchase/videos/AdMediationUtil.h"
#include "ui/InputPause.h"
#include "ui/Send.h"

namespace rosarium {
namespace {

const std::string& PlacementOf(AdsType type) {
    const auto& config = Game::Current().Keep<AdMediationApplicationConfig>();
    return type == AdsType::Story ? config.RewardedAdUnitIdStory : config.RewardedAdUnitIdMinigame;
}

Routine<RewardAdsSave> ApiRewardAdsSave(std::string adsCd) {
    Replies replies = co_await Send(User("rewardads/save", {{"ads_cd", adsCd}}));
    // A reply without a result gives a record of zeros, so Watch then returns a value and not
    // none.
    co_return replies["rewardads/save"]["result"].As<RewardAdsSave>().GetOrElse(RewardAdsSave());
}

}  // namespace

Routine<RewardAdsGet> RewardAdsUtil::ApiRewardAdsGet(AdsType type) {
    AdMediationUtil::Initialize();  // a game that was opened past the title has not done so
    Replies replies =
        co_await Send(User("rewardads/get", {{"ads_type", type == AdsType::Story ? "story" : "minigame"}}));
    co_return replies.As<RewardAdsGet>("rewardads/get");
}

bool RewardAdsUtil::IsReady(AdsType type) { return AdMediationUtil::IsRewardedAdReady(PlacementOf(type)); }

Routine<Option<RewardAdsSave>> RewardAdsUtil::Watch(AdsType type, RewardAdsGet offer) {
    if (!IsReady(type)) {
        LOG_ERROR("RewardAdsUtil.IsReady() == false");
        co_return Option<RewardAdsSave>();
    }
    // Held to the end of Watch, so input stays off through the video and the claim after it.
    InputPause pause;
    AdMediationUtil::LoadRewardedAd(PlacementOf(type));  // the next one
    // Without a reward nothing is sent to the server, and the offer is not claimed.
    if (!co_await AdMediationUtil::ShowRewardedAd(PlacementOf(type))) co_return Option<RewardAdsSave>();
    co_return co_await ApiRewardAdsSave(offer.ads_cd);
}

}  // namespace rosarium
