/*
 * Walks a customer through the shop menu, the item, friendship item and card shops, and the sales
 * of sets and stories, against the local server. Most tests shape masters, replies or time on the
 * server, open a scene, buy through its dialog, and then compare the text shown, the wallet and
 * possessions, and the number or content of requests. Purchases share the request shop/buyitem, so
 * its count shows whether a refusal came before or after the server was asked. A table hands the
 * ways to spend to the shared Spends suite, and a few tests check periods, counts and styles as
 * plain values without opening a scene.
 */
#include <fmt/ranges.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "economy/gacha/sales/ScenariosaleStyle.h"
#include "economy/items/shop/RewardInfo.h"
#include "foundations/LanguageManager.h"
#include "localgame/Events.h"
#include "localgame/Visit.h"
#include "purchase/GoodsRow.h"
#include "purchase/sales/AppealCombinedsaleUtil.h"
#include "purchase/sales/SaleOffer.h"
#include "story/player/StoryPlayer.h"
#include "tests/journeys/Customer.h"
#include "tests/journeys/Spending.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/views/PagedCollection.h"

using namespace rosarium;

namespace {

using localgame::Endpoint;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// The code picks out one sale; the story sale tests open the scene with it.
const ScreenPlace fourTales{.code = "four_tales"};

struct Shopper : Customer {
    using Customer::Customer;

    // Covers are reached by their position among the cells, so the sale must be open and have more
    // than `index` of them. The wait gives the dialog time to open.
    void PressCover(int index) {
        Tap(*Find("_cells")->Children()[index]);
        Wait(1.1);
    }
    bool HasPresent(const std::string& code) {
        return std::ranges::count(Player().presents, code, &localgame::BoxedPresent::present_item_cd) > 0;
    }
    // Settles first so that a change of scene under way reaches the history; an empty history
    // counts as not led there.
    bool WasLedTo(const std::string& scene) {
        Settle();
        auto* last = AppSceneManager::Instance().GetLastSceneHistory();
        return last && last->sceneName == scene;
    }
};

TEST(Shops, LookRightInEveryShape) {
    for (auto [name, shape] : Play::shapes) {
        Shopper shopper({.shape = shape});
        for (std::string scene :
             {"Shop", "ItemShop", "FriendshipItem", "Combinedsale", "CardShop", "GemShop"}) {
            EXPECT_TRUE(shopper.Open(scene + "Scene"));
            shopper.Picture("shop-" + scene + "-" + name);
        }
        // This scene needs the code of a sale, so it cannot join the loop above.
        EXPECT_TRUE(shopper.Open("ScenariosaleScene", fourTales));
        shopper.Picture(std::string("shop-Scenariosale-") + name);
    }
}

// Forgetting that the advertisement was saved as seen makes it due once more, although the player
// may have met it before.
void MakeTheAppealDue(localgame::Server& server) {
    server.Change([](localgame::Visit& visit) {
        visit.player.seen.erase("appealcombinedsale/save");
        visit.player.items.clear();  // the gacha advertises only to a player without medals
    });
}

// A row reaches the pay button by `taps` or, where a tap on a named node is not enough, by `way`.
// Rows with a balance name what is spent, be it a currency or an item code; the advertised set and
// the story have none and look at the shop again in afterKill.
const Spending shopSpendings[] = {
    {.name = "ItemForGems",
     .scene = "ItemShopScene",
     .way = Customer::PressingRowOf("物語チケット"),
     .button = "_yes",
     .action = "shop/buyitem",
     .balance = "gem"},
    {.name = "ItemForGold",
     .scene = "ItemShopScene",
     .way = Customer::PressingRowOf("ごほうびマカロン"),
     .button = "_yes",
     .action = "shop/buyitem",
     .balance = "gold"},
    {.name = "ParameterItemBought",
     .scene = "FriendshipItemScene",
     .taps = {"お店の品", "_button"},
     .button = "_yes",
     .action = "shop/buyitem",
     .balance = "gold"},
    {.name = "ParameterItemUsed",
     .scene = "FriendshipItemScene",
     .way = Customer::PressingRowOf("ごほうびマカロン"),
     .button = "_yes",
     .action = "item/use",
     .balance = "nml_003_001"},
    {.name = "Card",
     .scene = "CardShopScene",
     .taps = {"_button"},
     .button = "_yes",
     .action = "shop/buyitem",
     .balance = "gold"},
    {.name = "Set",
     .scene = "CombinedsaleScene",
     .taps = {"夜ふかし読書セット"},
     .button = "_yes",
     .action = "shop/buyitem",
     .balance = "gem"},
    {.name = "AdvertisedSet",
     .setup = {.prepare = MakeTheAppealDue},
     .scene = "GachaScene",
     .taps = {"夜ふかし読書セット"},
     .button = "_yes",
     .action = "shop/buyitem",
     .afterKill =
         [](Customer& she) {
             she.Open("CombinedsaleScene");
             she.Press("夜ふかし読書セット");
             // The dialog is opened again so that its gems and its remaining count can be compared
             // with the server: the wallet as it is now, and two purchases left.
             EXPECT_TRUE(she.Sees(Format("{0:#,0}個", she.Player().wallet.Gems())));
             EXPECT_TRUE(she.Sees(Localize("REMAINING_PURCHASE_COUNT", 2)));
         }},
    {.name = "Story",
     .scene = "ScenariosaleScene",
     .argument = [] { return fourTales; },
     .way =
         [](Customer& she) {
             // The same steps as PressCover(0), written out because a Spending hands over a plain
             // Customer.
             she.Tap(*she.Find("_cells")->Children().front());
             she.Wait(1.1);
         },
     .button = "_yes",
     .action = "shop/buyitem",
     .afterKill =
         [](Customer& she) {
             she.Open("ScenariosaleScene", fourTales);
             EXPECT_TRUE(she.Sees("購入済み"));
         }}};
INSTANTIATE_TEST_SUITE_P(Shop, Spends, testing::ValuesIn(shopSpendings), Spending::NameOf);

// --- the menu ---

TEST(ShopMenu, OffersACampaignOnlyWithAnAdvertisingIdAndOpensOnlyWebPages) {
    Shopper shopper;
    // The reply has to be replaced before the scene opens, since the menu asks for the campaign as
    // it loads.
    auto openWith = [&](const std::string& url) {
        shopper.Server().SetData("reward/info", R"({"reward_cd": "r", "webview_url": ")" + url + R"("})");
        shopper.Open("ShopScene");
    };
    openWith("https://example.org/campaign");
    EXPECT_EQ(shopper.Server().Count("reward/info"), 0);
    EXPECT_FALSE(shopper.Find("_rewardButton"));
    // Waiting for a mark elsewhere in the menu shows that the missing campaign does not hold up
    // the rest.
    EXPECT_TRUE(shopper.Until([&] { return shopper.Find("_cardShopNewMark"); }));

    shopper.Phone().advertisingId = "an-advertising-id";
    openWith("https://example.org/campaign");
    shopper.Picture("shop-campaign");
    shopper.Press("_rewardButton");
    EXPECT_THAT(shopper.Phone().calls, Contains("Open https://example.org/campaign"));
    // An address that is not a web page still gets its button, but pressing it must not reach the
    // phone. It leaves an error and a notice, which are cleared away before the test goes on.
    openWith("file:///etc/passwd");
    shopper.Press("_rewardButton");
    EXPECT_THAT(shopper.Phone().calls, Not(Contains("Open file:///etc/passwd")));
    shopper.TakeErrors();
    shopper.Press("閉じる");

    shopper.Press("アイテム");
    EXPECT_TRUE(shopper.WasLedTo("ItemShopScene"));
}

TEST(ShopMenu, ARewardPageHasItsTime) {
    // The start belongs to the period and the end does not: with 5 to 9, time 5 is enabled and 9
    // is not. Without an end it stays enabled, and without an address it is not enabled even
    // inside its time.
    const std::tuple<const char*, int64_t, bool> cases[] = {
        {R"({"reward_cd": "r", "webview_url": "u", "started_at": 5, "ended_at": 9})", 5, true},
        {R"({"reward_cd": "r", "webview_url": "u", "started_at": 5, "ended_at": 9})", 9, false},
        {R"({"reward_cd": "r", "webview_url": "u", "started_at": 5})", 1000, true},
        {R"({"reward_cd": "r", "started_at": 5})", 6, false},
    };
    for (auto& [json, now, isEnabled] : cases) {
        EXPECT_EQ(Json::Parse(json).As<RewardInfo>()->IsEnable(now), isEnabled) << json << now;
    }
}

TEST(ShopMenu, WaitsAFewSecondsAtMostForTheAdvertisingId) {
    // Two seconds are within the wait and five are beyond it, so the limit lies somewhere between
    // them.
    for (auto [seconds, isInTime] : {std::pair{2.0, true}, {5.0, false}}) {
        SCOPED_TRACE(seconds);
        Shopper shopper;
        shopper.Server().SetData("reward/info",
                                 R"({"reward_cd": "r", "webview_url": "https://example.org"})");
        shopper.Phone().holdsAdvertisingIdBack = true;
        OpenScene("ShopScene");
        // The test stops here if the id was not asked for, because the stored callback is called
        // below.
        ASSERT_TRUE(shopper.Until([&] { return shopper.Phone().advertisingIdAsker != nullptr; }));
        shopper.Wait(seconds);
        // Input stays off while the menu waits for the id and comes back once it has given up.
        EXPECT_EQ(shopper.input.IsOn(), !isInTime);

        shopper.Phone().advertisingIdAsker("an-advertising-id");
        shopper.Settle();
        // The bool stands for a count of 1 or 0: an id that arrives late must not start the
        // request, nor make the button appear afterwards.
        EXPECT_EQ(shopper.Server().Count("reward/info"), isInTime);
        EXPECT_EQ(shopper.Find("_rewardButton") != nullptr, isInTime);
    }
}

// --- items ---

TEST(ItemShop, SellsOnceHoweverOftenThePlayerTaps) {
    Shopper shopper;
    shopper.Open("ItemShopScene");
    const localgame::Player before = shopper.Player();
    shopper.PressRowOf("物語チケット");
    shopper.ChooseCount("3個");
    shopper.Picture("shop-purchase");
    EXPECT_TRUE(shopper.Sees("ジェム 150個"));

    // The slow reply keeps the purchase under way long enough for the second tap to fall within
    // it.
    shopper.Server().Disturb("shop/buyitem", {.delay = std::chrono::milliseconds(400)});
    // The hook is taken out for the two taps and put back before the wait for the result, so the
    // later steps run with it again.
    auto isBusy = std::exchange(shopper.isBusy, nullptr);
    Node& pay = *shopper.Find("_yes");
    shopper.Tap(pay);
    shopper.Tap(pay);
    // Input going off shows that the purchase has begun; at this moment the finish must not be on
    // the screen yet.
    shopper.Until([&] { return !shopper.input.IsOn(); });
    EXPECT_FALSE(shopper.Sees("購入しました"));
    shopper.isBusy = isBusy;
    shopper.Until([&] { return shopper.Sees("購入しました"); });
    shopper.Wait(1);
    shopper.Picture("shop-finish");
    EXPECT_TRUE(shopper.Sees(WithCommas(before.wallet.Gems() - 150)));
    shopper.Press("_stay");

    EXPECT_EQ(shopper.Server().Count("shop/buyitem"), 1);
    // Three tickets and not six, which together with the single request shows that the second tap
    // bought nothing.
    EXPECT_EQ(shopper.Player().items["nml_001_001"], before.items.at("nml_001_001") + 3);
    shopper.PressRowOf("物語チケット");
    EXPECT_TRUE(shopper.Sees(Format("所持ジェム　{0:#,0}個", before.wallet.Gems() - 150)));
}

TEST(ItemShop, KeepsDailyLimitsAndLeadsToWhereGoldIsEarned) {
    Shopper shopper;
    // The first three must stay hidden, each for its own reason: an item code that is not known, a
    // show_flg of 2, and a start one day ahead. The last may be bought once a day, at a price she
    // can pay only once.
    shopper.Server().SetData(Endpoint::Master, "shop/item", R"([
        {"shop_item_cd": "lost", "shop_item_name": "迷子", "item_cd": "nowhere", "show_flg": 1},
        {"shop_item_cd": "drafted", "shop_item_name": "準備中の品", "item_cd": "nml_009_001", "show_flg": 2},
        {"shop_item_cd": "late", "shop_item_name": "明日の品", "item_cd": "nml_009_001", "show_flg": 1, "display_start": "{day+1}"},
        {"shop_item_cd": "once", "shop_item_name": "日替わり", "item_cd": "nml_009_001", "show_flg": 1, "gold_price": 20000,
         "constraint_type": "daily", "buy_limit": 1}])");
    shopper.Open("ItemShopScene");
    EXPECT_FALSE(shopper.Sees("迷子") || shopper.Sees("明日の品") || shopper.Sees("準備中の品"));
    shopper.PressRowOf("日替わり");
    shopper.Press("_yes");
    shopper.Press("_stay");
    EXPECT_TRUE(shopper.Sees("上限に達しました"));

    // A day later the daily limit is free again, so what stops her now is the gold and not the
    // limit.
    shopper.Server().PassTime(std::chrono::days(1));
    shopper.Open("ItemShopScene");
    EXPECT_TRUE(shopper.Sees("あと1個"));
    shopper.PressRowOf("日替わり");
    shopper.Press("_yes");
    shopper.Picture("shop-shortage");
    shopper.Tap(Vector2{375, 140});
    shopper.Wait(1.1);
    EXPECT_FALSE(shopper.Sees("ゴールドが足りません")) << "a tap beside it closes the notice";
    shopper.PressRowOf("日替わり");
    shopper.Press("_yes");
    shopper.Press("レッスンへ");
    EXPECT_TRUE(shopper.WasLedTo("MinigameTopScene"));
    // Still the one purchase of the day before: both attempts without enough gold were stopped
    // before a request was sent.
    EXPECT_EQ(shopper.Server().Count("shop/buyitem"), 1);
}

TEST(ItemShop, LoveAndEventItemsRaiseWhatTheServerKeeps) {
    using localgame::Event;
    using localgame::Visit;
    // Each row reads its own number out of the visit, so one loop can check love, event score and
    // item count alike. The lambdas capture nothing, which lets them turn into plain function
    // pointers.
    const struct {
        const char* name;
        int64_t (*value)(Visit&);
        int64_t gain;
    } cases[] = {
        {"月薔薇の一輪", [](Visit& visit) -> int64_t { return visit.player.love.a; }, 5},
        {"ふたつ心の香水", [](Visit& visit) -> int64_t { return visit.player.love.b; }, 15},
        {"星の金平糖",
         [](Visit& visit) { return Event::Running(visit, Event::Family::Scenario).at(0).Score(); }, 100},
        {"月光蝶", [](Visit& visit) { return visit.player.items["nml_016_001"]; }, 1}};
    Shopper shopper;
    shopper.Open("ItemShopScene");
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        int64_t before = 0, after = 0;
        shopper.Server().Change([&](Visit& visit) { before = one.value(visit); });
        shopper.PressRowOf(one.name);
        shopper.Press("_yes");
        shopper.Server().Change([&](Visit& visit) { after = one.value(visit); });
        EXPECT_EQ(after, before + one.gain);
        // The finish dialog shows the old and the new number, each as a text of its own.
        for (int64_t shown : {before, after}) EXPECT_TRUE(shopper.Find(WithCommas(shown))) << shown;
        shopper.Press("_stay");
    }

    const int64_t gold = shopper.Player().wallet.gold;
    shopper.PressRowOf("星の金平糖");
    // Time passes while the dialog is open, so the event ends between choosing and paying; the
    // server refuses and the gold must stay as it was.
    shopper.Server().PassTime(std::chrono::days(30));
    shopper.Press("_yes");
    EXPECT_TRUE(shopper.Sees("このイベントは終了しました"));
    EXPECT_EQ(shopper.Player().wallet.gold, gold);
}

TEST(ItemShop, CountsWhatAnEventCollectsAndNeverCallsAFailedReloadAFailedPurchase) {
    Shopper shopper;
    shopper.Server().SetData(Endpoint::Master, "shop/item",
                             R"([{"shop_item_cd": "wings", "shop_item_name": "蝶",
        "shop_category_cd": "15", "item_cd": "nml_016_001", "show_flg": 1, "gold_price": 200}])");
    // Of the two scenario events she has entered just the second, as entry_at -1 against 1 tells,
    // and that one has to go with the purchase.
    shopper.Server().SetData("user/eventstatus", R"({"scenario": [{"event_cd": "shut", "entry_at": -1},
        {"event_cd": "open", "entry_at": 1}], "collect": [{"entry_at": 1, "collect_event_parameter": 700}]})");
    shopper.Server().SetData("shop/buyitem", R"({"gold": 5000, "collect_event_parameter": 778})");
    shopper.Open("ItemShopScene");
    shopper.PressRowOf("蝶");
    shopper.Press("_yes");
    // Read straight after the payment, while the purchase is still the last request.
    EXPECT_EQ(Json::Parse(shopper.Server().Requests().back().data).GetAsString("event_cd"), "open");
    // The old numbers are worked back from the reply: 778 less the one bought is 777, and 5,000
    // plus the price of 200 is 5,200. The 700 from the earlier status is out of date and must not
    // be used.
    for (const char* number : {"777", "778", "5,200", "5,000"}) EXPECT_TRUE(shopper.Sees(number)) << number;

    // Closing the finish loads the limits again. That request fails after the purchase has
    // succeeded, so the notice must not speak of the purchase.
    shopper.Server().Disturb("shop/getlimititem", {.status = "0101"});
    shopper.Press("_stay");
    EXPECT_TRUE(shopper.input.Only()) << "the common notice";
    EXPECT_FALSE(shopper.Sees("完了できませんでした"));
    shopper.TakeErrors();
}

TEST(ParameterShop, UsesWhatSheHasAndSellsMore) {
    Shopper shopper;
    shopper.Open("FriendshipItemScene");
    const localgame::Wallet before = shopper.Player().wallet;
    shopper.PressRowOf("ごほうびマカロン");
    shopper.ChooseCount("4個");
    shopper.Picture("shop-use");
    shopper.Press("_yes");
    shopper.Picture("shop-used");
    shopper.Press("_stay");
    EXPECT_TRUE(shopper.Sees("持っていません")) << "the tab stays";

    shopper.Open("FriendshipItemScene");
    shopper.PressRowOf("ごほうびローズケーキ");
    shopper.Press("_yes");
    // Of the two actions just the cake is bought, for 100 gems; the macarons were already hers and
    // left the gems alone.
    EXPECT_EQ(shopper.Find("_userPoint")->Get<Label>()->Text(), WithCommas(before.Gems() - 100));
    // Four macarons bring 400 and the roll cake 500, both measured against the wallet copied at
    // the start.
    EXPECT_EQ(shopper.Player().wallet.minigame_point, before.minigame_point + 400 + 500);
    shopper.Press("ミッションへ");
    shopper.Until([&] { return shopper.Scene() != "FriendshipItemScene"; });
}

// --- cards ---

TEST(CardShop, SellsTheCardsOfHerStillsUntilNoneIsLeft) {
    Shopper shopper;
    shopper.Open("CardShopScene");
    shopper.PressRowOf("白薔薇のささやき");
    shopper.Picture("shop-card");
    shopper.Press("_no");

    const int64_t gold = shopper.Player().wallet.gold;
    // The refusal below depends on this card already waiting in her present box, so the test stops
    // if the starting player does not have it.
    ASSERT_TRUE(shopper.HasPresent("castle_card"));
    shopper.PressRowOf("夕映えのセレナーデ");
    shopper.Press("_yes");
    shopper.Picture("shop-card-refused");
    EXPECT_TRUE(shopper.Sees("すでにプレゼントに届いている"));
    EXPECT_EQ(shopper.Player().wallet.gold, gold);
    shopper.Press("閉じる");

    // With the box empty the same card can be bought, which shows that the waiting present was the
    // obstacle.
    shopper.Server().Change([](localgame::Visit& visit) { visit.player.presents.clear(); });
    for (const char* card : {"白薔薇のささやき", "夕映えのセレナーデ"}) {
        shopper.PressRowOf(card);
        shopper.Press("_yes");
        shopper.Press("_stay");
        EXPECT_FALSE(shopper.Sees(card));
    }
    // Each card's dialog was opened twice, first without a purchase and later with one, but a card
    // is reported as read at its first opening.
    EXPECT_EQ(shopper.Server().Count("cardshop/read"), 2) << "once for each";
    EXPECT_TRUE(Has(shopper.Player().cards, "sorei_3"));
    EXPECT_TRUE(shopper.Find("_attention"));
}

TEST(CardShop, TurnsPagesFiltersAndShowsAllAgainAfterAPurchase) {
    Shopper shopper;
    std::vector<std::string> cards;
    shopper.Server().Change([&](localgame::Visit& visit) {
        // The shop sells cards whose stills she has seen, so each card needs its still in the
        // player's list.
        for (int n = 1; n <= 23; ++n) {
            visit.player.stills.push_back({fmt::format("seen_{}", n)});
            // Doubled braces come out as single ones in the JSON. Numbers ending in 2 belong to
            // character 2, which gives the filter below 2, 12 and 22.
            cards.push_back(fmt::format(
                R"({{"card_cd": "c{0}", "still_cd": "seen_{0}", "chara_cd": "{1}", "shopinfo": {{"visible": 1,
                    "shop_item_cd": "s{0}", "item_name": "No.{0:02}", "gold_price": 10, "order_no": {0}}}}})",
                n, n % 10 == 2 ? 2 : 1));
        }
    });
    shopper.Server().SetData(Endpoint::Master, "card/mst", fmt::format("[{}]", fmt::join(cards, ",")));
    shopper.Open("CardShopScene");
    auto namesOnPage = [&] {
        // Goes through the rows of the current page alone, so the size found is that of a page and
        // not of the whole list.
        Rows rows = shopper.game.SceneRoot().GetBelow<PagedCollection>()->OnPage();
        std::vector<std::string> names;
        for (int i = 0; i < rows.Count(); ++i) names.push_back(rows.Get<Goods>(i)->name);
        return names;
    };
    EXPECT_THAT(namesOnPage(), testing::SizeIs(20));
    shopper.Press("right");
    // 23 cards at 20 to a page leave three for the second.
    EXPECT_THAT(namesOnPage(), ElementsAre("No.21", "No.22", "No.23"));
    shopper.Press("_button");
    shopper.Press("_no");
    EXPECT_TRUE(shopper.Sees("No.21")) << "the mark of a new card goes, and she stays on her page";

    shopper.Press("_filter");
    // The second cell of the filter stands for character 2, as the three names found below
    // confirm.
    shopper.Tap(*shopper.Find("_grid")->Get<List>()->CellAt(1));
    shopper.Press("_select");
    EXPECT_THAT(namesOnPage(), ElementsAre("No.02", "No.12", "No.22"));

    shopper.PressRowOf("No.12");
    shopper.Press("_yes");
    shopper.Press("_stay");
    EXPECT_TRUE(Has(shopper.Player().cards, "c12"));
    // The purchase lifts the filter and returns to the first page: 22 cards remain, 20 of them are
    // shown, and the one bought is gone.
    EXPECT_THAT(namesOnPage(),
                testing::AllOf(testing::SizeIs(20), Contains("No.01"), Not(Contains("No.12"))));
}

// --- sales ---

TEST(SetSale, DeliversToThePresentBoxKeepsItsLimitAndEnds) {
    Shopper shopper;
    shopper.Open("CombinedsaleScene");
    // Purchased gems are followed apart from free ones, because this set is paid from the
    // purchased ones.
    const int64_t paidGems = shopper.Player().wallet.point_purchased;
    shopper.Press("ふたつの花束セット");
    shopper.Picture("shop-set");
    shopper.Press("_yes");
    shopper.Press("_stay");
    EXPECT_TRUE(shopper.HasPresent("sale_nml_011_001_1"));
    EXPECT_EQ(shopper.Player().wallet.point_purchased, paidGems - 300);

    shopper.Press("ふたつの花束セット");
    shopper.Picture("shop-set-sold-out");
    // The sold-out set can still be opened, but its dialog has no button to pay.
    EXPECT_FALSE(shopper.Find("_yes"));

    shopper.Server().PassTime(std::chrono::days(7));
    shopper.Open("CombinedsaleScene");
    EXPECT_FALSE(shopper.Sees("ふたつの花束セット"));
    EXPECT_TRUE(shopper.Sees("お茶会のおやつセット"));
    // Opened for a single code, the scene says that nothing is on sale instead of showing the
    // other sets.
    shopper.Open("CombinedsaleScene", ScreenPlace{.code = "moonset"});
    EXPECT_TRUE(shopper.Sees("販売中のセットはありません"));
}

TEST(SetSale, IsAdvertisedOnceAndCountsARefusalAsBought) {
    Shopper shopper({.player = "newcomer"});
    shopper.Server().PassTime(std::chrono::days(1));  // nothing is offered on her first day
    shopper.Open("GemShopScene");
    // Empty until the routine has finished, so an unfinished advertisement is not mistaken for a
    // refused one.
    Option<bool> isBought;
    // Asks whether an advertisement is due and shows it if so; with none due, the result is false
    // without a dialog. The lambda has to stay a named local, since a coroutine reaches its
    // captures through the lambda object and that must outlive it.
    auto appeal = [&]() -> Routine<> {
        auto due = co_await AppealCombinedsaleUtil::ApiAppealCombinedSaleGet(AppealCombinedsaleUtil::GACHA);
        UserStatus status(Json::Parse(R"({"point": 1000})"), {}, 0);
        isBought = due && co_await AppealCombinedsaleUtil::Show(*due, status);
    };
    (void)shopper.game.AllRoutines().Start(shopper.game.LastingRoot(), appeal());
    shopper.Wait(1.5);
    shopper.Picture("shop-appeal");
    // The server refuses although the status handed to the dialog holds 1000 gems, so the refusal
    // is met after paying was tried and not before.
    shopper.Server().Disturb("shop/buyitem", {.status = "1412"});
    shopper.Press("夜ふかし読書セット");
    shopper.Press("_yes");
    EXPECT_TRUE(shopper.Sees("ジェムが足りません"));
    EXPECT_EQ(Json::Parse(shopper.Server().Requests().back().data).GetAsString("scene_key"), "gacha");
    // Two layers are open, the notice and the advertisement under it, and the routine ends when
    // both are closed.
    shopper.Press("_close");
    shopper.Press("_close");
    EXPECT_TRUE(isBought == true);

    (void)shopper.game.AllRoutines().Start(shopper.game.LastingRoot(), appeal());
    shopper.Wait(1);
    // The first showing was saved, so nothing is due the second time and nothing more is saved.
    EXPECT_TRUE(isBought == false);
    EXPECT_EQ(shopper.Server().Count("appealcombinedsale/save"), 1);
}

TEST(SetSale, IsAdvertisedAtHomeAndAtTheGachaWhichThenShowWhatIsLeft) {
    // The key is what the purchase request has to carry for an advertisement shown in that scene.
    for (auto [scene, key] : {std::pair{"MyPageScene", "first_login"}, {"GachaScene", "gacha"}}) {
        SCOPED_TRACE(scene);
        Shopper shopper;
        shopper.QuietenHome();
        shopper.Server().Change([](localgame::Visit& visit) {
            visit.player.seen.erase("appealcombinedsale/save");
            visit.player.items.clear();  // the gacha advertises only to a player without medals
            visit.player.wallet = {.point_free = 987};
        });
        shopper.Open(scene);
        shopper.Wait(1.5);
        shopper.Picture(std::string("shop-appeal-") + key);
        shopper.Press("夜ふかし読書セット");
        shopper.Press("_yes");
        EXPECT_EQ(shopper.LastAsked("shop/buyitem").GetAsString("scene_key"), key);
        shopper.Press("_stay");
        shopper.Settle();
        shopper.Wait(1.5);
        EXPECT_EQ(shopper.Scene(), scene);
        // The set costs 380 of her 987 gems. Seeing 607 shows that the scene behind the
        // advertisement has refreshed its balance.
        EXPECT_TRUE(shopper.Sees("607"));
        EXPECT_FALSE(shopper.Sees("夜ふかし読書セット"));
        EXPECT_TRUE(shopper.HasPresent("sale_nml_001_001_10"));
    }
}

TEST(Sales, DifferInTheirCountsAndInTheEndsOfTheirPeriods) {
    using enum SaleKind;
    Play play;
    const UserStatus status(Json::Parse(R"({"point": 10000})"), {}, 0);
    // With 10000 gems at 100 each, money is not the limit. A buy_limit of -1 gives at most 30, a
    // limit of 60 is cut to the 50 allowed at one time, and a limit of 5 with 4 bought leaves 1.
    // For sets the start counts and the end does not: start 100 is offered at 100, end 100 is not.
    // A set without an end is offered, a story without one is not.
    const struct {
        SaleKind kind;
        SaleItem::Terms terms;
        int64_t oneTime, limitTime;
        int64_t most;
        bool picks, isOffered;  // at 100
    } cases[] = {
        {Set, {.buy_limit = -1}, 50, 0, 30, true, true},
        {Set, {.end = 100, .buy_limit = 60}, 50, 0, 50, true, false},
        {Set, {.start = 100, .buy_count = 4, .buy_limit = 5}, 50, 0, 1, false, true},
        {Set, {.end = 101, .buy_limit = 5}, 1, 50, 1, false, true},
        {Story, {.end = 101, .buy_limit = 5}, 1, 0, 1, true, true},
        {Story, {.buy_limit = -1}, 50, 0, 30, true, false},
        {Story, {.start = 50, .end = 200, .buy_limit = 1}, 1, 50, 1, false, false},
    };
    for (auto& one : cases) {
        // The trace is the row's index, which works because the loop takes a reference into the
        // array and not a copy.
        SCOPED_TRACE(&one - cases);
        SaleItem item{one.kind,
                      "sale",
                      one.terms,
                      {.point_price = 100, .one_time_limit_count = one.oneTime, .limit_time = one.limitTime}};
        CountDialog::Content goods = OfferOf(item, status).goods;
        EXPECT_EQ(*goods.most, one.most);
        // The count can be chosen when there is more than one to buy or when the dialog asks for a
        // choice even of one, as with the first story.
        EXPECT_EQ(*goods.most > 1 || goods.picksOne, one.picks);
        EXPECT_EQ(item.IsOfferedAt(100), one.isOffered);
    }
}

TEST(StorySale, TellsOfSubstitutesAndOfTheBonusForAll) {
    Shopper shopper;
    shopper.Open("ScenariosaleScene", fourTales);
    shopper.Press("_helpButton");
    shopper.Picture("shop-story-help");
    shopper.Press("_close");
    shopper.PressCover(0);
    shopper.Picture("shop-story");
    shopper.Press("_yes");
    shopper.Picture("shop-story-substitute");
    // A part of the story she already has is replaced by stamps, and the finish has to name both
    // the part and its substitute.
    EXPECT_TRUE(shopper.Sees("「星灯りに願うこと」はお持ちのため、スタンプ15枚"));
    shopper.Press("_stay");
    shopper.Settle();
    EXPECT_TRUE(shopper.Sees("購入済み"));
    EXPECT_TRUE(Has(shopper.Player().stories, "special_1"));

    shopper.PressCover(1);
    shopper.Press("_yes");
    shopper.Press("_stay");
    shopper.Settle();
    // The third cover has to be drawn into view before it can be tapped.
    shopper.Drag(*shopper.Find("_view"), {-360, 0});
    shopper.Wait(1);
    shopper.Picture("shop-story-bought");
    shopper.PressCover(2);
    shopper.Press("_yes");
    shopper.Picture("shop-story-bonus");
    // This purchase completes the collection, so the dialog for the bonus follows, and from there
    // she is led to the present box.
    EXPECT_TRUE(shopper.Sees("コンプリート特典"));
    shopper.Press("閉じる");
    shopper.Press("プレゼントへ");
    EXPECT_TRUE(shopper.WasLedTo("PresentBoxScene"));
    EXPECT_TRUE(shopper.HasPresent("sale_nml_012_001_1"));
    EXPECT_EQ(shopper.Player().presents.back().accept_limit, 0) << "what she has bought waits for ever";
}

TEST(StorySale, ShowsTheStarsOfClothesThatComeAsItsBonus) {
    Shopper shopper;
    // A prepared reply brings the bonus with the first purchase, without buying the other stories.
    shopper.Server().SetData(
        "shop/buyitem", R"({"complete_bonus_list": [{"type": "avatar", "avatar_item_cd": "r_bed_canopy"}]})");
    shopper.Open("ScenariosaleScene", fourTales);
    shopper.PressCover(0);
    shopper.Press("_yes");
    // Searched for inside the thumbnail, as a frame may also appear elsewhere; its sprite carries
    // the number of stars, here 5.
    Node* frame = shopper.Find("_thumbnail")->Find("_frame");
    EXPECT_EQ(frame->Get<Image>()->ShownSprite()->name, "card_frame_5");
}

TEST(StorySale, ComesBackAfterItsDigestAndIsGoneWhenItHasEnded) {
    Shopper shopper;
    // Leaves a scene in the history, so that there is one to go back to.
    shopper.Open("GemShopScene");
    shopper.Open("ScenariosaleScene", fourTales);
    shopper.Tap("_digestButton");
    shopper.Until([&] { return shopper.Sees("試し読み"); });
    // Skipping runs the digest to its end, after which the sale must come back by itself, footer
    // included.
    shopper.game.SceneRoot().GetBelow<StoryPlayer>()->Driver().DebugToggleSkipMode();
    shopper.Until([&] { return shopper.Find("_digestButton") != nullptr; });
    shopper.Settle();
    EXPECT_TRUE(shopper.Sees("ショップ")) << "the footer";

    // The sale ends while its scene is open, so the purchase is what finds out.
    shopper.Server().PassTime(std::chrono::days(11));
    shopper.PressCover(0);
    shopper.Press("_yes");
    EXPECT_TRUE(shopper.Sees("販売は終了しました"));

    shopper.Open("GemShopScene");
    // Opened after its end, the sale goes back to the scene before it; with the history cleared,
    // as below, it goes to the home scene instead.
    OpenScene("ScenariosaleScene", fourTales);
    shopper.Wait(3);
    EXPECT_TRUE(shopper.WasLedTo("GemShopScene"));
    AppSceneManager::Instance().ClearSceneHistory();
    OpenScene("ScenariosaleScene", fourTales);
    shopper.Wait(3);
    EXPECT_TRUE(AppSceneManager::Instance().GetSceneHistory("MyPageScene"));
}

TEST(StorySale, ShowsItsPeriodWhereItsStyleSaysAndLowerBelowANotch) {
    // Declared outside the loop, so the folder outlives both shoppers that load from it.
    TemporaryFolder sales;
    std::filesystem::create_directory(sales.Path() / fourTales.code);
    // The unnamed stream closes at the end of this statement, so the file is complete before a
    // server offers the folder.
    std::ofstream(sales.Path() / fourTales.code / "style.json")
        << R"({"band_base": {"disp_flg": 1, "pos": {"x": 100, "y": 200}}})";
    // On the tall phone both coordinates shrink by the same factor, about 0.904: 100 becomes
    // 90.394 and 200 becomes 180.788.
    const std::pair<Vector2, Vector2> places[] = {{Play::phone, {100, 200}},
                                                  {Play::tallPhone, {90.39409f, 180.78818f}}};
    for (auto [shape, place] : places) {
        Shopper shopper({.shape = shape, .prepare = [&](localgame::Server& server) {
                             server.Offer(
                                 {.package = "NotPackageTextureShopScenariosale", .content = sales.Path()});
                         }});
        shopper.Open("ScenariosaleScene", fourTales);
        shopper.TakeErrors();  // it has no pictures
        Vector2 at = shopper.Find("_band")->AnchoredPosition();
        EXPECT_NEAR(at.x, place.x, 0.001);
        EXPECT_NEAR(at.y, place.y, 0.001);
        EXPECT_FALSE(shopper.Find("_ribbonImage")) << "it has no slogan";
    }
}

TEST(StorySale, KeepsItsOwnColoursOnlyWithoutAStyle) {
    using sales::ScenariosaleStyle;
    // Without a style object the background of the text keeps its own opaque colour; a style that
    // names no such colour makes it transparent, as checked below.
    EXPECT_EQ(ScenariosaleStyle::Of(Json::Parse("[]")).appealTextBgColor.a, 1);
    auto style = ScenariosaleStyle::Of(Json::Parse(
        R"({"band_base": {"disp_flg": 1, "font_color": {"r": 300}, "pos": {"x": 10, "y": -2.5}}})"));
    EXPECT_EQ(style.appealTextBgColor.a, 0);
    EXPECT_TRUE(style.isDispPeriod && style.periodBandColor.IsEmpty());
    // Colour parts wrap like a byte: 300 - 256 = 44.
    EXPECT_FLOAT_EQ(style.periodFontColor->r, 44 / 255.0f);
    EXPECT_EQ(*style.periodPos, (Vector2{10, -2.5f}));
}

}  // namespace
