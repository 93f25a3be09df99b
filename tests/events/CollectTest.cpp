/*
 * Plays the collect event through its pages: choosing a partner, touching him for butterflies,
 * clearing stages, rubbing in the scratch game and reading the ranking. TeaGuest adds to Customer
 * the moves that the tests share, and a test that needs other records changes them on the server
 * before it opens the scene that uses them. What she sees is checked by node names and texts; what
 * she pays is checked by the butterflies the server holds and by the count of collect/item/use
 * requests.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <thread>

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "engine/base/Files.h"
#include "engine/view/RubMask.h"
#include "events/collect/CollectRoutes.h"
#include "events/collect/TouchMarkers.h"
#include "story/view/CharacterImage2D.h"
#include "tests/KeepPicture.h"
#include "tests/events/MasterRewriter.h"
#include "tests/journeys/Customer.h"
#include "tests/journeys/RouteReader.h"
#include "tests/journeys/Spending.h"
#include "ui/services/TapEffectManager.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace {

using namespace rosarium;

struct TeaGuest : Customer {
    using Customer::Customer;

    // Uses Change only to look: the callback copies the balance into the local, so it has to have
    // run by the time Change returns.
    int64_t Butterflies() {
        int64_t held = 0;
        Server().Change([&](localgame::Visit& visit) { held = visit.Holds("nml_016_001"); });
        return held;
    }
    // Spends the surplus instead of setting a balance, so count must not exceed what she holds, or
    // a negative amount goes to Spend. With 20 held and a count of 3 it spends 17.
    void KeepButterflies(int64_t count) {
        int64_t spare = Butterflies() - count;
        Server().Change([&](localgame::Visit& visit) { visit.Spend({"nml_016_001", spare}); });
    }
    // Does nothing while no marker is in the scene, so a loop can call it on each frame without
    // asking first.
    void TouchHim() {
        if (auto* marker = game.SceneRoot().GetBelow<collect::TouchMarker>()) Tap(marker->GetNode());
    }
    // Closes the pages of rewards on the way.
    bool GoOnTo(std::string_view nameOrText) {
        // The target may be a visible text or the name of a node, hence both lookups.
        auto isThere = [&] { return Sees(nameOrText) || Find(nameOrText); };
        // Runs at most 80 rounds, each of which presses _next or waits half a second. With no
        // _next in sight, a target that does not come ends the loop after 40 seconds.
        for (int i = 0; i < 80 && !isThere(); ++i) Find("_next") ? Press("_next") : Wait(0.5);
        Wait(0.5);
        // Asks again after the pause, so a target that has vanished meanwhile counts as not
        // reached.
        return isThere();
    }
    void TouchInBulk() {
        // A failed ASSERT leaves only this helper; the calling test records the failure and goes
        // on with its next line.
        ASSERT_TRUE(GoOnTo("終える"));
        Press("_bulkTouchButton");
        Press("_yes");
        Press("_bulkTouchInteraction");
    }
    // Replaces text in the event's raw master, so it has to come before the scene that reads the
    // master is opened.
    void Rewrite(const std::string& from, const std::string& to) {
        MasterRewriter().Rewrite(Server(), "collect/mst", from, to);
    }
};

bool IsToldOfButterflies(Play& play) {
    return std::ranges::any_of(play.VisibleTexts(),
                               [](auto& text) { return text.find("月光蝶") != text.npos; });
}

TEST(CollectEvent, ALessonBringsButterfliesAndSheIsTold) {
    TeaGuest guest;
    int64_t before = guest.Butterflies();
    guest.Open("MinigameTopScene");
    guest.Press("_lessonButton");
    ASSERT_TRUE(guest.ReachScene("MinigameResultScene"));
    EXPECT_TRUE(guest.Until([&] { return IsToldOfButterflies(guest); }));
    EXPECT_EQ(guest.Butterflies(), before + 2);
}

TEST(CollectEvent, ReadingBringsButterfliesAndSheIsTold) {
    RouteReader reader([](localgame::Visit& visit) { RouteReader::PlaceAt(visit, "sorei_1_1"); });
    reader.PressChapter("sorei_1");
    reader.ReadOn("読む", 0);
    EXPECT_TRUE(reader.Until([&] { return IsToldOfButterflies(reader); }, 120));
}

TEST(CollectEvent, ANewcomerHasToChooseAPartnerFirstAndIsGuidedToHerFirstTouch) {
    TeaGuest guest({.player = "newcomer"});
    // She asks for the event's own page but lands on the choice of partners, and the missing back
    // button holds her there until she has chosen.
    OpenScene(collect::MypageRoute);
    ASSERT_TRUE(guest.ReachScene(collect::ChangePartnerScene) && guest.Settle());
    EXPECT_FALSE(guest.Find("_backButton"));
    EXPECT_TRUE(guest.GoOnTo("お茶会の遊びかた"));
    // Pages through the guide and closes it, then looks at one partner and steps back. The list
    // she returns to must still offer no way out.
    for (auto button : {"_nextButton", "_closeButton", "ソレイ", "_backButton"}) guest.Press(button);
    EXPECT_FALSE(guest.Find("_backButton"));

    for (auto button : {"ソレイ", "彼に決める", "_close"}) guest.Press(button);
    ASSERT_TRUE(guest.Until([&] { return guest.Find("_itemDescription"); }));
    guest.Wait(1);
    for (auto button : {"_close", "_goToTouchGameButton"}) guest.Press(button);
    EXPECT_TRUE(guest.Until([&] { return guest.Find("_closeButton"); }));
}

TEST(CollectEvent, SheChoosesAPartnerCompletesHisRouteAndIsOfferedTheScratchGame) {
    TeaGuest guest;
    guest.Open(collect::ChangePartnerScene);
    guest.Picture("collect-partners");
    for (const char* name : {"ソレイ", "エイト"}) {
        // In the second round the first partner's page is still open, so she has to leave it
        // before she can press the other name. The partner confirmed after the loop is therefore
        // the second one.
        if (guest.Sees("彼に決める")) guest.Press("_backButton");
        guest.Press(name);
    }
    guest.Picture("collect-partner");
    guest.Press("彼に決める");
    guest.Press("_close");
    ASSERT_TRUE(guest.ReachScene(collect::MypageRoute.name));
    guest.Settle();
    guest.Wait(1);
    guest.Picture("collect-mypage");

    int64_t before = guest.Butterflies();
    guest.Press("_goToTouchGameButton");
    ASSERT_TRUE(guest.GoOnTo("終える"));
    guest.Picture("collect-touch");
    guest.TouchHim();
    ASSERT_TRUE(guest.GoOnTo("わっ……いまのは、予測の外だ。"));
    guest.TouchInBulk();
    EXPECT_EQ(guest.LastAsked("collect/item/use").GetAsInt("item_count", 0), 3);
    ASSERT_TRUE(guest.GoOnTo("clear"));
    guest.Picture("collect-clear");
    guest.TouchInBulk();
    guest.TouchInBulk();
    ASSERT_TRUE(guest.GoOnTo("エイトとのお茶会"));
    ASSERT_TRUE(guest.GoOnTo("手伝う"));
    // One touch by hand and three in bulk clear the first stage, and the two later bulk touches
    // take eight more: 1 + 3 + 8 = 12, at one butterfly each.
    EXPECT_EQ(guest.Butterflies(), before - 12);
    guest.Press("手伝う");
    ASSERT_TRUE(guest.ReachScene(collect::ScratchGameRoute.name));
    // The touch game runs with the tap effect off, so it has to be on again once she has left for
    // the scratch game.
    EXPECT_TRUE(TapEffectManager::Instance()->IsAvailableTapEffect());
}

TEST(CollectEvent, OnASlowLineAHammeringFingerSpendsWhatSheHasAndNoMore) {
    TeaGuest guest;
    guest.KeepButterflies(3);
    guest.Server().Disturb("collect/item/use", {.delay = std::chrono::milliseconds(300)});
    guest.Open(collect::TouchGameScene);
    // The old check comes back from the exchange and is kept, so that it can be restored once the
    // hammering is over.
    auto waiting = std::exchange(
        guest.isBusy, [] { return false; });  // the game goes on while the answers are on their way
    // Measured by the real clock, as the loop sleeps in real time. If the result does not come,
    // the loop ends after 40 seconds and the assertion below it fails.
    auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(40);
    while (!guest.Find("_firstArrow") && std::chrono::steady_clock::now() < limit) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));  // or game time would outrun the line
        // Up to about 30 rounds of 10 ms fit into one answer's delay of 300 ms, so touches keep
        // coming while a request is still open. With three butterflies, three requests must go out
        // all the same.
        guest.TouchHim();
        if (engine::Node* next = guest.Find("_next")) guest.Tap(*next);
        guest.Frame();
    }
    guest.isBusy = waiting;
    ASSERT_TRUE(guest.Find("_firstArrow"));
    EXPECT_TRUE(guest.Find("3") && guest.Find("0"));
    EXPECT_EQ(guest.Server().Count("collect/item/use"), 3);
    EXPECT_EQ(guest.Butterflies(), 0);
    guest.Wait(0.5);
    guest.Picture("collect-result");
    guest.Press("閉じる");
    EXPECT_TRUE(guest.ReachScene(collect::MypageRoute.name));
}

// Brings either spending below to the point where the stage can be used, with the quit button as
// the sign. The result of Until is dropped, so a stage that does not open shows only in the steps
// that follow.
void AwaitTheStage(Customer& she) {
    she.Until([&] { return she.Find("_quitButton"); });
}

// Runs the shared Spends suite for both ways of touching, which use the same request and the same
// balance. The bulk touch has to be confirmed by two taps first, because the button that spends
// appears only afterwards.
INSTANTIATE_TEST_SUITE_P(Collect, Spends,
                         testing::Values(Spending{.name = "Touch",
                                                  .scene = collect::TouchGameScene,
                                                  .way = AwaitTheStage,
                                                  .button = "marker",
                                                  .action = "collect/item/use",
                                                  .balance = "nml_016_001"},
                                         Spending{.name = "BulkTouch",
                                                  .scene = collect::TouchGameScene,
                                                  .way = AwaitTheStage,
                                                  .taps = {"_bulkTouchButton", "_yes"},
                                                  .button = "_bulkTouchInteraction",
                                                  .action = "collect/item/use",
                                                  .balance = "nml_016_001"}),
                         Spending::NameOf);

TEST(CollectEvent, AConfirmedBulkTouchCanBeTakenBackUntilSheTouchesHim) {
    TeaGuest guest;
    guest.Open(collect::TouchGameScene);
    ASSERT_TRUE(guest.GoOnTo("終える"));
    // The first confirmation puts the bulk touch in place, and refusing it the second time has to
    // take it away again.
    for (auto button : {"_bulkTouchButton", "_yes", "_bulkTouchButton", "_no"}) guest.Press(button);
    EXPECT_FALSE(guest.Find("_bulkTouchInteraction"));
    // Refusing to quit is a different question and must leave the confirmed bulk touch as it is.
    for (auto button : {"_bulkTouchButton", "_yes", "_quitButton", "_no"}) guest.Press(button);
    EXPECT_TRUE(guest.Find("_bulkTouchInteraction"));
    for (auto button : {"_quitButton", "_yes"}) guest.Press(button);
    EXPECT_TRUE(guest.ReachScene(collect::MypageRoute.name));
    // Confirming, refusing and quitting are free: the server may not have seen a single use.
    EXPECT_EQ(guest.Server().Count("collect/item/use"), 0);
}

TEST(CollectEvent, TouchesWithoutPatternsStillBringTheirBonusesAndClearTheStage) {
    TeaGuest guest;
    // With the key renamed, no pattern in the master has a touch count any more, so the stage has
    // to go on by its bonuses alone.
    guest.Rewrite("\"touch_count\"", "\"unread\"");
    guest.Open(collect::TouchGameScene);
    ASSERT_TRUE(guest.GoOnTo("終える"));
    guest.TouchHim();
    EXPECT_TRUE(guest.Until([&] { return guest.Find("_bonusItemName"); }));
    // One touch is done and three remain; the bulk touch then takes these three, and the third act
    // has to follow.
    EXPECT_TRUE(guest.GoOnTo("あと3回"));
    guest.TouchInBulk();
    EXPECT_TRUE(guest.GoOnTo("第3幕"));
}

TEST(CollectEvent, ItsGamesBeginTheirTitleBehindTheCurtain) {
    TeaGuest guest;
    const std::pair<std::string, SceneArgument> games[] = {
        {collect::TouchGameScene, {}}, {collect::ScratchGameRoute.name, collect::ScratchParam{"3"}}};
    for (auto& [scene, argument] : games) {
        guest.Open(collect::MypageRoute.name);
        // The page needs music of its own first, or the silence checked below would prove nothing.
        EXPECT_NE(CoreManager::Instance().Sound().Music(), "");
        OpenScene(scene, argument);
        EXPECT_TRUE(guest.Until([&] { return guest.Find("emblem"); }));
        // The emblem is up but Settle has not been called, so this looks at the opening midway:
        // input still off and the page's music already stopped.
        EXPECT_FALSE(guest.input.IsOn()) << scene;
        EXPECT_EQ(CoreManager::Instance().Sound().Music(), "") << scene;
        guest.Settle();
    }
}

TEST(CollectEvent, AStageWithoutTouchesLeftCanBeQuit) {
    TeaGuest guest;
    guest.Server().SetData(localgame::Endpoint::User, "collect/user/status",
                           R"({"touch_select_route_cd": "tea_raigo", "touch_remain_count": 0,
                               "total_get_collect_count": 20, "total_collect_count": 4,
                               "touch_route_list": [{"touch_route_cd": "tea_raigo", "stage_no": 1}]})");
    guest.Open(collect::TouchGameScene);
    ASSERT_TRUE(guest.GoOnTo("終える"));
    // With no touches remaining she can still press this button. It must neither spend anything
    // nor stand in the way of quitting.
    guest.Press("_bulkTouchButton");
    for (auto button : {"_quitButton", "_yes"}) guest.Press(button);
    EXPECT_TRUE(guest.ReachScene(collect::MypageRoute.name));
    EXPECT_EQ(guest.Server().Count("collect/item/use"), 0);
}

TEST(CollectEvent, AfterARewardsStoryTheStageGoesOnWithItsMusic) {
    TeaGuest guest;
    // Replaces the answer to a touch with a single bonus, whose page offers a story to read.
    guest.Server().SetData(
        localgame::Endpoint::User, "collect/item/use",
        R"({"collect_modal": {"collection_bonus_list": [{"collect_bonus_cd": "tea_15"}]}})");
    guest.Open(collect::TouchGameScene);
    ASSERT_TRUE(guest.GoOnTo("終える"));
    guest.TouchHim();
    ASSERT_TRUE(guest.GoOnTo("読む"));
    guest.Press("読む");
    // The stage's name is gone while the story plays, so its absence marks the beginning of the
    // story and its return the end.
    guest.Until([&] { return !guest.Find("_stageName"); });
    guest.Until(
        [&] {
            // Taps the middle of the screen to move the story on, but only while the stage is
            // away, so that no tap lands on the stage itself.
            if (!guest.Find("_stageName")) guest.Tap(Play::phone * 0.5f);
            return guest.Find("_playStoryButton");
        },
        600);
    guest.Wait(1);
    EXPECT_EQ(CoreManager::Instance().Sound().Music(), "BUILDIN_BGM/1005");
    EXPECT_FALSE(guest.Sees("あとで")) << "she has read it";
    EXPECT_TRUE(guest.GoOnTo("終える"));
    EXPECT_FALSE(TapEffectManager::Instance()->IsAvailableTapEffect());
}

TEST(CollectEvent, AfterItsEndTheRankingLeadsToHerHistory) {
    TeaGuest guest;
    guest.Open(collect::MypageRoute.name);
    // Time passes after the page has been opened, so the ranking is the first scene to meet the
    // event after its end.
    guest.Server().PassTime(std::chrono::days(30));
    guest.Open("EventCollectEventRankingScene");
    guest.Press("history");
    ASSERT_TRUE(guest.ReachScene("EventCollectEventCollectItemHistoryScene") && guest.Settle());
    guest.Press("_backButton");
    EXPECT_TRUE(guest.ReachScene("EventCollectEventRankingScene"));
}

TEST(CollectEvent, WithoutHerRouteThePageHasNoPartnerAndTheGameLeadsToTheTitle) {
    TeaGuest guest;
    // The status names a route that the event does not have, so there is no character to draw on
    // the page and no stage to play.
    guest.Server().SetData(localgame::Endpoint::User, "collect/user/status",
                           R"({"touch_select_route_cd": "tea_nobody"})");
    guest.Open(collect::MypageRoute.name);
    EXPECT_FALSE(guest.game.SceneRoot().GetBelow<CharacterImage2D>());
    OpenScene(collect::TouchGameScene);
    EXPECT_TRUE(guest.ReachScene("TitleScene"));
}

TEST(CollectEvent, AScratchGameWithoutARecordCanStillBeLeft) {
    TeaGuest guest;
    guest.Open(collect::ScratchGameRoute.name, collect::ScratchParam{"16"});
    EXPECT_EQ(guest.TakeErrors().size(), 4u);  // two dresses in two poses, and all are missing
    guest.Wait(3);
    guest.Press("quit");
    EXPECT_TRUE(guest.ReachScene(collect::ChangePartnerScene));
}

TEST(CollectEvent, RubbingStaysUnderTheFingerUntilSheResetsIt) {
    for (auto [name, shape] : Play::shapes) {
        TeaGuest guest({.shape = shape});
        guest.Open(collect::ScratchGameRoute.name, collect::ScratchParam{"3"});
        guest.Wait(3);
        auto* mask = guest.game.SceneRoot().GetBelow<engine::RubMask>();
        auto rubbedAt = [&](float x, float y) {
            auto& camera = mask->GetNode().GetAbove<engine::Canvas>()->GetCamera();
            // Places are given as fractions of the screen, so the same spots serve each shape; the
            // camera of the canvas turns them into the world points that the mask is asked about.
            return mask->RubbedAt(camera.ToWorld(shape * engine::Vector2(x, y)));
        };
        // Three strokes side by side, between 0.6 and 0.15 of the height, cover the point (0.3,
        // 0.4) and leave (0.7, 0.4) alone.
        for (float x : {0.2f, 0.3f, 0.4f})
            guest.Drag(shape * engine::Vector2(x, 0.6f), shape * engine::Vector2(x, 0.15f));
        guest.Wait(3);
        EXPECT_EQ(rubbedAt(0.3f, 0.4f), 1);
        EXPECT_EQ(rubbedAt(0.7f, 0.4f), 0);
        guest.Picture(std::string("collect-scratch-") + name);

        // Sharing saves a picture of the page, so the game is played seen for this one tap and
        // unseen again after it.
        guest.PlaySeen();
        guest.Tap("share");
        guest.PlayUnseen();
        KeepPicture(std::string("collect-share-") + name,
                    engine::ReadFile(TemporaryTextureCapture::DefaultTexturePath()).value());
        ASSERT_FALSE(guest.Phone().calls.empty());
        EXPECT_NE(guest.Phone().calls.back().find("ライゴのおめかし"), std::string::npos);
        guest.Press("reset");
        EXPECT_EQ(rubbedAt(0.3f, 0.4f), 0);
        guest.Press("quit");
        EXPECT_TRUE(guest.ReachScene(collect::ChangePartnerScene));
    }
}

}  // namespace
