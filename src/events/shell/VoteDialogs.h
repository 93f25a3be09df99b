#pragma once

#include <functional>

#include "events/shell/VoteSetting.h"

namespace rosarium {

using SendVote = std::function<Routine<>(const ElectEventVoteParam& vote)>;

// A whole vote: for whom and how many, the category if there are several, a confirmation, and his thanks.
//
//     bool voted = co_await RunVote(
//         VoteSetting::Of(Event()), ElectEventVoteParam(gained, used),
//         [this](const ElectEventVoteParam& vote) { return Vote(vote); },
//         [this] { return RefreshStatus(); });
//
// `send` runs once, with input off. `refresh` runs while he thanks her, and has ended when this returns.
// False when she closes the first dialog.
Routine<bool> RunVote(VoteSetting setting, ElectEventVoteParam start, SendVote send,
                      std::function<Routine<>()> refresh);

}  // namespace rosarium
