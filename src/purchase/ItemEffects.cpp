/*
 * Works out what an item does to the player's balances, before and after it is used. A category
 * code selects the targets from one table, and a target selects its status name and balance from
 * another. Preview adds the gain to the present balance, while Outcome compares two states of the
 * status; both give the list of changes that the dialogs show. The limits are asked for
 * separately, and Preview does not apply them.
 */
#include "purchase/ItemEffects.h"

#include <algorithm>
#include <limits>
#include <map>

#include "purchase/Price.h"

namespace rosarium {
namespace {

using enum ItemEffectTarget;

struct TargetRow {
    const char* statusName;
    int64_t UserStatus::* balance;  // none: the event's
};

// The target's number is the index, so the rows have to follow the order of ItemEffectTarget. A
// new target needs its row at the same place.
const TargetRow& RowOf(ItemEffectTarget target) {
    static const TargetRow rows[] = {{"STORY_TICKET", &UserStatus::remain_tickets},
                                     {"STAMINA_POINT", &UserStatus::stamina_point},
                                     {"MINIGAME_POINT", &UserStatus::minigame_point},
                                     {"LOVE_POINT_A", &UserStatus::love_p_a},
                                     {"LOVE_POINT_B", &UserStatus::love_p_b},
                                     {"SCENARIO_EVENT_EVENT_PARAMETER", nullptr},
                                     {"GACHA_MEDAL", &UserStatus::gacha_point},
                                     {"ROOM_AVATAR_MAX", &UserStatus::room_avatar_max},
                                     {"ROOM_COORDINATE_MAX", &UserStatus::room_coordinate_max}};
    return rows[int(target)];
}

int64_t ValueOf(ItemEffectTarget target, const UserStatus& status) {
    auto balance = RowOf(target).balance;
    // The event's parameter is not among the balances that a member pointer here can reach, so its
    // null pointer leads to the separate field, cut to a whole number.
    return balance ? status.*balance : WholePart(status.ScenarioEventParameter);
}

struct CategoryRow {
    std::vector<ItemEffectTarget> targets;
    bool inItemBox = false;
};

// An unknown category gets an empty row: its effect has no targets, raises nothing and yields no
// changes.
CategoryRow RowOfCategory(std::string_view categoryCd) {
    // clang-format off
    static const std::map<std::string_view, CategoryRow> itemEffectTarget{
        {"nml_001", {{remainTickets},          false}},
        {"nml_002", {{staminaPoint},           true}},
        {"nml_003", {{minigamePoint},          true}},
        {"nml_005", {{lovePA},                 true}},
        {"nml_006", {{lovePB},                 true}},
        {"nml_007", {{lovePA, lovePB},         true}},
        {"nml_008", {{scenarioEventParameter}, true}},
        {"nml_010", {{gachaPoint},             false}},
        {"cex_001", {{roomAvatarMax},          true}},
        {"cex_002", {{roomCoordinateMax},      false}}};
    // clang-format on
    return GetOption(itemEffectTarget, categoryCd).GetOrElse(CategoryRow());
}

}  // namespace

ItemEffect::ItemEffect(std::string_view categoryCd, double amount)
    : _targets(RowOfCategory(categoryCd).targets), _amount(amount) {}

// Passes the category on only where its row has inItemBox set: nml_002 keeps its target, nml_001
// does not.
ItemEffect ItemEffect::InItemBox(std::string_view categoryCd, double amount) {
    return {RowOfCategory(categoryCd).inItemBox ? categoryCd : "", amount};
}

bool ItemEffect::Raises(ItemEffectTarget target) const {
    return std::ranges::find(_targets, target) != _targets.end();
}

bool ItemEffect::MeetsFullStamina(const UserStatus& status) const {
    return Raises(staminaPoint) && status.stamina_point >= MAX_STAMINA_POINT;
}

// For an item that raises both, one full value is enough.
bool ItemEffect::MeetsFullLove(const UserStatus& status) const {
    return (Raises(lovePA) && status.love_p_a >= status.love_p_max) ||
           (Raises(lovePB) && status.love_p_b >= status.love_p_max);
}

// Multiplies before cutting to a whole number, so that fractions add up: three times 0.5 gives 1,
// not 0.
int64_t ItemEffect::Gain(int count) const { return WholePart(_amount * count); }

// How many can be used before a love value would pass its maximum. The tighter value decides: with
// a maximum of 100, values of 70 and 90 and an amount of 5, there is room for 6 and 2, so the
// answer is 2. An item that raises no love gets the largest int64_t, meaning no limit from here.
int64_t ItemEffect::MostForLove(const UserStatus& status) const {
    int64_t most = std::numeric_limits<int64_t>::max();
    for (ItemEffectTarget love : {lovePA, lovePB}) {
        if (!Raises(love)) continue;
        double room = double(status.love_p_max) - double(ValueOf(love, status));
        // An amount of 0 or less gives 0 and never reaches the division.
        most = std::min(most, _amount > 0 ? WholePart(room / _amount) : 0);
    }
    return most;
}

std::vector<ValueChange> ItemEffect::Preview(int count, const UserStatus& status) const {
    std::vector<ValueChange> changes;
    for (ItemEffectTarget target : _targets) {
        int64_t now = ValueOf(target, status);
        changes.push_back({RowOf(target).statusName, now, SafeSum(now, Gain(count))});
    }
    return changes;
}

// Tells the change from the balances before and after. With a gain of 5, going from 10 to 17 is
// shown as 12 to 17, as 2 came from elsewhere; going from 98 to 100 is shown as it is, since
// counting back to 95 would claim too much. A balance that has fallen is shown without a change.
// `before` has to be a copy made before the status was updated.
std::vector<ValueChange> ItemEffect::Outcome(int count, const UserStatus& before,
                                             const UserStatus& after) const {
    std::vector<ValueChange> changes;
    for (ItemEffectTarget target : _targets) {
        int64_t was = ValueOf(target, before), now = ValueOf(target, after);
        // The reply of a purchase says nothing of these two.
        if (now == was && (target == remainTickets || target == gachaPoint)) now = SafeSum(was, Gain(count));
        // Counted back, since the balance may have grown by itself meanwhile; but one that has met its limit
        // has gained less.
        int64_t start = std::max(SafeSum(now, -Gain(count)), std::min(was, now));
        changes.push_back({RowOf(target).statusName, start, now});
    }
    return changes;
}

}  // namespace rosarium
