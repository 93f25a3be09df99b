/*
 * Joins the shop's master rows with their items and derives what lists and dialogs need. A list
 * row is disabled by the result of Hindrance, and an offer's picker is capped by MostAtOnce. Shown
 * leaves the owned count and the buy limit at zero, and with these the checks on them hold nothing
 * back until a caller fills them in.
 */
#include "purchase/ShopItem.h"

#include <algorithm>

#include "foundations/LanguageManager.h"
#include "foundations/Period.h"
#include "records/ItemMst.h"

namespace rosarium {

std::vector<ShopItem> ShopItem::Shown() {
    std::vector<ShopItem> items;
    for (const ShopItemMst& row : Masters::All<ShopItemMst>()) {
        auto item = Masters::Find<ItemMst>(row.item_cd);
        if (row.show_flg && item) items.push_back({.master = row, .itemCategoryCd = item->category_cd});
    }
    // Rows with the same order_no keep the order of the master.
    std::ranges::stable_sort(items, {}, [](const ShopItem& item) { return item.master.order_no; });
    return items;
}

Goods ShopItem::ToGoods(const UserStatus& status) const {
    const std::string hindrance = Hindrance(status);
    return {.reward = {RewardKind::Item, master.item_cd},
            .name = master.shop_item_name,
            .description = master.shop_item_description,
            .price = GetPrice(),
            .attention = Localize(hindrance),
            .isDisabled = !hindrance.empty()};
}

Offer ShopItem::ToOffer(const UserStatus& status) const {
    return {.order = {.shop_item_cd = master.shop_item_cd, .price = GetPrice()},
            .goods = {.reward = {RewardKind::Item, master.item_cd},
                      .name = master.shop_item_name,
                      .description = master.shop_item_description,
                      .most = MostAtOnce(status)},
            .effect = Effect()};
}

std::string ShopItem::Hindrance(const UserStatus& status) const {
    using namespace SHOP_CATEGORY_CODE;
    ItemEffect effect = Effect();
    bool isOnSale = InPeriod(status.Timestamp, master.start, master.end, PeriodEnd::OutsideOrNone);
    bool isEventClosed = (IsOf(scenario_parameter_up_item) && !status.IsEntryScenarioEvent()) ||
                         (IsOf(collect_item) && !status.IsEntryCollectEvent());
    // The order is the priority: several of these can hold at once, and the first is the one told.
    // A buy limit below 1 hinders nothing.
    const std::pair<bool, const char*> attentions[] = {
        {!isOnSale, "ATTENTION_OUT_OF_TERM_CANT_PURCHASE"},
        {isEventClosed, "ATTENTION_EVENT_CLOSED_CANT_PURCHASE"},
        {effect.MeetsFullStamina(status), "ATTENTION_STAMINA_POINT_MAX_CANT_PURCHASE"},
        {(IsOf(favorable_up_item) || IsOf(shop_story_sale)) && !status.IsStoryInProgress(),
         "ATTENTION_NOT_START_STORY_CANT_PURCHASE"},
        {effect.MeetsFullLove(status), "ATTENTION_MAX_LOVE_RATING_CANT_USE"},
        {limit.buy_limit >= 1 && limit.buy_count >= limit.buy_limit, "ATTENTION_MAX_PURCHASED_CANT_PURCHASE"},
        {!master.immediate_use_flg && userItemCount >= MAX_INVENTORY_COUNT,
         "ATTENTION_MAX_INVENTORY_CANT_PURCHASE"}};
    for (auto [holds, attention] : attentions) {
        if (holds) return attention;
    }
    return "";
}

int64_t ShopItem::MostAtOnce(const UserStatus& status) const {
    using namespace SHOP_CATEGORY_CODE;
    // Stamina items go one at a time, whatever the balance.
    if (IsOf(stamina_recover)) return 1;
    // With 1000 gems, a price of 300 and a one-time limit of 10 this is 3; a buy limit of 5 with 3
    // already bought then brings it down to 2. Of the caps below, the first that applies decides.
    int64_t most = std::min<int64_t>(GetPrice().Affordable(status), master.one_time_limit_count);
    if (IsOf(favorable_up_item)) return std::min(most, Effect().MostForLove(status));
    if (limit.buy_limit > 0) return std::min(most, limit.buy_limit - limit.buy_count);
    // Items that are kept have to fit under the inventory's maximum. A count below 0 is taken as
    // 0, so the room left never exceeds that maximum.
    if (!master.immediate_use_flg)
        return std::min(most, MAX_INVENTORY_COUNT - std::max<int64_t>(userItemCount, 0));
    return most;
}

}  // namespace rosarium
