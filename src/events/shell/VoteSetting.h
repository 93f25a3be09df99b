#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/sound/Voice.h"
#include "events/state/ElectEvent.h"
#include "events/state/EventFiles.h"
#include "events/state/ScenarioEvent.h"

namespace rosarium {

// One vote, as far as the player has filled it in.
struct ElectEventVoteParam {
    ElectEventVoteParam() = default;
    ElectEventVoteParam(int64_t totalGetItemCount, int64_t totalUseItemCount)
        : VoteMax(totalGetItemCount - totalUseItemCount), TotalVoteNum(totalUseItemCount) {}

    std::string CharaCd, VoteCharaCd, VoteCategoryCd;
    int64_t VoteNum = 1;
    int64_t VoteMax = 0;       // what she holds
    int64_t TotalVoteNum = 0;  // what she had voted before
};

// Whom and what one can vote for in an event, and how the event speaks of it.
struct VoteSetting {
    struct Candidate {
        std::string chara_cd, vote_chara_cd;
        Voice thanks;
        PictureFile face;
    };

    static VoteSetting Of(const ScenarioEvent& event);
    // With the event's "common/meta.json".
    static VoteSetting Of(const ElectEvent& event, const Json& meta);

    EventFiles files;
    bool isScenario = false;  // points are voted with, and nothing is shared
    std::vector<Candidate> candidates;
    std::vector<ElectEvent::VoteCategory> categories;

    std::string title, message, categoryTitle;
    std::string maxText, countText;  // the captions of what she holds, and of the slider
    std::string unit, action;
    std::string ConfirmMsg, ResultMsg;

    bool AsksCategory() const { return categories.size() > 1; }
    std::string CategoryName(const ElectEventVoteParam& vote) const;
    std::string Confirmation(const ElectEventVoteParam& vote) const;
    std::string Result(const ElectEventVoteParam& vote) const;
};

}  // namespace rosarium
