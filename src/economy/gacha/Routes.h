#pragma once

#include "economy/gacha/GachaResult.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"

namespace rosarium::gacha {

// Tab 0 has the event gachas, 1 the others. With this one the gacha's code decides, or else the screen.
inline constexpr int64_t NonSelectTabIndex = -1;
inline constexpr SceneRoute<ScreenPlace> GachaRoute{"GachaScene"};

struct LineupParam {
    Gacha gacha;
    int tabIndex = NonSelectTabIndex;  // to go back to
};
inline constexpr SceneRoute<LineupParam> LineupRoute{"GachaItemListScene"};

inline constexpr SceneRoute<GachaResult> AnimationRoute{"GachaAnimationScene"};
inline constexpr SceneRoute<GachaResult> ResultRoute{"GachaResultScene"};

}  // namespace rosarium::gacha
