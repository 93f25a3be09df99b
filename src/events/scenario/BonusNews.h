#pragma once

#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "events/state/ScenarioEvent.h"
#include "rewards/Reward.h"

namespace rosarium::scenario {

// What stands for a bonus where there is room for one thing; unknown when it gives nothing.
Reward FirstRewardOf(const ScenarioEvent::Bonus& bonus);

// One pop-up for each, in turn.
Routine<> AnnounceBonuses(std::vector<ScenarioEvent::Bonus> bonuses);

}  // namespace rosarium::scenario
