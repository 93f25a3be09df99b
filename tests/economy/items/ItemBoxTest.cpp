/*
 * Follows items, cards and frames through the item box: using them, being led to the scene where
 * they are spent, filtering, sorting and setting them up at home. The first tests drive the real
 * scenes through Owner and compare the screen with the local server's player. The ItemRules tests
 * need no scene; they build items from a master row, a count and a fixed user status, and check
 * why an item is barred, what is listed and how many may be used at once.
 */
#include <gtest/gtest.h>

#include "core/store/UserConfig.h"
#include "economy/items/status/ItemFevers.h"
#include "events/state/EventManager.h"
#include "foundations/LanguageManager.h"
#include "purchase/GoodsRow.h"
#include "records/CardMst.h"
#include "tests/journeys/Customer.h"
#include "tests/journeys/Spending.h"
#include "ui/SceneArguments.h"
#include "ui/shell/FramePicture.h"
#include "ui/views/CharaFilter.h"
#include "ui/views/PagedCollection.h"

using namespace rosarium;

namespace {

using localgame::Endpoint;
using localgame::Visit;
using ShownNames = std::vector<std::string>;

// A customer with shortcuts for the box. Tab 0 holds items, tab 1 cards and tab 2 frames.
struct Owner : Customer {
    using Customer::Customer;

    void OpenBox(int64_t tab = 0) { Open("ItemBoxScene", rosarium::ScreenPlace{.tab = tab}); }
    // Agrees without touching the count, which means one piece. For things spent elsewhere the
    // same button leads to their scene.
    void Use(std::string_view name) {
        PressRowOf(name);
        Press("_yes");
    }
    // Gives the names in the order of the collection's rows, so that filters and sorting can be
    // compared as whole lists.
    ShownNames Names() {
        const Rows& rows = game.SceneRoot().GetBelow<PagedCollection>()->Shown();
        ShownNames names;
        for (int i = 0; i < rows.Count(); ++i) names.push_back(rows.Get<Goods>(i)->name);
        return names;
    }
    // The name must be listed, since its row is used at once. To ask whether a row exists, use
    // RowOf alone.
    bool CanPress(std::string_view name) {
        return RowOf(name)->Find("_button")->Get<Button>()->IsInteractable();
    }
    // The first of the scene, or of header and footer.
    bool ShowsFrame(Node& root) { return root.GetBelow<FramePicture>()->GetSprite() != nullptr; }
};

const Spending itemBoxSpendings[] = {
    {.name = "Item",
     .setup = {.prepare =
                   [](localgame::Server& server) {
                       server.Change([](Visit& visit) { visit.player.items["nml_003_001"] = 77; });
                   }},
     .scene = "ItemBoxScene",
     .way = Customer::PressingRowOf("ごほうびマカロン"),
     .button = "_yes",
     .action = "item/use",
     .balance = "nml_003_001"}};
INSTANTIATE_TEST_SUITE_P(ItemBox, Spends, testing::ValuesIn(itemBoxSpendings), Spending::NameOf);

TEST(ItemBox, ItemsRaiseWhatTheySay) {
    Owner her;
    her.Server().Change([](Visit& visit) { visit.player.love = {92, 20}; });
    localgame::Player before = her.Player();
    her.OpenBox();
    her.Picture("items");

    her.PressRowOf("ごほうびマカロン");
    her.ChooseCount("3個");
    her.Picture("items-use");
    her.Press("_yes");
    EXPECT_TRUE(her.Sees("「ごほうびマカロン」を\n3個使いました"));
    her.Picture("items-used");
    her.Press("_stay");
    // Each of the three gave 100 points, and one of her four is left.
    EXPECT_EQ(her.Player().wallet.minigame_point, before.wallet.minigame_point + 300);
    EXPECT_EQ(her.Player().items["nml_003_001"], 1);

    // One of each. Together they add 30 stamina and 10 to both love values, so love.a goes from 92
    // to 102 and is not cut at 100.
    for (auto name : {"朝露のしずく", "月薔薇の一輪", "紅薔薇の一輪", "ふたつ心のブローチ", "星の金平糖"}) {
        her.Use(name);
        EXPECT_TRUE(her.Sees("1個使いました")) << name;
        her.Press("_stay");
    }
    EXPECT_EQ(her.Player().stamina.value, before.stamina.value + 30);
    EXPECT_EQ(her.Player().love.a, 102) << "as she was told";
    EXPECT_EQ(her.Player().love.b, 30);
    // The last item used belongs to an event. She has entered just one, so its code is sent
    // without a question.
    EXPECT_EQ(her.LastAsked("item/use").GetAsString("event_cd"), "star_soiree");
    EXPECT_FALSE(her.RowOf("ふたつ心のブローチ")) << "used up";
    // She still has some, but the stamina is full now, so the row is closed with the reason beside
    // it.
    EXPECT_FALSE(her.CanPress("朝露のしずく"));
    EXPECT_TRUE(her.Sees("スタミナは満タンです"));
}

TEST(ItemBox, FeverItemsBeginAFeverAndThenWait) {
    // Between the fevers that run for everybody.
    Owner her({.prepare = [](localgame::Server& server) { server.PassTime(std::chrono::hours(3)); }});
    her.Server().Change([](Visit& visit) {
        for (auto item : {"sefv_001_001", "cfvm_001_001", "cfvs_001_001"})
            visit.Grant(localgame::Reward::Item(item));
    });
    her.OpenBox();
    int fevers = 0;
    for (auto name : {"ときめきの懐中時計", "ときめきの砂時計", "ときめきの灯火"}) {
        SCOPED_TRACE(name);
        // Checked before each use: a fever begun by one of the three must not bar the next kind.
        ASSERT_TRUE(her.CanPress(name));
        her.Use(name);
        her.Picture("items-fever-" + std::to_string(++fevers));
        her.Press("閉じる");
    }
    // Its own fever is running now, so a second clock has to wait.
    EXPECT_FALSE(her.CanPress("ときめきの懐中時計"));
    EXPECT_TRUE(her.CanPress("ときめきの砂時計")) << "the vote event has no fever yet";
    // Three confirmed uses make three requests, none of them sent twice.
    EXPECT_EQ(her.Server().Count("item/use"), 3);
}

TEST(ItemBox, WhatIsSpentElsewhereLeadsThere) {
    Owner her;
    her.Server().Change([](Visit& visit) { visit.Grant(localgame::Reward::Item("nml_016_001")); });
    // The ticket for the exchange comes last on purpose of the check after the loop, which reads
    // the title of the scene left open.
    for (auto [name, scene] : {std::pair{"物語チケット", "StoryScene"},
                               {"メダル", "GachaScene"},
                               {"薔薇のスタンプ", "BarterstampScene"},
                               {"月光蝶", "EventCollectEventMypageScene"},
                               {"投票券", "ElectEventMypageScene"},
                               {"引換券", "TicketExchangeScene"}}) {
        her.OpenBox();
        her.Use(name);
        her.Settle();
        EXPECT_EQ(her.Scene(), scene);
    }
    EXPECT_TRUE(her.Sees("宝物庫の引換所"));
    // Agreeing here changes the scene and must not use up the item.
    EXPECT_EQ(her.Server().Count("item/use"), 0);
}

TEST(ItemBox, AnItemThatHasRunOutSaysSoAndLeavesTheFilter) {
    Owner her;
    her.OpenBox();
    her.Choose("_filter", "レッスン");
    EXPECT_EQ(her.Names(), (ShownNames{"ごほうびマカロン", "朝露のエリクサー", "朝露のしずく"}));
    // Both changes are made while the old list is still on screen, so the row can be pressed
    // although the server will refuse it.
    her.Server().Disturb("item/use", {.status = "1206"});
    her.Server().Change([](Visit& visit) { visit.player.items = {{"nml_009_001", 1}}; });
    her.Use("ごほうびマカロン");
    EXPECT_TRUE(her.Sees("使用期限を過ぎています"));
    her.Press("閉じる");
    // One stamp is still owned and would show in the full list. That the list is empty proves the
    // chosen filter is still on.
    EXPECT_TRUE(her.Sees("アイテムはありません"));
}

TEST(ItemBox, AsksForTheEventWhenSheHasEnteredTwo) {
    Owner her;
    // Both events are entered, but \"second\" has 70 points already. Of the three banners two lead
    // to \"second\", one of them long over, and still the question must offer two choices, not
    // three.
    her.Server().SetData(Endpoint::User, "user/eventstatus", R"({"scenario": [
        {"event_cd": "star_soiree", "entry_at": 1}, {"event_cd": "second", "entry_at": 1, "event_parameter": 70}]})");
    her.Server().SetData(Endpoint::User, "banner/list", R"({"banner_list": {"event_top": [
        {"banner_cd": "rose_tea", "scene": {"name": "scenarioevent_mypage", "params": {"code": "second"}}},
        {"banner_cd": "over", "end": 5, "scene": {"name": "scenarioevent_mypage", "params": {"code": "second"}}},
        {"banner_cd": "star_soiree", "scene": {"name": "scenarioevent_mypage", "params": {"code": "star_soiree"}}}]}})");
    auto chooseSecond = [&](const char* picture) {
        // The list is found from the button beside it, so the same steps serve the item box and
        // the shop.
        List& choices = *her.Find("_next")->Parent()->GetBelow<List>();
        ASSERT_EQ(choices.Count(), 2);
        her.Tap(*choices.CellAt(1));
        her.Wait(1);
        her.Picture(picture);
        her.Press("_next");
    };
    her.OpenBox();
    her.PressRowOf("星の金平糖");
    // Without a choice the question must stay open; the next step looks for its button and list
    // again.
    her.Press("_next");  // nothing is chosen yet
    chooseSecond("items-event");
    // The 70 points of \"second\" plus 100 from the item, which shows that the chosen event is the
    // one counted.
    EXPECT_TRUE(her.Find("170"));
    her.Press("_no");

    her.Open("ItemShopScene");
    her.PressRowOf("星の金平糖");
    chooseSecond("items-event-shop");
    // The purchase is refused, yet the request has been sent and can be read for its event.
    her.Server().Disturb("shop/buyitem", {.status = "1412"});
    her.Press("_yes");
    EXPECT_EQ(her.LastAsked("shop/buyitem").GetAsString("event_cd"), "second");
}

TEST(ItemBox, SortsCardsWithoutTurningTiesRound) {
    Owner her({.shape = Play::tablet});
    // Five rows give three cards: eito_5 has no count, and \"gone\" has no master row.
    her.Server().SetData(Endpoint::User, "card/list", R"({"cards": [
        {"card_cd": "sorei_1", "count": 1, "opened_at": 1}, {"card_cd": "yorin_1", "count": 2, "opened_at": 3},
        {"card_cd": "eito_3", "count": 1, "opened_at": 2}, {"card_cd": "eito_5"}, {"card_cd": "gone", "count": 1}]})");
    her.OpenBox(1);
    EXPECT_EQ(her.Names(), (ShownNames{"陽だまりの楽士", "手のひらの一等星", "薔薇庭園の伯爵"}));
    her.Choose("_sort", "レアリティが高い順");
    // This is not the former list with eito_3 moved up; the other two change places as well.
    EXPECT_EQ(her.Names(), (ShownNames{"手のひらの一等星", "薔薇庭園の伯爵", "陽だまりの楽士"}));
    her.Picture("items-cards");
    her.game.SceneRoot().GetBelow<CharaFilter>()->Choose("2");
    EXPECT_EQ(her.Names(), ShownNames{"陽だまりの楽士"});
}

TEST(ItemBox, CardAndFrameStandAtHomeAfterARestart) {
    // Outlives both customers. The inner block ends the first one before the second starts from
    // the same folder, as a restart would.
    TemporaryFolder device;
    {
        Owner her({.folder = device.Path()});
        UserConfig::LastMypageCardIndex.Set(0);
        her.OpenBox(1);
        her.PressRowOf("星灯りに願うこと");
        her.Picture("items-card");
        her.Press("ホームに飾る");
        her.Press("_decide");
        EXPECT_EQ(her.Server().Count("card/save"), 0) << "it is in the centre already";
        // A drag of 75 stays on the centre, one of 200 to the right brings up the place on the
        // left.
        her.Drag({300, 600}, {375, 600});
        EXPECT_TRUE(her.Sees("ホームの中央に飾る")) << "a tenth of the width is no swipe";
        her.Drag({300, 600}, {500, 600});
        EXPECT_TRUE(her.Sees("ホームの左に飾る"));
        // Closed without deciding, so the swipe leaves the saved cards as they were.
        her.Press("_close");

        her.PressRowOf("手のひらの一等星");
        her.Press("ホームに飾る");
        her.Picture("items-card-setting");
        her.Press("_decide");
        her.Picture("items-card-set");
        her.Press("_ok");

        her.Press("フレーム");
        EXPECT_EQ(her.Names(), (ShownNames{"いつものフレーム", "月夜のフレーム"}));
        // The frame in use cannot be chosen again. After the change the two rows swap these roles.
        EXPECT_FALSE(her.CanPress("いつものフレーム"));
        her.PressRowOf("月夜のフレーム");
        her.Picture("items-frame");
        her.Press("_yes");
        her.Picture("items-frame-set");
        her.Press("_ok");
        EXPECT_TRUE(her.ShowsFrame(her.game.LastingRoot()));
        EXPECT_TRUE(her.CanPress("いつものフレーム"));
        EXPECT_FALSE(her.CanPress("月夜のフレーム"));
        her.Picture("items-frames");
    }
    Owner her({.folder = device.Path()});
    her.QuietenHome();
    her.Open("MyPageScene");
    // Read by the second customer, so card and frame have survived the restart.
    EXPECT_EQ(her.Player().card_list.center, "eito_3");
    EXPECT_EQ(her.Player().mypageframe_cd, "moonlight");
    for (auto* button : her.game.SceneRoot().GetAllBelow<FramePicture>()) EXPECT_TRUE(button->GetSprite());
    EXPECT_TRUE(her.ShowsFrame(her.game.SceneRoot()));
    her.Wait(1.5);
    const std::string line = her.Find("_messageText")->Get<Label>()->Text();
    // A message may hold tags, placeholders or line breaks that look different on screen, so the
    // label is compared with the text before the first of them. Without any, find_first_of gives
    // npos and the whole message counts.
    EXPECT_TRUE(std::ranges::any_of(Masters::Row<CardMst>("eito_3").messages,
                                    [&](const auto& message) {
                                        return line.starts_with(message.message_text.substr(
                                            0, message.message_text.find_first_of("<{\n")));
                                    }))
        << "the new card speaks, not " << line;
    her.Picture("items-home");
}

// Story in progress, love a at 85 of 100, love b and stamina full. The tests below get their
// hindrances and limits from these numbers.
struct ItemRules : testing::Test {
    // Too large for 32 bits, so a time cut short on its way would show.
    static constexpr int64_t now = 5'000'000'000;

    ItemRules() {
        status.Timestamp = now;
        status.story_status = UserStatus::StoryStatusInProgress;
        status.love_p_a = 85;
        status.love_p_b = status.love_p_max = 100;
        status.stamina_point = 100;
    }
    // Judges the item by the status of this moment; after changing the status, build a new one.
    items::UserItem Item(ItemMst master, int64_t count = 50) const { return {master, count, status}; }

    Play play;
    UserStatus status;
};

TEST_F(ItemRules, SayWhyAnItemCannotBeUsed) {
    // The end of use is exclusive here: now + 1 still allows it, now does not. nml_005 is free
    // because love a has room, while nml_007 is barred although its row says nothing of love,
    // since love b is full.
    const std::pair<ItemMst, const char*> cases[] = {
        {{.category_cd = "nml_003", .use_end = now + 1}, nullptr},
        {{.category_cd = "nml_003", .use_end = now}, "ATTENTION_USAGE_START_DATE"},
        {{.category_cd = "nml_002"}, "ATTENTION_STAMINA_POINT_MAX"},
        {{.category_cd = "nml_005"}, nullptr},
        {{.category_cd = "nml_007"}, "ATTENTION_MAX_LOVE_RATING"},
        {{.category_cd = "nml_008"}, "ATTENTION_EVENT_CLOSED"},
        {{.parent_category_cd = "cfvs_000"}, "ATTENTION_COLLECT_EVENT_CLOSED"}};
    for (const auto& [master, hindrance] : cases) {
        items::UserItem item = Item(master);
        ASSERT_EQ(item.IsDisabled, hindrance != nullptr) << master.category_cd;
        if (hindrance) EXPECT_EQ(item.Attentions, std::vector{Localize(hindrance)});
    }
    // Love b is still full, but the story's reason takes its place and stands alone.
    status.story_status = 1;
    EXPECT_EQ(Item({.category_cd = "nml_007"}).Attentions,
              std::vector{Localize("ATTENTION_STORY_NOT_IN_PROGRESS")});
}

TEST_F(ItemRules, ListOnlyWhatIsInItsTime) {
    // \"last\" ends exactly now and is listed, though it can no longer be used. One second past
    // the end or before the start is out, as are the cex_001 category and a code without a master
    // row. \"plain\" comes first although both lists name it later.
    Masters::Set<ItemMst>(Json::Parse(R"([{"item_cd": "last", "use_end": 5000000000}, {"item_cd": "plain"},
        {"item_cd": "over", "use_end": 4999999999}, {"item_cd": "early", "use_start": 5000000001},
        {"item_cd": "closet", "category_cd": "cex_001"}])"));
    ShownNames listed;
    for (auto& item :
         items::UserItem::ListOf({{"last"}, {"over"}, {"early"}, {"closet"}, {"gone"}, {"plain"}}, status))
        listed.push_back(item.item_cd);
    EXPECT_EQ(listed, (ShownNames{"plain", "last"}));
}

TEST_F(ItemRules, LimitTheCount) {
    // A use limit of 0 still allows one, and a limit of 10 gives way to the 3 she owns. For
    // nml_005 the room in love a counts: 100 - 85 = 15, and 15 / 4 rounds down to 3. An effect of
    // 0 must not divide, so the limit of 10 stands.
    EXPECT_EQ(Item({.category_cd = "nml_003", .item_effect = 5, .use_limit = 0}).MostAtOnce(status), 1);
    EXPECT_EQ(Item({.category_cd = "nml_003", .item_effect = 5, .use_limit = 10}, 3).MostAtOnce(status), 3);
    EXPECT_EQ(Item({.category_cd = "nml_005", .item_effect = 4, .use_limit = 10}).MostAtOnce(status), 3);
    EXPECT_EQ(Item({.category_cd = "nml_005", .item_effect = 0, .use_limit = 10}).MostAtOnce(status), 10);
}

TEST_F(ItemRules, WarnOfAFeverThatWouldOverlap) {
    // Used now, the clock runs until now + 3600. A fever starting at 3599 would overlap and brings
    // a warning; one starting at 3600 just follows. A fever that ends exactly now still blocks the
    // item, one that ended a second ago does not.
    const struct {
        int64_t start, end;
        bool warns, blocks;
    } cases[] = {
        {3599, 9000, true, false}, {3600, 9000, false, false}, {-9, 0, false, true}, {-9, -1, false, false}};
    status.scenarioStatus = {{.event_cd = "ball", .entry_at = 1}};
    for (auto [start, end, warns, blocks] : cases) {
        // Doubled braces are fmt's way to write a single one; the two plain pairs take the start
        // and the end.
        Masters::Set<ScenarioEvent>(Json::Parse(fmt::format(
            R"({{"event_list": [{{"event_cd": "ball", "fever_list": [{{"fever_type": "all", "fever_started_at": {}, "fever_ended_at": {}}}]}}]}})",
            now + start, now + end)));
        items::UserItem clock = Item({.parent_category_cd = "sefv_000", .item_effect = 3600});
        EXPECT_EQ(!items::GetAttentionFeverOverlapText(clock, "ball", now).empty(), warns)
            << start << " " << end;
        EXPECT_EQ(clock.IsDisabled, blocks) << start << " " << end;
    }
}

}  // namespace
