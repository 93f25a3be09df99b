/*
 * Lists the combined sales, chooses one to advertise on a screen, and sells their items. The
 * shop's buy action comes in through SellFromSale, which finds the item by its shop_item_cd and
 * has it charged and delivered. The sales whose full set has been rewarded are remembered with the
 * player, so that the present for completing one goes out once, whether the last story was bought
 * or came as a grant through the OnGrant hook. Periods are checked for selling, advertising and
 * rewarding by grant, while the list shows sales outside their period too.
 */
#include <algorithm>

#include "localgame/Actions.h"
#include "localgame/Till.h"

// Sets and stories. Besides what the client reads, a row of shop/combinedsale has its "sale_mst_type", its
// period, the screens that advertise its first item ("appeal_scene_keys"), and a present for buying all
// ("complete_present_cd"); an item has its period and "buy_limit".
namespace localgame {
namespace {

struct CompleteSales {
    static constexpr auto key = "complete_sales";
    std::set<std::string> rewarded;  // by combinedsale_cd
    void List(FieldList& fields) { fields(NAMED(rewarded)); }
};

std::vector<Json> AllSales(const Visit& visit) { return visit.masters.Find("shop/combinedsale").Elements(); }

bool IsSaleRunning(const Visit& visit, const Json& sale) {
    return IsWithin(visit.now, sale.GetAsLong("start", 0), sale.GetAsLong("end", 0));
}

JsonValue SalePeriod(const Json& row) {
    return {{"start", row.GetAsLong("start", 0)}, {"end", row.GetAsLong("end", 0)}};
}

// A story that has come to her by another way is not sold to her again.
int64_t BoughtFromSale(Visit& visit, const Json& item) {
    // The test for an empty list is needed because all_of is true for no elements: without it, an
    // item that holds no stories would count as owned.
    std::vector<Json> stories = item["special_story_list"].Elements();
    bool hasStories = !stories.empty() && std::ranges::all_of(stories, [&](const Json& story) {
        return Has(visit.player.stories, story.GetAsString("special_story_cd"));
    });
    // hasStories counts as 1. An item never bought gives max(0, 1) = 1 once she has both of its
    // two stories, and 0 while she has one of them; an item bought 3 times stays at 3.
    return std::max<int64_t>(BoughtOf(visit, item), hasStories);
}

// buy_count includes stories that came another way, so the client may see 1 for an item she never
// paid for. A row without buy_limit sends -1.
JsonValue SaleTerms(Visit& visit, const Json& item) {
    return With(SalePeriod(item), {{"combinedsale_item_cd", item.GetAsString("combinedsale_item_cd")},
                                   {"item_cd", item.GetAsString("combinedsale_item_cd")},
                                   {"buy_count", BoughtFromSale(visit, item)},
                                   {"buy_limit", item.GetAsLong("buy_limit", -1)}});
}

JsonValue ListSales(Visit& visit) {
    JsonValue::Array rows;
    for (const Json& sale : AllSales(visit)) {
        // Both sides fall back to 0, so a request without a type gets the sales that have none.
        if (sale.GetAsInt("sale_mst_type", 0) != visit.asked.GetAsInt("sale_mst_type", 0)) continue;
        JsonValue::Array items;
        for (const Json& item : sale["combinedsale_item_list"].Elements())
            items.push_back(SaleTerms(visit, item));
        rows.push_back(With(SalePeriod(sale), {{"combinedsale_cd", sale.GetAsString("combinedsale_cd")},
                                               {"combinedsale_item_list", items}}));
    }
    return {{"combinedsale_list", rows}};
}

// Each sale is advertised once, and only to those who have not bought.
JsonValue FindSaleAppeal(Visit& visit) {
    if (visit.IsFirstDay()) return {{"disp_flg", 0}};
    for (const Json& sale : AllSales(visit)) {
        std::string code = sale.GetAsString("combinedsale_cd");
        auto screens = sale.GetAsArray<std::string>("appeal_scene_keys");
        // The first item alone decides: having bought it stops the advertisement, having bought
        // another of the set does not.
        Json item = sale["combinedsale_item_list"][0];
        if (std::ranges::count(screens, visit.asked.GetAsString("display_scene_key")) == 0) continue;
        // The seen mark is read here but not set, so asking again offers the same sale until the
        // mark is there.
        if (!IsSaleRunning(visit, sale) || visit.player.HasSeen("appealcombinedsale/save", code)) continue;
        if (BoughtFromSale(visit, item) > 0) continue;
        JsonValue offered = With(SalePeriod(sale), {{"combinedsale_cd", code},
                                                    {"chara_cd", visit.player.chara_cd},
                                                    {"combinedsale_item", SaleTerms(visit, item)}});
        return {{"disp_flg", 1}, {"appeal_combinedsale_cd", code}, {"combinedsale", offered}};
    }
    return {{"disp_flg", 0}};
}

// Presents go into the box; letters, stories, voices and stills are hers at once.
void DeliverSaleItem(Visit& visit, const Json& item, JsonValue::Array& substitutes) {
    for (const Reward& reward : RewardsOf(item)) {
        // Presents are left to the loop below, which has to compare the code asked for with the
        // one that was sent.
        if (reward.type != "present") visit.Grant(reward);
    }
    for (const Json& present : item["present_list"].Elements()) {
        std::string code = present.GetAsString("present_cd"), sent = visit.SendToBox(code);
        if (sent != code) substitutes.push_back({{"get_present_cd", code}, {"give_present_cd", sent}});
    }
}

// Once, when she has all: whether she bought the last or won it.
void RewardCompleteSale(Visit& visit, const Json& sale) {
    std::string bonus = sale.GetAsString("complete_present_cd");
    bool isComplete = std::ranges::all_of(sale["combinedsale_item_list"].Elements(),
                                          [&](const Json& item) { return BoughtFromSale(visit, item) > 0; });
    auto& rewarded = visit.player.Part<CompleteSales>().rewarded;
    // The insertion stands last, so a sale is marked when it has a bonus and is complete, and not
    // before. Its second is false for a sale already marked, which keeps the present from going
    // out again.
    if (!bonus.empty() && isComplete && rewarded.insert(sale.GetAsString("combinedsale_cd")).second)
        visit.SendToBox(bonus);
}

void SellSaleItem(Visit& visit, const Json& sale, const Json& item, JsonValue& reply) {
    if (!IsSaleRunning(visit, sale))
        throw Refusal{"1402", "NotCanBuyShopItemError", "この品の販売は終了しました。"};
    // BoughtOf counts purchases, BoughtFromSale also stories she has. Never bought but owned gives
    // 0 < 1 and is refused here; after a purchase 1 < 1 is false, and the matter is left to
    // Charge.
    if (BoughtOf(visit, item) < BoughtFromSale(visit, item))
        throw Refusal{"1403", "BuyShopItemCountMaxError", "この物語は、もうお持ちです。"};
    // Counted before delivery, because granting a story may already reward the sale through
    // salesOfStories, before RewardCompleteSale is called below.
    size_t rewarded = visit.player.Part<CompleteSales>().rewarded.size();
    JsonValue::Array substitutes, bonuses;
    // Charge gives the number of units, and each is delivered in full: 3 units of an item with two
    // presents send six.
    for (int64_t count = Charge(visit, item); count > 0; --count) DeliverSaleItem(visit, item, substitutes);
    RewardCompleteSale(visit, sale);
    if (visit.player.Part<CompleteSales>().rewarded.size() > rewarded) {
        bonuses.push_back(BonusRow(Reward::Present(sale.GetAsString("complete_present_cd")),
                                   "すべての物語がそろいました。", visit.masters, "コンプリート特典"));
    }
    reply["item_cd"] = item.GetAsString("combinedsale_item_cd");
    reply["substitute_list"] = substitutes;
    reply["complete_bonus_list"] = bonuses;
}

// Sales outside their period are passed over, so a story that completes an ended set brings no
// present.
void RewardSalesOfStory(Visit& visit, const Reward& reward) {
    if (reward.type != "story") return;
    for (const Json& sale : AllSales(visit))
        if (IsSaleRunning(visit, sale)) RewardCompleteSale(visit, sale);
}

const UserActions saleActions{{"shop/listcombinedsale", ListSales},
                              {"appealcombinedsale/get", FindSaleAppeal}};
const OnGrant salesOfStories{RewardSalesOfStory};

}  // namespace

// False means that no sale lists the code, and the caller decides what to do then. The first sale
// in the master that lists it settles the matter: a refusal there is thrown and ends the search.
bool SellFromSale(Visit& visit, const std::string& shopItemCode, JsonValue& reply) {
    for (const Json& sale : AllSales(visit)) {
        Json item = FindRow(sale["combinedsale_item_list"], "shop_item_cd", shopItemCode);
        if (item.IsNull()) continue;
        SellSaleItem(visit, sale, item, reply);
        return true;
    }
    return false;
}

}  // namespace localgame
