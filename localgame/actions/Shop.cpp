/*
 * Sells what the shop offers and uses up what she owns. BuyItem passes the code to one seller
 * after another: each returns false if it does not know the code, and otherwise charges, hands
 * over and writes its part of the reply, or throws a Refusal. Her balances are read after that, so
 * they show the state behind the purchase. Charge both takes the payment and gives the number of
 * units to hand over. The remaining actions list limited items and cards she has not looked at
 * yet.
 */
#include "localgame/Actions.h"
#include "localgame/Events.h"
#include "localgame/Till.h"

// Buying and using. The points of events in these replies are their subjects' to write, with an Addition.
namespace localgame {
namespace {

constexpr const char* closetExtension = "cex_001_001";

// A row may list more than its item, or other things in place of one, as those of the sales do.
void HandOver(Visit& visit, const Json& row, int64_t count) {
    visit.Grant(RewardsOf(row));
    std::string item = row.GetAsString("item_cd");
    if (item.empty()) return;
    // Two packs with an item_count of 10 give 20 units; a row without item_count gives one per
    // purchase.
    int64_t units = count * row.GetAsLong("item_count", 1);
    // Such an item takes effect instead of being granted, so it is not stored for later use.
    if (row.GetAsInt("immediate_use_flg", 0) == 1) return visit.Apply(item, units);
    visit.Grant(Reward::Item(item, units));
}

bool SellItem(Visit& visit, const std::string& code, JsonValue& reply) {
    Json row = visit.masters.Row("shop/item", "shop_item_cd", code);
    if (row.IsNull()) return false;
    // Charge is evaluated as an argument, so a refusal from it comes before anything is handed
    // over.
    HandOver(visit, row, Charge(visit, row));
    reply["item_cd"] = row.GetAsString("item_cd");
    // What she holds after the purchase, not the number bought.
    reply["item_count"] = visit.Holds(row.GetAsString("item_cd"));
    return true;
}

// Sells one extension along with an avatar. It is paid directly in gems and does not pass through
// Charge, and it has to run before the closet is measured.
void MakeRoomInCloset(Visit& visit) {
    Json row = visit.masters.Row("shop/item", "item_cd", closetExtension);
    visit.Spend({"gem", row.GetAsLong("point_price", 0)});
    HandOver(visit, row, 1);
}

bool SellAvatar(Visit& visit, const std::string& code, JsonValue& reply) {
    Json row = visit.masters.Row("avatar/mst", "shop_item_cd", code);
    if (row.IsNull()) return false;
    if (visit.asked.GetAsInt("buy_closet_flg", 0) == 1) MakeRoomInCloset(visit);
    // Measured after a possible extension and before the grant. With room for 100, going from 99
    // to 100 fits and from 100 to 101 is too many. If presents have brought it to 103, the larger
    // of the two is the bound, and 104 is still over it.
    int64_t before = visit.ClosetCount();
    visit.Grant(Reward{"avatar", row.GetAsString("avatar_item_cd"), Charge(visit, row)});
    // A closet that presents have overfilled still takes one for each extension that is bought along.
    bool isFull = visit.ClosetCount() > std::max(before, visit.player.room_avatar_max);
    // By now the avatar is paid for and granted; the refusal takes both back, so the check can use
    // the real count.
    if (isFull && visit.asked.GetAsInt("buy_closet_flg", 0) != 1)
        throw Refusal{"1417", "BuyExtraClosetError", "クローゼットがいっぱいです。"};
    reply["item_cd"] = row.GetAsString("item_cd");
    reply["item_count"] = 1;
    // Relies on the avatar just granted being the last in the list.
    reply["user_avatar_id"] = visit.player.avatars.back().user_item_id;
    return true;
}

// The client knows nothing of a card that waits among her presents, and offers it all the same.
bool IsCardOnSale(const Visit& visit, const Json& card) {
    Json shop = card["shopinfo"];
    // She has to own the still before its card is offered. A card she has or that waits for her is
    // out, so buying it also ends the offer.
    return shop.GetAsInt("visible", 0) == 1 && Has(visit.player.stills, card.GetAsString("still_cd")) &&
           !visit.HasOrAwaits({"card", card.GetAsString("card_cd")}) &&
           IsWithin(visit.now, shop.GetAsLong("start", 0), shop.GetAsLong("end", 0));
}

bool SellCard(Visit& visit, const std::string& code, JsonValue& reply) {
    for (const Json& card : visit.masters.Find("card/mst").Elements()) {
        // The first card with this code settles it: it is sold or refused, and the sales are not
        // tried after that.
        if (card["shopinfo"].GetAsString("shop_item_cd") != code) continue;
        if (!IsCardOnSale(visit, card))
            throw Refusal{"1401", "NotSaleShopItemError", "このカードは購入できません。"};
        visit.Grant(Reward{"card", card.GetAsString("card_cd"), Charge(visit, card["shopinfo"])});
        reply["item_cd"] = card.GetAsString("item_cd");
        return true;
    }
    return false;
}

JsonValue BuyItem(Visit& visit) {
    std::string code = visit.asked.GetAsString("shop_item_cd");
    // Defaults for fields that some sellers leave alone: a card or a sale writes no item_count and
    // no user_avatar_id.
    JsonValue reply{{"item_cd", ""}, {"item_count", 0}, {"user_avatar_id", 0}};
    // The sellers are tried in this order, and the first to return true ends the search. An empty
    // code is stopped beforehand, since it would equal that of a card without a shop_item_cd.
    bool isSold = !code.empty() && (SellItem(visit, code, reply) || SellAvatar(visit, code, reply) ||
                                    SellCard(visit, code, reply) || SellFromSale(visit, code, reply));
    if (!isSold) throw Refusal{"1411", "ShopItemMstDataError", "Nobody sells " + code};
    const Player& player = visit.player;
    return With(reply, {{"point", player.wallet.Gems()},
                        {"gold", player.wallet.gold},
                        {"avatar_p", visit.Charm()},
                        {"minigame_p", player.wallet.minigame_point},
                        {"stamina_p", player.stamina.value},
                        {"love_p1", player.love.a},
                        {"love_p2", player.love.b},
                        {"room_avatar_max", player.room_avatar_max},
                        {"room_coordinate_max", player.room_coordinate_max},
                        {"scenario_event_parameter", -1}});
}

JsonValue UseOwnedItem(Visit& visit) {
    std::string code = visit.asked.GetAsString("item_cd");
    int64_t count = visit.asked.GetAsLong("item_count", 0);
    Json item = visit.masters.Row("item/mst", "item_cd", code);
    bool hasUse = !item.GetAsString("item_target").empty() || StartsFever(item);
    // A request without item_count counts as 0 and is refused here as well.
    if (!hasUse || count < 1) throw Refusal{"1204", "NotUseItemtError", "That cannot be used."};
    if (!IsWithin(visit.now, item.GetAsLong("use_start", 0), item.GetAsLong("use_end", 0)))
        throw Refusal{"1206", "ExpiredItemError", "このアイテムは使用期間外です。"};
    // Taken from her stock before it takes effect, so if Spend refuses, nothing has been applied.
    visit.Spend({code, count});
    visit.Apply(code, count);
    const Player& player = visit.player;
    return {{"item_cd", code},
            {"item_count", visit.Holds(code)},
            {"stamina_point", player.stamina.value},
            {"love_p_a", player.love.a},
            {"love_p_b", player.love.b},
            {"clothes_max", player.room_avatar_max},
            {"minigame_point", player.wallet.minigame_point},
            {"gacha_point", player.wallet.gacha_point},
            {"remaining_ticket_count", visit.StoryTickets()},
            {"scenario_event_parameter", -1},
            {"fever_ended_at", 0}};
}

JsonValue ListLimitedItems(Visit& visit) {
    JsonValue::Array rows;
    for (const Json& row : visit.masters.Find("shop/item").Elements()) {
        // The test is for a missing limit, so a row with a limit of 0 is still listed.
        if (row["buy_limit"].IsNull()) continue;
        rows.push_back({{"shop_item_cd", row.GetAsString("shop_item_cd")},
                        {"constraint_type", row.GetAsString("constraint_type")},
                        {"buy_count", BoughtOf(visit, row)},
                        {"buy_limit", row.GetAsLong("buy_limit", 0)}});
    }
    return {{"shop_list", rows}};
}

// Used by both the list and the badge, so the two agree. A card leaves it once it is marked under
// cardshop/read, or when it is no longer on sale to her.
JsonValue::Array UnseenShopCards(const Visit& visit) {
    JsonValue::Array rows;
    for (const Json& card : visit.masters.Find("card/mst").Elements()) {
        std::string code = card.GetAsString("card_cd");
        if (IsCardOnSale(visit, card) && !visit.player.HasSeen("cardshop/read", code))
            rows.push_back({{"card_cd", code}});
    }
    return rows;
}

JsonValue ListUnseenShopCards(Visit& visit) { return {{"cardshop_notice_list", UnseenShopCards(visit)}}; }

const UserActions shopActions{{"shop/buyitem", BuyItem},
                              {"item/use", UseOwnedItem},
                              {"shop/getlimititem", ListLimitedItems},
                              {"cardshop/get", ListUnseenShopCards}};
const Addition cardShopBadge{"user/badge", [](Visit& visit, JsonValue& reply) {
                                 reply["cardshop"] = ToJson(!UnseenShopCards(visit).empty());
                             }};

}  // namespace
}  // namespace localgame
