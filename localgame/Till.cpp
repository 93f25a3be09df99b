/*
 * Checks a shop row against its sale period and its limits, takes the price and books the
 * purchase. Charge makes its own checks before it pays, and raises the counts only after Spend has
 * returned. The counts are a part of the player, one map for the current day and one for all time;
 * each purchase raises both, and BoughtOf reads the one that the row's constraint_type selects.
 */
#include "localgame/Till.h"

#include <algorithm>

namespace localgame {
namespace {

struct Receipts {
    static constexpr auto key = "shop";

    int64_t day = 0;
    std::map<std::string, int64_t> today;  // by shop_item_cd
    std::map<std::string, int64_t> ever;

    void List(FieldList& fields) { fields(NAMED(day, today, ever)); }
};

Receipts& ReceiptsOf(Visit& visit) {
    Receipts& receipts = visit.player.Part<Receipts>();
    // The day is compared at each use, so yesterday's counts vanish at the first look today.
    if (receipts.day != DayNumber(visit.now)) receipts.today.clear();
    receipts.day = DayNumber(visit.now);
    return receipts;
}

Price UnitPrice(const Json& row, bool inGems) {
    int64_t gems = row.GetAsLong("point_price", 0), gold = row.GetAsLong("gold_price", 0);
    bool isFree = gems == 0 && gold == 0;
    // A row with 500 gems and 0 gold refuses gold; one with both at 0 is free in either currency.
    if (!isFree && (inGems ? gems : gold) == 0)
        throw Refusal{"1418", "NotBuyCombinationError", "It is not sold for that currency."};
    if (!inGems) return {"gold", gold};
    return {row.GetAsInt("purchased_only_flg", 0) == 1 ? "purchased_gem" : "gem", gems};
}

}  // namespace

int64_t BoughtOf(Visit& visit, const Json& row) {
    Receipts& receipts = ReceiptsOf(visit);
    const auto& counted = row.GetAsString("constraint_type") == "daily" ? receipts.today : receipts.ever;
    auto found = counted.find(row.GetAsString("shop_item_cd"));
    return found == counted.end() ? 0 : found->second;
}

int64_t Charge(Visit& visit, const Json& row) {
    if (!IsWithin(visit.now, row.GetAsLong("start", 0), row.GetAsLong("end", 0)))
        throw Refusal{"1402", "NotCanBuyShopItemError", "この品の販売は終了しました。"};
    int64_t count = visit.asked.GetAsLong("buy_count", 0), limit = row.GetAsLong("buy_limit", -1);
    int64_t most = std::max<int64_t>(row.GetAsLong("one_time_limit_count", 1), 1);
    // With a limit of 5 and 3 bought, 2 more pass and 3 are refused. A negative buy_limit means
    // none.
    if (count < 1 || count > most || (limit >= 0 && BoughtOf(visit, row) + count > limit))
        throw Refusal{"1403", "BuyShopItemCountMaxError", "購入できる上限をこえています。"};

    Price price = UnitPrice(row, visit.asked.GetAsInt("buy_type", 0) == 1);
    visit.Spend({price.code, price.count * count});
    std::string code = row.GetAsString("shop_item_cd");
    ReceiptsOf(visit).today[code] += count;
    ReceiptsOf(visit).ever[code] += count;
    visit.Count("buy:" + code, count);
    return count;
}

}  // namespace localgame
