#pragma once

#include <variant>
#include <vector>

#include "records/ItemMst.h"
#include "records/ShopItemMst.h"

namespace rosarium::minigames {

struct UseOffer {
    ItemMst item;
    int64_t count = 0;
};

struct BuyOffer {
    ShopItemMst goods;
};

struct GemShortage {
    int64_t missing = 0;
};

using StaminaOffer = std::variant<std::monostate, UseOffer, BuyOffer, GemShortage>;

// The one way to more stamina that the player is offered: the item of hers that runs out first, else her
// strongest that never does, else the best buy that she can afford, else what she lacks for the best of all.
StaminaOffer ChooseStaminaOffer(const std::vector<ItemMst>& items, const std::vector<OwnedItem>& owned,
                                const std::vector<ShopItemMst>& shop, int64_t gems, int64_t now);

}  // namespace rosarium::minigames
