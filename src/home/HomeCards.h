#pragma once

#include "records/CardMst.h"
#include "records/UserStatus.h"

namespace rosarium::home {

// The cards of her three places, out of the loaded master. One that it lacks is a picture without lines, and
// an empty place has such a picture of its own.
std::vector<CardMst> HomeCardsOf(const UserStatus& status);

// What a card may say at that time, by the clock of the device. The birthday is the player's, as "MMDD".
std::vector<CardMst::Message> CalcMessageList(const CardMst& card, int64_t now, std::string_view birthday);

}  // namespace rosarium::home
