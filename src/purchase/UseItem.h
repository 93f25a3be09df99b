#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "records/UserStatus.h"

namespace rosarium {

struct ItemUse {
    std::string item_cd;
    int count = 1;
    std::string event_cd;          // the scenario event that it counts for
    bool asksEventStatus = false;  // for an item that starts a fever: the status then has it
    StatusHandlers onStatus;       // refusals that are to bring no notice of their own
};

// Uses items of the player's, with input off meanwhile. `status` gets the new totals, and has to last as long
// as the routine that waits; what else the server says ("fever_ended_at") is in `replies["item/use"]`.
//
//     if (!co_await UseItem({.item_cd = code, .count = 2}, _status)) co_return;
Routine<Replies> UseItem(ItemUse use, UserStatus& status);

}  // namespace rosarium
