/*
 * Reads the bonuses of an event from JSON and answers lookups by code. BonusList::Read fills three
 * lists, each entry reading its own fields and then its rewards from the same object. The finders
 * and the order key work on those lists, so they are of use only after reading.
 */
#include "events/state/BonusList.h"

#include <algorithm>

#include "events/state/Lookup.h"
#include "foundations/ParseNumber.h"

namespace rosarium {

void BonusList::CollectionBonus::Read(Fields& fields) {
    fields.Optional(NAMED(collect_bonus_cd, collect_item_count, over_flow_flg));
    rewards.Read(fields);
}

void BonusList::Bonus::Read(Fields& fields) {
    using enum BonusGroupType;
    std::string group;
    fields.Optional("bonus_group_type", group);
    // The word is turned into the enum here; a word not in this table becomes Unknown, so a new
    // kind of bonus does not stop the reading.
    bonus_group_type = ByWord(group,
                              {{"early_silver", EarlySilver},
                               {"early_gold", EarlyGold},
                               {"collection", Collection},
                               {"last_ranking", LastRanking},
                               {"touch_chara_clear", TouchCharaClear},
                               {"touch_all_chara_clear", TouchAllCharaClear},
                               {"early_special", EarlySpecial},
                               {"vote_chara", VoteChara},
                               {"vote_all_chara", VoteAllChara},
                               {"vote_group", VoteGroup}},
                              Unknown);
    fields.Optional(NAMED(bonus_cd, title, description, order_no));
    fields.Optional(NAMED(touch_route_cd, vote_chara_cd, vote_group_cd, collect_item_count));
    rewards.Read(fields);
}

void BonusList::RankingBonus::Read(Fields& fields) {
    fields.Optional(NAMED(title, description, vote_chara_cd, from, to));
    rewards.Read(fields);
}

Option<const BonusList::Bonus&> BonusList::FindBonus(std::string_view bonusCode) const {
    // The result refers into the list, so it must not be kept beyond a change of the list.
    return FirstWith(bonus, &Bonus::bonus_cd, bonusCode);
}

// Returns copies, and several, since more than one entry may share a code.
std::vector<BonusList::CollectionBonus> BonusList::FindAllCollectBonusItems(
    std::string_view collectBonusCode) const {
    return AllWith(collect_bonuses, &CollectionBonus::collect_bonus_cd, collectBonusCode);
}

// Codes "3", "12", "" and "abc" get the keys 3, 12, 13 and 15. The key depends on the whole
// ranking_bonus list, so keys are comparable only while that list stays the same.
int64_t BonusList::RankingBonusOrderKey(const RankingBonus& of) const {
    if (auto number = ParseNumber(of.vote_chara_cd)) return *number;
    int64_t largest = 0;
    for (const RankingBonus& other : ranking_bonus) {
        // A code that is no number counts as 0, so without any numbers the keys are 1 and 3.
        largest = std::max<int64_t>(largest, ParseNumber(other.vote_chara_cd).GetOrElse(0));
    }
    // All codes that are neither empty nor numbers share one key, so this key does not order them
    // among themselves.
    return largest + (of.vote_chara_cd.empty() ? 1 : 3);
}

void BonusList::Read(Fields& fields) {
    // Taken as raw JSON first, because the key inside each object is not known beforehand.
    std::vector<Json> wrappers;
    fields.Optional("collection_bonus, bonus, ranking_bonus", collect_bonuses, wrappers, ranking_bonus);
    // Each bonus comes as the one member of an object, under a key that means nothing.
    bonus = SelectSome(wrappers, [](const Json& wrapper) {
        auto members = wrapper.Members();
        // An empty object yields no bonus and is skipped; otherwise only the first member is read.
        return members.empty() ? Option<Bonus>() : members.front().second.As<Bonus>();
    });
}

}  // namespace rosarium
