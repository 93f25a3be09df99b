#pragma once

#include <vector>

#include "records/StorySpecial.h"

namespace rosarium {

// A special story of the master, and whether the player has it.
struct SavedStory : StorySpecial {
    enum class Types { Unlisted = -1, PRL, PRM, EPI, HIS, EVT, EXT, BUY };
    // Those that belong to a route, in the order in which they are shown.
    static constexpr Types MainTabTypes[] = {Types::PRL, Types::PRM, Types::HIS, Types::EPI};

    SavedStory() = default;
    SavedStory(const StorySpecial& master, const std::vector<OwnedStory>& userStories);

    Types TypeIndex = Types::Unlisted;
    bool MainFlag = false;
    bool GetFlag = false;
    bool ReadFlag = false;
};

}  // namespace rosarium
