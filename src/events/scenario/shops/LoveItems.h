#pragma once

#include <cstdint>
#include <string_view>

#include "records/ShopItemMst.h"
#include "records/UserStatus.h"

// The rules of the items that raise her love.
namespace rosarium::scenario {

enum class LoveItemDeed { Use, Purchase };

// Why she cannot use or buy an item of that term, as a key; empty when she can. To have entered any scenario
// event is enough.
std::string_view AttentionOf(LoveItemDeed deed, int64_t start, int64_t end,
                             const rosarium::UserStatus& status);

// How many she may buy at once: what the shop allows and its currency pays for. At least one is offered, so
// that she hears what she is short of.
int64_t MostToBuy(const ShopItemMst& item, const rosarium::UserStatus& status);

}  // namespace rosarium::scenario
