/*
 * Reads two server replies about the monthly ranking: one with a month's bonuses and texts, the
 * other with the players and borders of this month and the last. The fields are read as optional,
 * so code that uses them has to cope with empty lists, empty texts and zeros.
 */
#pragma once

#include <string>
#include <vector>

#include "foundations/Record.h"
#include "rewards/RewardLists.h"

namespace rosarium::rankings {

// What a month's ranking gives and says.
struct MonthlyRankingMst {
    static constexpr auto action = "monthlyranking/mst";
    static constexpr auto list = "rank_list";

    struct Bonus {
        std::vector<PresentInfo> presentList;
        // Both ends of the range of ranks that the bonus row names in its headline.
        int32_t from = 0, to = 0;

        // Keys and variables are paired by their order, so both lists have to change together.
        void Read(Fields& fields) { fields.Optional("present_list, from, to", presentList, from, to); }
    };

    struct Wording {
        std::string bonusNotice, notice;
        std::string birthday;  // the month's title in what is shared

        void Read(Fields& fields) {
            fields.Optional("bonus_notice, notice, birthday", bonusNotice, notice, birthday);
        }
    };

    int32_t reportMonth = 0;  // 202401
    std::vector<Bonus> bonusList;
    std::vector<Wording> wording;  // each has some of the texts

    // The caller picks the text by a pointer to member, and the first entry that has it wins. If
    // the first entry holds only a notice and the second only a birthday, asking for birthday
    // gives the second's. When none has it, the result is empty.
    std::string Text(std::string Wording::* text) const {
        for (const Wording& some : wording) {
            if (!(some.*text).empty()) return some.*text;
        }
        return {};
    }

    void Read(Fields& fields) {
        fields.Optional("report_month, bonus_list, wording", reportMonth, bonusList, wording);
    }
};

// "monthlyranking/list"
struct MonthlyRankingList {
    struct UserInfo {
        int32_t rank = 0, monthly_point = 0, parameter_updated_date = 0;
        std::string nickname, friend_search_code;

        void Read(Fields& fields) {
            fields.Optional(NAMED(rank, monthly_point, parameter_updated_date, nickname, friend_search_code));
        }
    };

    // The reply keeps both months side by side under separate keys. Sorting them into the same
    // type lets a panel show either one.
    struct Month {
        std::vector<UserInfo> players, borders;
        int64_t generatedAt = 0;
    };

    Month thisMonth, lastMonth;

    void Read(Fields& fields) {
        fields.Optional("this_monthly_ranking_list, this_monthly_border_ranking_list", thisMonth.players,
                        thisMonth.borders);
        fields.Optional("last_monthly_ranking_list, last_monthly_border_ranking_list", lastMonth.players,
                        lastMonth.borders);
        fields.Optional("this_monthly_last_ranking_generated_date", thisMonth.generatedAt);
        fields.Optional("last_monthly_last_ranking_generated_date", lastMonth.generatedAt);
    }
};

}  // namespace rosarium::rankings
