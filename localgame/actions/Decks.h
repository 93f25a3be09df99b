#pragma once

#include "localgame/Visit.h"

namespace localgame {

// Until she has made one for events, her usual deck serves there too.
const Deck& EventDeckOf(Player& player);

// The charm of its two cards.
int64_t CharmOf(const Deck& deck, const Data& masters);

}  // namespace localgame
