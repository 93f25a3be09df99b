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

struct CharaStanding {
    std::string voteCharaCd, charaCode;
    Standing standing;       // its rank comes with the RankingVoteStatus
    int64_t topBandEnd = 0;  // the last rank that wins his best reward

    bool IsRouteTopRankRankIn() const { return standing.rank >= 1 && standing.rank <= topBandEnd; }
};

struct VoteGroup {
    std::string voteGroupName;
    std::vector<std::string> charaCdList;
    std::string voteLabel;
    int64_t voteNum = 0;
};

// What the four ranking screens of the events differ in. Texts are localized.
struct EventRanking {
    struct Votes {
        const char* statusAction;
        const char* listAction;
        const char* tileFolder;  // in the event's own
        std::string paramLabel, rankLabel, voteLabel, voteRankLabel;
        std::vector<CharaStanding> charas;
        bool hasGroups = false;
        std::vector<VoteGroup> groups;
    };

    const char* listAction = "";
    Standing own;
    bool isTallied = false;
    std::string paramLabel, rankLabel, rankValue, rowLabel, notice;
    int64_t itemsPerPoint = 1;  // the rows' scores are divided by it
    std::string sharedLabel;
    int64_t sharedScore = 0;  // not always the one on the screen
    ProfileKind profile = ProfileKind::Main;
    Option<Votes> votes;
};

EventRanking RankingOf(const CollectEvent& event, const collect::UserStatus& status);
EventRanking RankingOf(const ElectEvent& event, const elect::UserStatus& status, int64_t now);
EventRanking TotalRankingOf(const ScenarioEvent& event, const scenario::UserStatus& status, int64_t now);
EventRanking CharaRankingOf(const ScenarioEvent& event, const scenario::UserStatus& status, int64_t now);

}  // namespace rosarium::rankings
