#pragma once

#include "events/shell/VoteSetting.h"

namespace rosarium {

// Opens the share sheet with a picture of a vote just made. The picture is put together, unseen, below that
// node.
Routine<> ShareVoteResult(Ref<Node> parent, VoteSetting setting, ElectEventVoteParam vote);

}  // namespace rosarium
