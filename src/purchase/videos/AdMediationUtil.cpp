/*
 * Keeps rewarded videos loaded and tells a waiting routine whether the player earned the reward.
 * Hear receives the events of the video service and notes them in the latest Showing;
 * ShowRewardedAd puts a new Showing there and waits for its flags to change. Failed loads are
 * tried again after growing pauses, and a video that is over makes room for the next.
 */
#include "purchase/videos/AdMediationUtil.h"

#include <algorithm>
#include <memory>

#include "engine/base/Log.h"
#include "engine/scene/Game.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

struct Showing {
    bool isDisplayed = false;
    bool isOver = false;
    bool isRewarded = false;
};

struct Mediation {
    int rewardedRetryAttempt = 0;                                    // of all places together
    std::shared_ptr<Showing> showing = std::make_shared<Showing>();  // the latest
};

RewardedVideo& Videos() { return *Game::Current().Keep<Platform>().videos; }

Routine<> LoadLater(std::string unit, int attempt) {
    // Doubles with each failure: 2 seconds after the first, 4 after the second, and 64 from the
    // sixth on.
    co_await Seconds(1 << std::min(attempt, 6));
    Videos().Load(unit);
}

void Hear(const AdEvent& event) {
    Game& game = Game::Current();
    Mediation& mediation = game.Keep<Mediation>();
    switch (event.kind) {
        // A load for either place resets the count that both share.
        case AdEvent::Kind::Loaded: mediation.rewardedRetryAttempt = 0; break;
        case AdEvent::Kind::LoadFailed:
            (void)game.AllRoutines().Start(game.LastingRoot(),
                                           LoadLater(event.unit, ++mediation.rewardedRetryAttempt));
            break;
        case AdEvent::Kind::Displayed:
            mediation.showing->isDisplayed = true;
            LOG_INFO("OnRewardedAdDisplayedEventLocal : {}", event.unit);
            break;
        case AdEvent::Kind::Clicked: LOG_INFO("OnRewardedAdClickedEventLocal : {}", event.unit); break;
        case AdEvent::Kind::Hidden:
            LOG_INFO("OnRewardedAdHiddenEventLocal : {}", event.unit);
            [[fallthrough]];
        // Hidden comes here too: shown or not, this video is over, and the next is loaded for its
        // place.
        case AdEvent::Kind::DisplayFailed:
            mediation.showing->isOver = true;
            Videos().Load(event.unit);
            break;
        case AdEvent::Kind::Rewarded:
            mediation.showing->isRewarded = true;
            LOG_INFO("OnRewardedAdReceivedRewardEventLocal : {} : {}", event.unit, event.detail);
            break;
    }
}

}  // namespace

void AdMediationUtil::Initialize() {
    if (Videos().IsStarted()) return;
    const auto& config = Game::Current().Keep<AdMediationApplicationConfig>();
    // The listener has to be in place before the loads below, whose outcome it hears.
    Videos().Start(config.SdkKey, Hear);
    LoadRewardedAd(config.RewardedAdUnitIdStory);
    LoadRewardedAd(config.RewardedAdUnitIdMinigame);
}

void AdMediationUtil::LoadRewardedAd(const std::string& adUnitId) { Videos().Load(adUnitId); }

bool AdMediationUtil::IsRewardedAdReady(const std::string& adUnitId) { return Videos().IsReady(adUnitId); }

Routine<bool> AdMediationUtil::ShowRewardedAd(std::string adUnitId) {
    constexpr double toAppear = 10, forLateReward = 0.5;
    // Replaced before Show, so that events of this video find the new record. The routine holds
    // its own pointer and keeps its record even if a later call replaces the shared one.
    auto showing = Game::Current().Keep<Mediation>().showing = std::make_shared<Showing>();
    Videos().Show(adUnitId);
    auto hasEnded = [&] { return showing->isRewarded || showing->isOver; };
    // A video that neither appears nor ends within 10 seconds is given up; once displayed, it may
    // take as long as it likes.
    co_await Until([&] { return showing->isDisplayed || hasEnded(); }, toAppear);
    if (showing->isDisplayed) co_await Until(hasEnded);
    // Some services tell of the reward only after the video has gone.
    co_return co_await Until([&] { return showing->isRewarded; }, forLateReward);
}

}  // namespace rosarium
