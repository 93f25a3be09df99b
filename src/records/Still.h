#pragma once

#include <vector>

#include "records/StillMst.h"

namespace rosarium {

// A still of the master, and whether the player has it.
struct Still : StillMst {
    Still() = default;
    Still(const StillMst& master, const std::vector<OwnedStill>& userStills) : StillMst(master) {
        auto owned =
            FirstOption(userStills, [&](const OwnedStill& still) { return still.still_cd == still_cd; });
        ShowStillFlag = owned.NonEmpty();
        UnreadFlag = owned && owned->read_flg == 0;
    }

    bool ShowStillFlag = false;
    bool UnreadFlag = false;
};

}  // namespace rosarium
