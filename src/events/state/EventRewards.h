#pragma once

#include <vector>

#include "events/state/EventRecord.h"
#include "rewards/RewardLine.h"
#include "rewards/RewardLists.h"
#include "rewards/Thumbnail.h"

// The rewards of an event's bonuses, as its family shows them. The screen's plan has Reward::Masters() and
// Reward::Packages().
namespace rosarium::EventRewards {

const RewardStyle& StyleOf(EventFamily family);
// As the bonus lists them.
std::vector<RewardLists::Entry> All(EventFamily family, const RewardLists& rewards);
// To sort by, stably: items, cards, clothes, letters, stories, voices.
int GetPriority(const Reward& reward);
// Where it is now that she has got it, as a sentence; empty for what is unknown.
std::string WhereaboutsOf(const Reward& reward);
// The collect event has pictures of its own for stories.
void ShowThumbnail(Thumbnail& thumbnail, const EventRecord& event, const Reward& reward);

}  // namespace rosarium::EventRewards
