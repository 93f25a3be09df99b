#pragma once

#include <string>

#include "ui/OpenScene.h"

// The ways between the collect event's screens.
namespace rosarium::collect {

struct MypageParam {
    bool isFirstTime = false;  // she has just chosen her first partner
};
struct ScratchParam {
    std::string charaCd;
};

inline constexpr SceneRoute<MypageParam> MypageRoute{"EventCollectEventMypageScene"};
inline constexpr SceneRoute<ScratchParam> ScratchGameRoute{"EventCollectEventScratchGameScene"};
inline constexpr auto ChangePartnerScene = "EventCollectEventChangePartnerScene";
inline constexpr auto TouchGameScene = "EventCollectEventTouchGameScene";

}  // namespace rosarium::collect
