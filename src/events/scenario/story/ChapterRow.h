#pragma once

#include <algorithm>

#include "events/scenario/Standing.h"
#include "foundations/ParseNumber.h"

namespace rosarium::scenario {

// What a chapter is to the player. One that is neither current nor cleared is covered.
struct ChapterState {
    bool isCurrent = false, isCleared = false;

    static ChapterState Of(const ScenarioEvent::Chapter& chapter, const UserStatus& status, int ticketNo) {
        const bool isCommon = chapter.route_type.empty();
        if (status.IsBranched()) return {chapter.route_type == status.route_type, isCommon};

        // The status names the last chapter that she has begun, and a first ticket begins the next.
        const int64_t begun = ParseNumber(status.story_status).GetOrElse(0);
        bool isCurrent = chapter.story_num == std::max<int64_t>(begun, 1);
        if (ticketNo == 1 && isCommon) isCurrent = chapter.story_num == begun + 1;
        return {isCurrent, chapter.story_num <= begun};
    }
};

}  // namespace rosarium::scenario
