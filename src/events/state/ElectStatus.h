#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "events/state/ElectEvent.h"

namespace rosarium::elect {

// The player's votes: all of them, or those for one character.
struct ElectScore {
    struct RankingScore {
        int32_t ranking = -1;
        bool rankin_flg = false;
    };
    std::string vote_chara_cd;
    int32_t vote_count = 0;
    int32_t parameter_updated_date = 0;
    Option<RankingScore> ranking_score;  // none until the rankings have been tallied

    // -1 for who is not in the ranking.
    int GetRank() const;
    std::string DisplayRank() const;
    void SetRank(int rank, bool isTallied);
    void Read(Fields& fields) { fields.Optional(NAMED(vote_chara_cd, vote_count, parameter_updated_date)); }
};

// A page that the event's menu offers to this player.
struct VoteSpecialPageScene {
    std::string name;
    std::string url;
    std::string title;  // a key or a text
};

// "collect/user/status" of a vote event.
struct UserStatus {
    Flag tutorial_end_flg;
    int32_t total_get_collect_count = 0;  // ballots gained
    ElectScore total_elect_score;
    int32_t next_collect_count = 0;
    Flag ranking_tally_flg;
    std::string collect_bonus_cd, voice_cd;
    std::string mypage_select_chara_cd;
    std::vector<ElectScore> vote_chara_list;
    Option<VoteSpecialPageScene> vote_specialpage_scene;  // none too where its address cannot be read

    int32_t total_collect_count() const { return total_elect_score.vote_count; }
    int64_t ItemsHeld() const { return int64_t{total_get_collect_count} - total_collect_count(); }
    std::string DisplayRank() const { return total_elect_score.DisplayRank(); }
    Option<const ElectScore&> FindScore(std::string_view voteCharaCode) const;

    // A norma is the number of votes that a bonus takes.
    bool IsRouteVoteNormaCleared(std::string_view voteCharaCode, int norma) const;
    bool IsAllRouteVoteNormaCleared(int norma) const;
    // The members count together, but each needs a vote.
    bool IsGroupVoteNormaCleared(const ElectEvent& event, std::string_view groupCode, int norma) const;
    void Read(Fields& fields);
};

}  // namespace rosarium::elect
