/*
 * Holds the checks behind the item rows: one turns a term and her status into the key of a
 * refusal, the other turns prices and a limit into an amount.
 */
#include "events/scenario/shops/LoveItems.h"

#include <algorithm>

#include "foundations/Period.h"
#include "purchase/Price.h"

namespace rosarium::scenario {

std::string_view AttentionOf(LoveItemDeed deed, int64_t start, int64_t end,
                             const rosarium::UserStatus& status) {
    const bool isUse = deed == LoveItemDeed::Use;
    // The term is checked first, so an item out of term gives that reason even when she has
    // entered no event.
    if (!InPeriod(status.Timestamp, start, end, PeriodEnd::OutsideOrNone))
        return isUse ? "ATTENTION_OUT_OF_TERM_CANT_USE" : "ATTENTION_OUT_OF_TERM_CANT_PURCHASE";
    if (!status.IsEntryScenarioEvent())
        return isUse ? "ATTENTION_EVENT_CLOSED_CANT_USE" : "ATTENTION_EVENT_CLOSED_CANT_PURCHASE";
    return "";
}

int64_t MostToBuy(const ShopItemMst& item, const rosarium::UserStatus& status) {
    const int64_t affordable = Price::Of(item.point_price, item.gold_price).Affordable(status);
    // With 7 affordable and a limit of 5 this gives 5. With 0 affordable the smaller value is 0,
    // which is raised to 1.
    return std::max<int64_t>(std::min<int64_t>(affordable, item.one_time_limit_count), 1);
}

}  // namespace rosarium::scenario
