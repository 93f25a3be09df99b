/*
 * Turns items into list rows, each with a callback button and, if the item cannot be had or used
 * now, the reason. One path starts from the server's list of owned items, the other from the
 * shop's master; both skip items of other categories.
 */
#include "purchase/ItemRows.h"

#include <algorithm>

#include "foundations/LanguageManager.h"

namespace rosarium {

std::vector<Goods> RowsToUse(const Replies& replies, std::string_view categoryCd, const UserStatus& status,
                             std::function<void(const OwnedItem&)> onUse) {
    auto items = replies.List<OwnedItem>("item/list", "item_list");
    std::ranges::stable_sort(items, {}, &OwnedItem::item_cd);
    std::vector<Goods> rows;
    for (const OwnedItem& owned : items) {
        const ItemMst& item = Masters::Row<ItemMst>(owned.item_cd);
        if (item.category_cd != categoryCd) continue;
        // An item that cannot be used now keeps its row, disabled and with the reason as its
        // attention text.
        const std::string hindrance = HindranceToUse(item, status);
        rows.push_back({.reward = {RewardKind::Item, item.item_cd},
                        .name = item.item_name,
                        .description = item.description,
                        .amount = Localize("OWNED_COUNT", owned.item_count),
                        .attention = Localize(hindrance),
                        .isDisabled = !hindrance.empty(),
                        .onButton = [=] { onUse(owned); }});
    }
    return rows;
}

std::vector<Goods> RowsToBuy(const char* shopCategoryCd, const UserStatus& status,
                             std::function<void(const ShopItem&)> onBuy) {
    std::vector<Goods> rows;
    for (ShopItem& item : ShopItem::Shown()) {
        if (!item.IsOf(shopCategoryCd)) continue;
        // GetPrice reads this flag, so it has to be cleared before ToGoods: the price is then in
        // Gems and not PaidGems. The item is a copy, so the master row keeps its flag.
        item.master.purchased_only_flg = false;
        Goods& row = rows.emplace_back(item.ToGoods(status));
        row.priceText = Localize(row.price->IsGold() ? "GOLD_LABEL_WITH_UNIT" : "POINT_LABEL_WITH_UNIT",
                                 row.price->amount);
        // The item is captured by value, because the list it belongs to is gone once this function
        // returns.
        row.onButton = [=] { onBuy(item); };
    }
    return rows;
}

std::string HindranceToUse(const ItemMst& item, const UserStatus& status) {
    if (!InPeriod(status.Timestamp, item.use_start, item.use_end, PeriodEnd::OutsideOrNone))
        return "ATTENTION_OUT_OF_TERM_CANT_USE";
    bool isForEvent = item.category_cd == ItemMst::ITEM_CATEGORY_CODE_SCENARIO_PARAMETER;
    return isForEvent && !status.IsEntryScenarioEvent() ? "ATTENTION_EVENT_CLOSED_CANT_USE" : "";
}

}  // namespace rosarium
