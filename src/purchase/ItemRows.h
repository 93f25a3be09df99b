#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "purchase/GoodsRow.h"
#include "purchase/ShopItem.h"
#include "records/ItemMst.h"

// The two lists of a screen for items of one kind. ItemMst and ShopItemMst have to be loaded.
namespace rosarium {

// Those that she has, by their codes: with "item/list".
std::vector<Goods> RowsToUse(const Replies& replies, std::string_view categoryCd, const UserStatus& status,
                             std::function<void(const OwnedItem&)> onUse);
// Those that the shop has. It takes all gems alike.
std::vector<Goods> RowsToBuy(const char* shopCategoryCd, const UserStatus& status,
                             std::function<void(const ShopItem&)> onBuy);

// Why she cannot use it now, as a text key; empty when she can.
std::string HindranceToUse(const ItemMst& item, const UserStatus& status);

}  // namespace rosarium
