#pragma once

#include "core/net/Call.h"
#include "minigames/Effect.h"
#include "minigames/Models.h"
#include "ui/OpenScene.h"

namespace rosarium::minigames {

// Who is about to play. A bonus play has no rival.
struct Match {
    Entrant entrant;
    Player rival;
};

// One play, on its way to the effect and the result. It holds codes only: each screen loads its own pictures.
struct MinigameContainer {
    Match match;
    Effect effect;
    Result result;
    int64_t Timestamp = 0;
};

inline constexpr SceneRoute<Option<Match>> FriendSelectRoute{"EventScenarioEventMinigameFriendSelectScene"};

// Opens the effect of the play that the server has answered, or its result for a player who wants no effects.
// The game's master of effects has to be loaded.
void ShowPlay(const MinigameRules& rules, const Match& match, const Replies& replies);

}  // namespace rosarium::minigames
