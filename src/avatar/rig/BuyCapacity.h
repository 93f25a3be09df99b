#pragma once

#include <string>
#include <string_view>

#include "core/net/Masters.h"
#include "purchase/Buy.h"

namespace rosarium {

// What the plan of a screen that sells room needs.
MasterSet CapacityMasters();

// "42 / 50"
std::string CapacityText(int64_t count, int64_t most);

// Sells more room in the closet (AvatarConfig::ClosetItemCd) or for outfits (CoordinateItemCd). True when
// some was bought; the status has the new totals then. When the shop has no such item, nothing happens.
Routine<bool> BuyCapacity(std::string_view itemCd, UserStatus& status,
                          ShortageWays ways = {.gems = "GemShopScene"});

}  // namespace rosarium
