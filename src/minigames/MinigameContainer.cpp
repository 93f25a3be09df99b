/*
 * Packs the server's answer to a play, together with its effect, into a MinigameContainer and
 * opens the effect scene with it, or the result scene when the user setting turns effects off.
 */
#include "minigames/MinigameContainer.h"

#include "core/net/Masters.h"
#include "core/store/UserConfig.h"

namespace rosarium::minigames {

void ShowPlay(const MinigameRules& rules, const Match& match, const Replies& replies) {
    Json data = replies[rules.execAction];
    const Player& player = match.entrant.player;

    MinigameContainer play{
        .match = match, .result = Result::Of(rules, data), .Timestamp = replies.Timestamp()};
    if (rules.isBonus) {
        std::string code = data.GetAsString("minigame_effect_bonus_cd");
        play.effect = Effect::OfBonus(Masters::Row<EffectBonusMst>(code), player);
    } else {
        // The reply's own time, not the device clock, goes into the choice.
        play.effect = Effect::Choose(Masters::TableOf<EffectMst>(), player, match.rival, play.Timestamp);
    }
    OpenScene(UserConfig::MinigameEffectFlg.Get() ? rules.effectScene : rules.resultScene, std::move(play));
}

}  // namespace rosarium::minigames
