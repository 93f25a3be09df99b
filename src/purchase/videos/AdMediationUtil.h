#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "foundations/Record.h"
#include "foundations/Using.h"

namespace rosarium {

// Settings of an installation: how the service of the videos knows this app, and its two places for them.
struct AdMediationApplicationConfig {
    std::string SdkKey;
    std::string RewardedAdUnitIdStory = "story";
    std::string RewardedAdUnitIdMinigame = "minigame";

    void Read(Fields& fields) {
        fields.Optional(NAMED(SdkKey, RewardedAdUnitIdStory, RewardedAdUnitIdMinigame));
    }
};

// Keeps a video loaded for each place.
namespace AdMediationUtil {

// Only the first call does something.
void Initialize();
void LoadRewardedAd(const std::string& adUnitId);
bool IsRewardedAdReady(const std::string& adUnitId);
// Whether the player has earned the reward; false too when the video does not come.
Routine<bool> ShowRewardedAd(std::string adUnitId);

}  // namespace AdMediationUtil
}  // namespace rosarium
