/*
 * Picks one offer in two stages: an item already owned, and only without one something from the
 * shop. It merely calculates over the lists, the gems and the time handed in, so the caller does
 * all loading.
 */
#include "minigames/StaminaOffer.h"

#include <algorithm>
#include <tuple>

#include "foundations/Period.h"
#include "purchase/Price.h"

namespace rosarium::minigames {
namespace {

constexpr std::string_view staminaTarget = "stamina_p";

StaminaOffer ChooseItem(const std::vector<ItemMst>& items, const std::vector<OwnedItem>& owned, int64_t now) {
    std::vector<UseOffer> usable;
    for (const ItemMst& item : items) {
        auto held = std::ranges::find(owned, item.item_cd, &OwnedItem::item_cd);
        bool isInTime = item.use_end == 0 || InPeriod(now, item.use_start, item.use_end, PeriodEnd::Outside);
        if (item.item_target == staminaTarget && held != owned.end() && isInTime)
            usable.push_back({item, held->item_count});
    }
    if (usable.empty()) return {};
    // false sorts before true, so items with a deadline come first, the earliest ahead; ties go to
    // the stronger, hence the minus. Without deadlines, effects 20 and 100 give 100.
    return *std::ranges::min_element(usable, {}, [](const UseOffer& offer) {
        return std::tuple(offer.item.use_end == 0, offer.item.use_end, -offer.item.item_effect);
    });
}

StaminaOffer ChooseGoods(const std::vector<ShopItemMst>& shop, int64_t gems) {
    std::vector<ShopItemMst> offers;
    std::ranges::copy_if(shop, std::back_inserter(offers), [](const ShopItemMst& goods) {
        return goods.item_target == staminaTarget && goods.purchase_limit_count == 0 &&
               goods.limit_count == 0;
    });
    if (offers.empty()) return {};

    std::ranges::stable_sort(offers, {}, [](const ShopItemMst& goods) {
        // Gems per point of stamina: 200 for 100 is 2 and beats 60 for 20 at 3. The check keeps an
        // effect of 0 out of the division.
        return goods.item_effect > 0 ? goods.point_price / goods.item_effect : 0;
    });
    for (const ShopItemMst& goods : offers)
        if (goods.point_price <= gems) return BuyOffer{goods};
    // The front has the best rate, not the lowest price: at 200 with 50 gems held, 150 are
    // missing.
    return GemShortage{SafeSum(offers.front().point_price, SafeProduct(gems, -1))};
}

}  // namespace

StaminaOffer ChooseStaminaOffer(const std::vector<ItemMst>& items, const std::vector<OwnedItem>& owned,
                                const std::vector<ShopItemMst>& shop, int64_t gems, int64_t now) {
    StaminaOffer item = ChooseItem(items, owned, now);
    return std::holds_alternative<UseOffer>(item) ? item : ChooseGoods(shop, gems);
}

}  // namespace rosarium::minigames
