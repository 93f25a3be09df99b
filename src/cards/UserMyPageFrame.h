#pragma once

#include <vector>

#include "engine/scene/Routine.h"
#include "records/MyPageFrameMst.h"

namespace rosarium {

// A look for the home screen, and whether the player has it. The plain one has an empty code.
struct UserMyPageFrame : MyPageFrameMst {
    int64_t GetTime = 0;
    bool IsRead = true;
    bool HasItem = false;

    UserMyPageFrame() = default;
    UserMyPageFrame(const MyPageFrameMst& master, Option<const OwnedMyPageFrame&> owned);

    // Everybody has it, and it counts as the newest.
    static UserMyPageFrame Default();
    // The plain one, then those of "mypageframe/list" that the master knows.
    static std::vector<UserMyPageFrame> Owned(const std::vector<OwnedMyPageFrame>& list);

    bool IsInUse() const;
};

// Shows how the home screen would look and, if the player agrees, makes the frame hers: on the server, on
// this device, and in header and footer. PackageTextureItem belongs into the screen's plan.
Routine<bool> SetHomeFrame(UserMyPageFrame frame);

}  // namespace rosarium
