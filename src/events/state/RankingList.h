#pragma once

#include <string>
#include <vector>

#include "foundations/Record.h"

namespace rosarium {

// A ranking of any event: the total one, or that of the votes for one character.
struct RankingList {
    struct UserInfo {
        int32_t rank = 0;
        std::string nickname, friend_search_code, chara_cd;
        int32_t score = 0;
        int32_t avatar_point = 0;
        int32_t parameter_updated_date = 0;

        void Read(Fields& fields) {
            fields.Optional(NAMED(rank, nickname, friend_search_code, chara_cd));
            fields.Optional(NAMED(avatar_point, parameter_updated_date));
            // Each of the four rankings has a word of its own for what it counts.
            fields.Optional("event_parameter, vote_parameter, total_collect_count, vote_count", score, score,
                            score, score);
        }
    };
    std::vector<UserInfo> ranking_list, border_ranking_list;
    int32_t last_ranking_generated_date = 0;

    void Read(Fields& fields) {
        fields.Optional(NAMED(ranking_list, border_ranking_list, last_ranking_generated_date));
    }
};
using RouteRankingList = RankingList;

}  // namespace rosarium
