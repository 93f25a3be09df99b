#pragma once

#include <vector>

#include "records/CardMst.h"

namespace rosarium {

// A card of the master, and whether the player has it.
struct Card : CardMst {
    Card() = default;
    Card(const CardMst& master, const std::vector<OwnedCard>& userCards) : CardMst(master) {
        auto owned = FirstOption(userCards, [&](const OwnedCard& card) { return card.card_cd == card_cd; });
        ShowCardFlag = owned && owned->count > 0;
        UnreadFlag = ShowCardFlag && owned->read_flg == 0;
    }

    bool ShowCardFlag = false;
    bool UnreadFlag = false;
};

}  // namespace rosarium
