#pragma once

#include <string_view>

#include "records/UserStatus.h"

namespace rosarium::avatar {

// Sells more room in the closet (AvatarConfig::ClosetItemCd) or for outfits (CoordinateItemCd). True when some was
// bought; the status has the new totals then. The plan needs ShopItemMst; without that row nothing happens.
Routine<bool> BuyCapacity(std::string_view itemCd, UserStatus& status);

}  // namespace rosarium::avatar
