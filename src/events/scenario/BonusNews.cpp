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

std::string WhereaboutsOf(const Reward& reward) {
    switch (reward.kind) {
        case RewardKind::Letter: return Localize("LETTER_SAVED");
        case RewardKind::SpecialStory: return Localize("SCENARIO_EVENT_STORY_COMPLETE_GOT_STORY");
        case RewardKind::SpecialVoice: return Localize("SCENARIO_EVENT_STORY_COMPLETE_GOT_VOICE");
        case RewardKind::Still: return Localize("STILL_SAVED");
        case RewardKind::Unknown: return "";
        default: return Localize("RECEIVABLE_FROM_PBOX");
    }
}

Routine<> AnnounceBonuses(std::vector<ScenarioEvent::Bonus> bonuses) {
    for (const ScenarioEvent::Bonus& bonus : bonuses) {
        Reward reward = FirstRewardOf(bonus);
        co_await Ask<ScenarioEventSimpleBonusGetModal>([&](ScenarioEventSimpleBonusGetModal& modal) {
            modal.SetTitle(Localize("SCENARIO_EVENT_ENTRYBONUS_GET_MODAL_TITLE"));
            modal.Fill({.reward = reward,
                        .bonusName = bonus.bonus_name,
                        .contents = RewardLine(reward, ScenarioEventRewards).GetPresentNameWithQt(),
                        .announce = WhereaboutsOf(reward)});
        });
    }
}

}  // namespace rosarium::scenario
