#pragma once

#include <string>
#include <vector>

#include "events/shell/EventScreen.h"
#include "events/state/ItemEvent.h"
#include "rewards/Reward.h"

// What a use of the event's item has earned, a page a reward. The screen's plan has Reward::Masters() and
// Reward::Packages().
namespace rosarium {

struct EventBonusItem {
    std::string Title;
    Reward Item;
    bool IsShareable = false;
};

// Out of the data of "collect/item/use". A bonus that is named twice shows twice.
std::vector<EventBonusItem> GetNormalBonuses(const ItemEvent& event, const Json& itemUse);
// Those for a route of the touch game, then those for all routes.
std::vector<EventBonusItem> GetClearBonuses(const ItemEvent& event, const Json& itemUse);

// A story among them can be read at once, so no InputPause may be held meanwhile.
Routine<> ShowBonusPages(EventScreen& screen, std::vector<EventBonusItem> bonuses);

}  // namespace rosarium
