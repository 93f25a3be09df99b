#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundations/Flag.h"
#include "foundations/Record.h"
#include "rewards/RewardLists.h"

namespace rosarium {

enum class BonusGroupType {
    Unknown = -1,
    EarlySilver = 1,
    EarlyGold,
    Collection,
    LastRanking,
    TouchCharaClear,
    TouchAllCharaClear,
    // Only the vote event knows these.
    EarlySpecial,
    VoteChara,
    VoteAllChara,
    VoteGroup,
};

// What there is to win in a collect or a vote event.
struct BonusList {
    // For a number of items used.
    struct CollectionBonus {
        std::string collect_bonus_cd;
        int32_t collect_item_count = 0;
        Flag over_flow_flg;  // the one that repeats, when all others are won
        RewardLists rewards{.isNewForOneOnly = true};

        void Read(Fields& fields);
    };

    struct Bonus {
        std::string bonus_cd, title, description;
        BonusGroupType bonus_group_type = BonusGroupType::Unknown;
        int32_t order_no = 0;
        std::string touch_route_cd, vote_chara_cd, vote_group_cd;
        int32_t collect_item_count = 0;  // the votes that it takes
        RewardLists rewards{.isNewForOneOnly = true};

        bool IsCharaClearBonus() const { return bonus_group_type == BonusGroupType::TouchCharaClear; }
        bool IsAllCharaClearBonus() const { return bonus_group_type == BonusGroupType::TouchAllCharaClear; }
        bool IsCharaVoteBonus() const { return bonus_group_type == BonusGroupType::VoteChara; }
        bool IsAllCharaVoteBonus() const { return bonus_group_type == BonusGroupType::VoteAllChara; }
        bool IsVoteGroupBonus() const { return bonus_group_type == BonusGroupType::VoteGroup; }
        void Read(Fields& fields);
    };

    struct RankingBonus {
        std::string title, description;
        std::string vote_chara_cd;  // empty: of the total ranking
        int32_t from = 0, to = 0;
        RewardLists rewards{.isNewForOneOnly = true};

        void Read(Fields& fields);
    };

    std::vector<CollectionBonus> collect_bonuses;
    std::vector<Bonus> bonus;
    std::vector<RankingBonus> ranking_bonus;

    Option<const Bonus&> FindBonus(std::string_view bonusCode) const;
    std::vector<CollectionBonus> FindAllCollectBonusItems(std::string_view collectBonusCode) const;
    // To sort by: the characters by their numbers, then the total ranking, then codes that are no numbers.
    int64_t RankingBonusOrderKey(const RankingBonus& bonus) const;
    void Read(Fields& fields);
};

}  // namespace rosarium
