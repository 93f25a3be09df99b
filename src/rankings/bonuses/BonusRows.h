#pragma once

#include <functional>
#include <string>
#include <vector>

#include "events/state/CollectEvent.h"
#include "events/state/CollectStatus.h"
#include "events/state/ElectEvent.h"
#include "events/state/ElectStatus.h"
#include "events/state/ScenarioEvent.h"
#include "events/state/ScenarioStatus.h"
#include "rewards/RewardLine.h"

// What the bonus lists say of an event's bonuses. The masters of all rewards have to be loaded.
namespace rosarium::rankings {

struct BonusLine {
    Reward reward;
    bool isNew = false;
    std::string title, description;
};

// A bonus with its rewards. In a collection it has one, and the headline says what it takes.
struct BonusRow {
    std::string headline, description;
    std::string countdown;  // only early bonuses have one
    bool isEarned = false;
    bool isStory = false;  // once earned, it can be read from the list
    bool isOverflow = false;
    std::vector<BonusLine> lines;

    // Of the first story among its rewards that the master knows; empty without one.
    std::string FindSpecialStoryTicketCode() const;
};

// The two lists of a screen.
struct BonusLists {
    std::vector<BonusRow> first, second;
};

// Pick-up bonuses, then the collection.
BonusLists BonusesOf(const CollectEvent& event, const collect::UserStatus& status,
                     const collect::BonusEarlylist& early);
BonusLists BonusesOf(const ElectEvent& event, const elect::UserStatus& status,
                     const collect::BonusEarlylist& early);
// Clear bonuses, then ranking bonuses.
BonusLists BonusesOf(const ScenarioEvent& event, const scenario::UserStatus& status,
                     const scenario::BonusSpecialitem& special);

// The charm of clothes or the parameter of a card, with its name; empty for all else.
std::string ParameterText(const Reward& reward, const RewardLine& line);
// Those that are not empty, a line each.
std::string JoinLines(std::initializer_list<std::string> texts);

}  // namespace rosarium::rankings
