/*
 * Tells the player about bonuses in pop-ups, one after another, each showing the first reward of
 * its bonus.
 */
#include "events/scenario/BonusNews.h"

#include "events/scenario/ScenarioEventSimpleBonusGetModal.h"
#include "events/state/EventRewards.h"
#include "foundations/LanguageManager.h"
#include "rewards/RewardLine.h"
#include "ui/Ask.h"

namespace rosarium::scenario {

Reward FirstRewardOf(const ScenarioEvent::Bonus& bonus) {
    auto all = EventRewards::All(EventFamily::Scenario, bonus.rewards);
    return all.empty() ? Reward() : all.front();
}

// The list is taken by value so that it lives in the coroutine while the pop-ups are awaited. An
// empty list shows nothing.
Routine<> AnnounceBonuses(std::vector<ScenarioEvent::Bonus> bonuses) {
    for (const ScenarioEvent::Bonus& bonus : bonuses) {
        // A bonus without rewards still gets its pop-up, filled with a default Reward.
        Reward reward = FirstRewardOf(bonus);
        co_await Ask<ScenarioEventSimpleBonusGetModal>([&](ScenarioEventSimpleBonusGetModal& modal) {
            modal.SetTitle(Localize("SCENARIO_EVENT_ENTRYBONUS_GET_MODAL_TITLE"));
            modal.Fill({.reward = reward,
                        .bonusName = bonus.bonus_name,
                        .contents = RewardLine(reward, ScenarioEventRewards).GetPresentNameWithQt(),
                        .announce = EventRewards::WhereaboutsOf(reward)});
        });
    }
}

}  // namespace rosarium::scenario
