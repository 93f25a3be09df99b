/*
 * Checks by two tables what the screens say of a player's things. The first leads from the home
 * screen to the place where something gained must be in reach; the second names the text in which
 * a balance must appear on each listed screen. Each table has a test that first sets up the
 * server's player and then plays all rows in one journey. What a row buys or spends therefore
 * stays so for the rows after it.
 */
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include "localgame/Events.h"
#include "localgame/Visit.h"
#include "rewards/RewardLine.h"
#include "tests/journeys/Wanderer.h"

// What the game says of the things and the balances that she gains: each is where a page has promised it, and
// each has one value on all screens.
namespace {

using localgame::Visit;

// The views point to the literals in the table below; strings made at run time would have to
// outlive the table.
struct Gain {
    std::string kind;
    std::vector<std::string_view>
        ways;                // from the home screen until it is hers, and on to where a page says it is
    std::string_view thing;  // what is in reach there
};

// clang-format off
const Gain gains[]{
    {"a bought item", {"ショップ", "アイテム", "物語チケット/_button", "_yes", "_stay", "_menuButton", "持ち物"},
     "物語チケット/_button"},
    {"a fever for the vote", {"イベント", "投票イベント「宵月総選挙」", "集める", "_shopButtonImage", "ときめきの灯火/_button",
                              "_yes", "_stay", "_menuButton", "持ち物"},
     "ときめきの灯火/_button"},
    {"a bought card", {"ショップ", "カード", "白薔薇のささやき/_button", "_yes", "_stay", "_menuButton", "持ち物", "カード"},
     "白薔薇のささやき/_button"},
    {"a bought story", {"ショップ", "セット販売", "四人がそろう特別な物語", "_cells", "_yes", "_stay",
                        "コレクション", "物語", "イベント・その他"},
     "四人がかりのケーキ/_readButton"},
    {"an exchanged story", {"_menuButton", "スタンプ交換", "物語", "最後のひと枠/_button", "_yes", "物語を読みに行く"},
     "最後のひと枠/_readButton"},
    {"an exchanged frame", {"_menuButton", "スタンプ交換", "アイテム", "薔薇園のフレーム/_button", "_yes", "_last",
                            "薔薇園のフレーム ×1/_receive", "_yes", "閉じる", "_menuButton", "持ち物", "フレーム"},
     "薔薇園のフレーム/_button"},
    {"exchanged ballots", {"イベント", "投票イベント「宵月総選挙」", "集める", "スタンプ交換", "投票券 × 10/_button", "_yes", "_last"},
     "投票券 ×10/_receive"},
    {"the prologue", {"コレクション", "物語", "_chara", "すべて", "_select"}, "つぼみの歌/_readButton"},
    {"a story won by votes", {"イベント", "投票イベント「宵月総選挙」", "投票する", "ソレイ", "部門を選ぶ",
                              "ElectEventVoteCategorySelectCell", "_choose", "_yes",
                              "コレクション", "物語", "イベント・その他"},
     "ソレイの演説/_readButton"},
    {"his gift, a card that she has", {"_menuButton", "パートナーを選ぶ", "ヨリン", "_changeCharaButton", "決める", "はい", "ホームへ",
                                       "_menuButton", "プレゼント"},
     "薔薇のスタンプ ×2/_receive"},
};
// clang-format on

TEST(Promises, WhatSheGainsIsWhereTheGameSaysItIs) {
    Wanderer she(JourneySetup{.prepare = [](localgame::Server& server) {
        server.Change([](Visit& visit) {
            visit.player.items["nml_009_001"] = 500;
            // ソレイ has the code 1 and starts with 19 votes, so the row that votes for him adds to
            // these instead of starting from nothing.
            localgame::Event::Running(visit, localgame::Event::Family::Items).at(1).hers.votes["1"] = 19;
        });
    }});
    // Every row starts from the home screen, but the server's player isn't reset: the rows draw on
    // the same purse and items, and their order counts.
    for (const Gain& gain : gains) {
        SCOPED_TRACE(gain.kind);
        she.Open("MyPageScene");
        // GetTo is tried only when the whole way was found. As this is an EXPECT, a row that fails
        // doesn't keep the next ones from being played.
        EXPECT_TRUE(she.Go(gain.ways) && she.GetTo(gain.thing));
    }
    // Reads the page on which the last row ended, her presents with the stamps in place of the
    // card, so that row has to stay last.
    EXPECT_TRUE(she.Sees("重複した★2カードと交換されました。")) << "the stamps say what they stand for";

    she.Open("MyPageScene");
    EXPECT_TRUE(she.Go({"ガチャ", "1回引く", "_yes", "タップして結果を見る", "プレゼントへ"}) &&
                she.GetTo("_receive"));
    // The test doesn't fix what the draw gives, so the expected name is worked out from the last
    // present on the server, by way of RewardLine.
    std::string drawn = she.Server().GetPlayer().presents.back().present_item_cd;
    EXPECT_TRUE(she.Sees(rosarium::RewardLine(rosarium::Reward::OfPresent(drawn)).name)) << drawn;
}

// Without taps, the balance has to show as soon as the scene is open.
struct Screen {
    std::string scene;
    std::vector<std::string_view> taps;  // to where it is shown
};

struct Balance {
    std::string name;
    std::string_view shown;
    std::vector<Screen> screens;
};

// The texts belong to the numbers that the test below sets, as the screens write them: 27431 gold
// is looked for as 27,431. Change both together. The 23 story tickets are the sum of the 4 free
// ones and the 19 others. The taps open pages and dialogs but confirm nothing, so that no purchase
// changes a balance for the screens that follow.
const Balance balances[]{
    {"gold",
     "27,431",
     {{"MyPageScene"},
      {"MyProfileScene", {"ステータス"}},
      {"FriendshipItemScene"},
      {"EventScenarioEventLoveItemScene"},
      {"ItemShopScene", {"月光蝶/_button"}}}},
    {"gems",
     "2,468",
     {{"MyPageScene"},
      {"MyProfileScene", {"ステータス"}},
      {"FriendshipItemScene"},
      {"GemShopScene"},
      {"EventScenarioEventLoveItemScene"},
      {"ItemShopScene", {"物語チケット/_button"}}}},
    {"all story tickets", "23", {{"MyPageScene"}}},
    {"free ones of them", "無料チケット:4", {{"StoryScene", {"_prompt"}}}},
    {"others of them", "19", {{"StoryScene", {"_prompt"}}, {"ItemBoxScene", {"物語チケット/_button"}}}},
    {"stamina",
     "73/100",
     {{"MyPageScene"},
      {"MinigameTopScene"},
      {"EventScenarioEventMypageScene"},
      {"EventScenarioEventMinigameTopScene"}}},
    {"ときめき",
     "8,437",
     {{"EventScenarioEventMypageScene"},
      {"EventScenarioEventStoryScene"},
      {"EventScenarioEventMinigameTopScene"},
      {"EventScenarioEventCharaRankingScene"},
      {"ItemShopScene", {"星の金平糖/_button"}},
      {"ItemBoxScene", {"星の金平糖/_button"}}}},
    {"butterflies",
     "37",
     {{"EventCollectEventMypageScene"},
      {"EventCollectEventChangePartnerScene"},
      {"EventCollectEventTouchGameScene"},
      {"ItemBoxScene", {"月光蝶/_button"}},
      {"ItemShopScene", {"月光蝶/_button"}}}},
    {"ballots", "29", {{"ElectEventMypageScene"}, {"ItemBoxScene", {"投票券/_button"}}}}};

TEST(Promises, ABalanceHasOneValueOnAllScreens) {
    Wanderer her(JourneySetup{.prepare = [](localgame::Server& server) {
        server.Change([](Visit& visit) {
            localgame::Player& player = visit.player;
            player.wallet.gold = 27431;
            // Gems are shown as one sum of free and purchased ones. With 500 purchased, 1968 free
            // ones make up the 2,468 in the table; the purchased ones stay as the player has them.
            player.wallet.point_free = 2468 - player.wallet.point_purchased;
            // Only the 73 of the 73/100 is set here; the 100 comes with the player.
            player.stamina.value = 73;
            player.tickets.value = 4;
            player.items["nml_001_001"] = 19;
            player.items.erase("nml_013_001");
            player.items["nml_016_001"] = 37;
            player.items["nml_016_003"] = 29;
            localgame::Event::Running(visit, localgame::Event::Family::Scenario).at(0).hers.points = 8437;
        });
    }});
    // Each screen is opened afresh by its name, so a dialog left open by the one before doesn't
    // matter.
    for (const Balance& balance : balances) {
        for (const auto& [scene, taps] : balance.screens) {
            her.Open(scene);
            her.Go(taps);
            her.Wait(1);
            // When the text is missing, the message lists all that could be read on the screen, so
            // a wrong number shows at once.
            EXPECT_TRUE(her.Sees(balance.shown)) << balance.name << " in " << scene << ": "
                                                 << fmt::format("{}", fmt::join(her.VisibleTexts(), " | "));
        }
    }
}

}  // namespace
