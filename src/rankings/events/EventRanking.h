#pragma once

#include <string>
#include <vector>

#include "events/state/CollectEvent.h"
#include "events/state/CollectStatus.h"
#include "events/state/ElectEvent.h"
#include "events/state/ElectStatus.h"
#include "events/state/ScenarioEvent.h"
#include "events/state/ScenarioStatus.h"
#include "players/Routes.h"

namespace rosarium::rankings {

// The player's ranks among those who voted for each character.
struct RankingVoteStatus {
    struct Rank {
        std::string voteCharaCd;
        int32_t rank = 0;
        int32_t rankin_flg = 0;  // here anything but 0 says yes

        void Read(Fields& fields) {
            fields.Optional("vote_chara_cd, rank, rankin_flg", voteCharaCd, rank, rankin_flg);
        }
    };

    std::vector<Rank> rankList;

    void Read(Fields& fields) { fields.Optional("rank_list", rankList); }
};

// Where the player stands in one ranking.
struct Standing {
    int64_t score = 0;
    int64_t updatedAt = 0;
    int64_t rank = -1;
    bool rankin_flg = false;

    bool IsRanked() const { return rank >= 1 && rankin_flg; }
    std::string RankText(bool isTallied) const;
};

struct VotedChara {
    std::string voteCharaCode, charaCode;
    Standing standing;       // its rank comes with the RankingVoteStatus
    int64_t topBandEnd = 0;  // the last rank that wins his best reward

    bool IsRouteTopRankRankIn() const { return standing.rank >= 1 && standing.rank <= topBandEnd; }
};

struct VotedGroup {
    std::string name;
    std::vector<std::string> charaCodes;
    std::string caption;
    int64_t votes = 0;
};

// What the four ranking screens of the events differ in. Texts are localized.
struct EventRanking {
    struct Votes {
        const char* statusAction;
        const char* listAction;
        const char* tileFolder;  // in the event's own
        std::string caption, rankCaption, tileCaption, tileRankCaption;
        std::vector<VotedChara> charas;
        bool hasGroups = false;
        std::vector<VotedGroup> groups;
    };

    const char* listAction = "";
    Standing own;
    bool isTallied = false;
    std::string caption, rankCaption, rankText, rowCaption, notice;
    int64_t itemsPerPoint = 1;  // the rows' scores are divided by it
    std::string sharedCaption;
    int64_t sharedScore = 0;  // not always the one on the screen
    ProfileKind profile = ProfileKind::Main;
    Option<Votes> votes;
};

EventRanking RankingOf(const CollectEvent& event, const collect::UserStatus& status);
EventRanking RankingOf(const ElectEvent& event, const elect::UserStatus& status, int64_t now);
EventRanking TotalRankingOf(const ScenarioEvent& event, const scenario::UserStatus& status, int64_t now);
EventRanking CharaRankingOf(const ScenarioEvent& event, const scenario::UserStatus& status, int64_t now);

}  // namespace rosarium::rankings
