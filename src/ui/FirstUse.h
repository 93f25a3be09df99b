#pragma once

#include <functional>

#include "engine/scene/Routine.h"
#include "foundations/Using.h"

namespace rosarium {

// What a guide explains when the player first meets it.
enum class FirstUse {
    StoryList,
    MyPageCard,
    StoryChoices,
    CompleteTicketParameter,
    CompleteTicketChapter,
    AvatarMission,
    ParameterMission,
    StoryListHisStory,
    StoryListLetter,
    MiniGame,
    MiniGameBonus,
    AvatarTop,
    AvatarPrince,
    AvatarRoom,
    AvatarCloset,
    AvatarSell,
    Friend,
    GachaList,
    ItemBoxCard,
    PresentBox,
    MypageTakeover,
};

// Shows that tutorial unless the player has seen it, and goes on when it has closed.
Routine<> ShowFirstUse(FirstUse type);
// Asks the server and loads the guide ahead, so that ShowFirstUse has nothing to wait for. To be called behind
// the curtain: on a screen in her sight the player has begun to look around, and her taps would be lost.
Routine<> PrepareFirstUse(FirstUse type);
// As far as this device knows; the server is not asked.
bool HasSeenFirstUse(FirstUse type);

// The tutorials live on a higher floor; whoever starts the game fills this.
struct FirstUseWays {
    std::function<Routine<>(FirstUse)> show;
    std::function<Routine<>(FirstUse)> prepare;
    std::function<bool(FirstUse)> isSeen;
};

}  // namespace rosarium
