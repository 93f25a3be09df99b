#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "core/Const.h"
#include "purchase/ValueChanges.h"
#include "records/UserStatus.h"

namespace rosarium {

// The balances that items raise.
enum class ItemEffectTarget {
    remainTickets,
    staminaPoint,
    minigamePoint,
    lovePA,
    lovePB,
    scenarioEventParameter,  // of the event that the status has named last
    gachaPoint,
    roomAvatarMax,
    roomCoordinateMax,
};

// What one unit of an item does. An item whose category raises nothing has no changes to show.
class ItemEffect {
  public:
    static constexpr int64_t MAX_STAMINA_POINT = Const::MaxStaminaPoint;

    ItemEffect(std::string_view categoryCd, double amount);
    // Some items have their effect only when they are bought; in the item box they have none.
    static ItemEffect InItemBox(std::string_view categoryCd, double amount);

    bool RaisesAny() const { return !_targets.empty(); }
    // Whether something that it raises is at its most.
    bool MeetsFullStamina(const UserStatus& status) const;
    bool MeetsFullLove(const UserStatus& status) const;
    // How many units fit below the most love that there is; any number of other items.
    int64_t MostForLove(const UserStatus& status) const;
    // What so many would do.
    std::vector<ValueChange> Preview(int count, const UserStatus& status) const;
    // What they did, by the status before they were bought or used, and after.
    std::vector<ValueChange> Outcome(int count, const UserStatus& before, const UserStatus& after) const;

  private:
    bool Raises(ItemEffectTarget target) const;
    int64_t Gain(int count) const;

    std::vector<ItemEffectTarget> _targets;
    double _amount;
};

}  // namespace rosarium
