/*
 * Buys, uses and wins goods on a local server through Caller and compares the status or the reply
 * with the player's state. Each test starts from a newcomer or from the "regular" player and
 * adjusts her with server.Change, for instance by filling her closet. In the orders, buy_type 1
 * and 2 choose how she pays, with 2 for gold.
 */
#include <gtest/gtest.h>

#include "tests/localgame/Caller.h"

namespace localgame {
namespace {

TEST(ShopActions, RefuseWhatTheGoodsDoNotAllow) {
    const struct {
        const char* code;
        int count, type;
        const char* status;
    } cases[] = {{"shop_nml_001_001", 1, 2, "1418"},  // for gold it would be free
                 {"shop_nml_001_001", -1, 1, "1403"}, {"shop_moonset_roses", 2, 1, "1403"},
                 {"shop_nml_007_002", 5, 1, "1412"},  // she has enough gems, but not paid ones
                 {"shop_card_eito_4", 1, 1, "1401"},  {"", 1, 1, "1411"}};
    Caller newcomer;
    // One paid gem less leaves her short of paid gems for the order that must fail with "1412",
    // though her gems as a whole would do.
    newcomer.server.Change([](Visit& visit) { visit.Spend({"purchased_gem", 1}); });
    for (auto [code, count, type, status] : cases) {
        JsonValue order{{"shop_item_cd", code}, {"buy_count", count}, {"buy_type", type}};
        EXPECT_EQ(newcomer.StatusOf("shop/buyitem", order), status) << code;
    }
}

TEST(ShopActions, TakeNothingThatHasNoUse) {
    Caller regular({.player = "regular"});
    regular.server.Change([](Visit& visit) { visit.Grant(Reward::Item("nml_009_001", 3)); });
    // Reads the number back instead of expecting 3, because she may have held some before the
    // grant.
    int64_t held = regular.server.GetPlayer().items["nml_009_001"];
    EXPECT_EQ(regular.StatusOf("item/use", {{"item_cd", "nml_009_001"}, {"item_count", 1}}), "1204");
    EXPECT_EQ(regular.server.GetPlayer().items["nml_009_001"], held);
}

TEST(ShopActions, SellClothesForAFullClosetOnlyWithMoreRoom) {
    Caller regular({.player = "regular"});
    auto dresses = regular.Master("avatar/mst").Elements();
    // Takes the first dress that has a price in gold and is sold in the shop, so the test does not
    // depend on a certain code in the master.
    auto dress = std::ranges::find_if(dresses, [](const Json& row) {
        return row.GetAsLong("gold_price", 0) > 0 && !row.GetAsString("shop_item_cd").empty();
    });
    ASSERT_NE(dress, dresses.end());
    regular.User("user/status");
    // Sets the limit to the number of clothes she has, so there is no room for even one more.
    regular.server.Change([](Visit& visit) { visit.player.room_avatar_max = visit.ClosetCount(); });
    // Taken before the refused order, so the sums below also show that the refusal cost her
    // nothing.
    const Player before = regular.server.GetPlayer();

    JsonValue order{{"shop_item_cd", dress->GetAsString("shop_item_cd")}, {"buy_count", 1}, {"buy_type", 2}};
    EXPECT_EQ(regular.StatusOf("shop/buyitem", order), "1417");
    // The same order goes through once it asks for more room as well: the dress is paid in gold,
    // and 100 gems buy 10 places. A closet for 40 would then hold 50.
    order["buy_closet_flg"] = 1;
    Json reply = regular.User("shop/buyitem", order);
    EXPECT_EQ(reply.GetAsLong("gold", 0), before.wallet.gold - dress->GetAsLong("gold_price", 0));
    EXPECT_EQ(reply.GetAsLong("point", 0), before.wallet.Gems() - 100);
    EXPECT_EQ(reply.GetAsLong("room_avatar_max", 0), before.room_avatar_max + 10);
    // The reply names the piece just bought, which is the newest in the closet.
    EXPECT_EQ(reply.GetAsLong("user_avatar_id", 0), regular.server.GetPlayer().avatars.back().user_item_id);
}

TEST(ShopActions, AStoryThatSheHasWonCountsAsBoughtAndCompletesTheSale) {
    Caller regular({.player = "regular"});
    auto order = [](const char* code, int type) {
        return JsonValue{{"shop_item_cd", code}, {"buy_count", 1}, {"buy_type", type}};
    };
    // Buys two stories of the sale, one with each buy_type. The third is won and not bought.
    regular.User("shop/buyitem", order("shop_tale_cake", 1));
    regular.User("shop/buyitem", order("shop_tale_whispers", 2));
    // Counts the bonus of the sale in her present box. After two stories there must be none yet.
    auto bonuses = [&] {
        return std::ranges::count(regular.server.GetPlayer().presents, "sale_nml_012_001_1",
                                  &BoxedPresent::present_item_cd);
    };
    EXPECT_EQ(bonuses(), 0);
    // Wins the same story twice. The first completes the sale, and the second must not bring the
    // bonus again.
    for (int draw = 0; draw < 2; ++draw)
        regular.server.Change([](Visit& visit) { visit.Grant(Reward{"story", "special_1"}); });
    EXPECT_EQ(bonuses(), 1);
    // The story she has won is the one sold under this code, so buying it is refused as if she had
    // bought it.
    EXPECT_EQ(regular.StatusOf("shop/buyitem", order("shop_tale_nap", 1)), "1403");
    Json sale = regular.User("shop/listcombinedsale", {{"sale_mst_type", 1}})["combinedsale_list"][size_t{0}];
    for (const Json& item : sale["combinedsale_item_list"].Elements())
        EXPECT_EQ(item.GetAsLong("buy_count", 0), 1) << item.GetAsString("item_cd");
}

TEST(ShopActions, TellTheButterfliesAlsoWhoHasOnlyLookedInAtTheVote) {
    Caller newcomer;
    // Looking at the event's status is all she does there before she buys. The two pieces then
    // appear in the reply as a collect_event_parameter of 2.
    newcomer.User("collect/user/status", {{"event_cd", "moon_vote"}});
    Json reply = newcomer.User("shop/buyitem",
                               {{"shop_item_cd", "shop_nml_016_001"}, {"buy_count", 2}, {"buy_type", 2}});
    EXPECT_EQ(reply.GetAsLong("collect_event_parameter", 0), 2);
}

}  // namespace
}  // namespace localgame
