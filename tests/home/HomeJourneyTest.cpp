/*
 * Plays the home screen from the outside: the first start, the daily stamps, the cards, the popups
 * and the ways to other scenes. A test prepares the local server's data, clock or failures first
 * and then opens the scene, because the page asks for its data as it opens. After that it taps,
 * waits, and compares the screen with the requests and the player on the server. Tests about
 * things shown once start several visitors on one device folder or open the scene repeatedly,
 * since both the device and the server remember.
 */
#include <gmock/gmock.h>

#include "avatar/rig/AvatarView.h"
#include "core/Const.h"
#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "engine/base/Files.h"
#include "engine/input/Button.h"
#include "engine/view/Camera.h"
#include "engine/view/Stage.h"
#include "home/CommonData.h"
#include "localgame/Visit.h"
#include "story/player/StoryPlayer.h"
#include "tests/assets/PackageFixture.h"
#include "tests/home/HomeVisitor.h"
#include "ui/OpenScene.h"
#include "ui/shell/FooterController.h"
#include "ui/shell/ModelessController.h"

using namespace rosarium;
using localgame::Endpoint;

namespace {

// Starts at the title instead of opening a scene directly, and so goes through the steps that a
// HomeVisitor can pass by.
struct Newcomer : HomeVisitor {
    using HomeVisitor::HomeVisitor;

    // Gives up after 300 seconds without a report; the step after it is then the one that fails.
    // The extra second leaves the screen time before the next tap.
    void WaitFor(std::string_view text) {
        Until([&] { return Sees(text); }, 300);
        Wait(1);
    }
    void TapTheMiddle() { Tap(Vector2{375, 700}); }

    // Goes from the terms of use through the title, the name and the prologue to the first choice
    // of a partner. It needs a device without earlier data, since a known player does not meet
    // these pages.
    void ComeToTheChoice() {
        WaitFor("同意する");
        // The text can be there before the button accepts a tap, so the button's own state is
        // awaited too.
        Until([&] { return Find("_agreeButton")->Get<Button>()->IsInteractable(); });
        Tap("_agreeButton");
        WaitFor("タップして物語をはじめる");
        TapTheMiddle();
        WaitFor("MBのデータ");
        Tap("はじめる");
        WaitFor("スキップ");
        Press("スキップ");
        Tap("はい");
        WaitFor("次へ");
        GoesTo("次へ", "NameEntryScene");
        Tap("_nameText");
        // This name comes back later, when the completed choice greets her as リリアさん.
        input.Type("リリア");
        Wait(1);
        Press("決める");
        Press("はい");
        Wait(1);
        TapTheMiddle();
        WaitFor("物語の読みかた");
        Press("読む");
        Press("_menu");
        Press("スキップ");
        GoesTo("_yes", "ChangePartnerScene");
        Wait(1);
    }
    // For a device that already has a player. The title leads either straight home or to a page
    // with 次へ, so both are awaited and the page is passed if it came.
    void ComeHomeFromTheTitle() {
        WaitFor("タップして物語をはじめる");
        TapTheMiddle();
        Until([&] { return Scene() == "MyPageScene" || Find("次へ"); }, 120);
        // The comma keeps the wait and the tap together under the condition.
        if (Find("次へ")) Wait(1), Tap("次へ");
        ReachScene("MyPageScene");
        Settle();
        Wait(1.5);
    }
};

TEST(Home, IsReachedFromAFreshStartAndStampsEachDay) {
    // All three visitors share this folder and so are one player on one device. The blocks end one
    // visitor before the next starts.
    TemporaryFolder device;
    {
        Newcomer she(Play::phone, device.Path());
        she.ComeToTheChoice();
        she.Picture("first-prologue-summary");
        she.Press("次へ");
        she.Picture("first-how-to-choose");
        she.Press("会いにいく");
        she.Press("ホーム");
        EXPECT_EQ(she.Scene(), "ChangePartnerScene") << "she has to choose";

        she.Press("ヨリン");
        she.Press("あらすじ");
        she.Picture("partner-outline");
        she.Press("閉じる");
        she.Tap("試し読み");
        // Looked up anew at each call, because the player node appears with the story and is gone
        // after it. A null result is how the end of the story is noticed.
        auto player = [&] { return she.game.SceneRoot().GetBelow<StoryPlayer>(); };
        ASSERT_TRUE(she.Until([&] { return player(); }) && she.Settle());
        player()->Driver().DebugToggleSkipMode();
        ASSERT_TRUE(she.Until([&] { return !player(); }, 300) && she.Settle());
        she.Press("ホーム");
        EXPECT_EQ(she.Scene(), "ChangePartnerScene") << "also after the story";

        she.Press("_changeCharaButton");
        she.Picture("partner-confirm");
        she.Press("決める");
        EXPECT_TRUE(she.Sees("記念のカード"));
        she.Picture("partner-complete");
        she.Press("次へ");
        EXPECT_TRUE(she.Sees("リリアさん"));
        she.Picture("partner-first-complete");
        ASSERT_TRUE(she.GoesTo("ホームへ", "MyPageScene"));

        she.Wait(0.6);
        she.Picture("home-tutorial");
        she.Press("はじめる");
        she.Picture("home-first");
        // During the tutorial these three ways must not lead off the page.
        for (auto way : {"_monthlyRankingButton", "ショップ", "_magicStoneButton"}) she.Press(way);
        EXPECT_EQ(she.Scene(), "MyPageScene");
        // No stamp is saved while the tutorial is unfinished. It follows on the first return home
        // after the story list was opened, where tutorial_id has become 9999.
        EXPECT_EQ(she.Server().Count("loginstamp/save"), 0);
        EXPECT_TRUE(she.Sees("ここから物語へ！"));

        ASSERT_TRUE(she.GoesTo("お知らせ", "PrivateNoticeScene"));
        ASSERT_TRUE(she.GoesTo("ホーム", "MyPageScene"));
        EXPECT_TRUE(she.Until([&] { return !she.TextOf("_messageText").empty(); }));
        EXPECT_FALSE(she.Sees("ここから物語へ！")) << "his words stand there";

        ASSERT_TRUE(she.GoesTo("物語を読む", "StoryScene"));
        EXPECT_EQ(she.Server().GetPlayer().tutorial_id, 9999);
        EXPECT_EQ(she.Server().GetPlayer().chara_cd, "2");
        she.ClosePopups();
        // Counted just before she goes home, so gifts from earlier steps are included and the
        // difference of one is the stamp's present.
        size_t presents = she.Server().GetPlayer().presents.size();
        ASSERT_TRUE(she.GoesTo("ホーム", "MyPageScene"));
        EXPECT_TRUE(she.Until([&] { return she.Hears("VOICE_MYPAGE/stamp_sorei_1"); }));
        she.Wait(1.2);
        EXPECT_EQ(she.TextOf("_countText"), "1日目");
        EXPECT_EQ(she.Server().GetPlayer().presents.size(), presents + 1);
        she.ClosePopups();
        EXPECT_NE(she.TextOf("_messageText"), "");
        she.Picture("home-newcomer");
    }
    {
        Newcomer sameDay(Play::phone, device.Path());
        sameDay.ComeHomeFromTheTitle();
        EXPECT_FALSE(sameDay.Find("_countText"));
        EXPECT_FALSE(sameDay.Find("_roundText")) << "once a day";
    }
    Newcomer nextDay(Play::phone, device.Path());
    // The day passes before she leaves the title, so this visit home is the first of the new day
    // and earns the second stamp.
    nextDay.Server().PassTime(std::chrono::days(1));
    nextDay.ComeHomeFromTheTitle();
    EXPECT_EQ(nextDay.TextOf("_countText"), "2日目");
    EXPECT_EQ(nextDay.Server().GetPlayer().presents.back().present_item_cd, "login_stamp_2");
    nextDay.Picture("login-stamp");
}

// The package fixture on a tall phone, a shape on which a canvas that matches width and one that
// matches height differ visibly.
struct TallHome : PackageFixture {
    TallHome() : PackageFixture(Play::tallPhone) {}
};

// Offers a small package of its own for the card sorei_5, with a canvas whose match is 0, and
// checks that the home screen leaves this value alone.
TEST_F(TallHome, DoesNotStretchAnAnimatedCard) {
    const std::filesystem::path site = folder.Path() / "site";
    std::filesystem::create_directory(site);
    std::filesystem::rename(Pack({{"sorei_5.ui", "Node { Node { id: _moving  + Canvas { match: 0 } } }"}}),
                            site / "sorei_5");
    server.Offer({.package = NotPackageTemplateCard.Code(), .content = site, .version = 2});
    // The manifest must be forgotten before the page opens, so that the newly offered version 2 is
    // noticed.
    manager.ClearManifestData();
    server.Change([](localgame::Visit& visit) { visit.player.card_list.center = "sorei_5"; });
    journey.Open("MyPageScene");
    engine::Node* card = journey.game.SceneRoot().Find("_moving");
    ASSERT_TRUE(card);
    EXPECT_EQ(card->Get<engine::Canvas>()->Match(), 0);
}

TEST(Home, TurnsItsCardsAndTalks) {
    HomeVisitor she(JourneySetup{});
    she.QuietenHome();
    she.Server().Change([](localgame::Visit& visit) {
        visit.player.card_list.right = "sorei_5";
        // An item that no master knows is worn on purpose: the room must be built in spite of it.
        visit.player.avatars.push_back(
            {.user_item_id = 999, .avatar_item_cd = "unheard_of", .equip_flg = true});
    });
    she.Open("MyPageScene");
    she.ClosePopups();
    std::string line = she.TextOf("_messageText");
    she.Press("_message");
    EXPECT_NE(she.TextOf("_messageText"), line);
    line = she.TextOf("_messageText");
    // Up to 20 seconds without a touch; the line has to change on its own.
    EXPECT_TRUE(she.Until([&] { return she.TextOf("_messageText") != line; }, 20)) << "by itself too";

    // A negative way drags to the left and leads to the next card. The result is the index stored
    // in the user's settings, not a position on the screen.
    auto swipe = [&](float way) {
        she.Drag(Vector2{375, 700}, Vector2{375 + way, 700});
        she.Wait(1);
        return UserConfig::LastMypageCardIndex.Get();
    };
    // The indices run from 0 to 3 and start at 1, the centre. The swipes lead 1, 2, 3, then around
    // to 0, and the opposite one back to 3, which is the room.
    EXPECT_EQ(swipe(-80), 2);
    EXPECT_TRUE(she.Find("_moon")) << "of the animated card";
    she.Picture("home-animated");
    EXPECT_EQ(swipe(-200), 3);
    EXPECT_TRUE(she.game.SceneRoot().GetBelow<AvatarView>());
    she.Picture("home-room");
    EXPECT_EQ(swipe(-200), 0);
    EXPECT_EQ(swipe(200), 3);
    EXPECT_EQ(she.Server().Count("avatar/list"), 1) << "the room is built once";

    // 80 turned the card before and 70 does not. As a tap on the room it hides the buttons
    // instead, and the footer shrinks to scale 0.
    EXPECT_EQ(swipe(70), 3) << "so short a way is a tap";
    EXPECT_FALSE(she.Find("物語を読む"));
    EXPECT_EQ(UIManager::Instance().Footer()->GetNode().Scale().x, 0);

    // Her page is gone when she comes back, and the footer is there again.
    UserConfig::MyPageAvatarDispFlg.Set(false);
    // The stored index still points to the room, which is now switched off, so the page has to
    // fall back to the centre card.
    she.Open("MyPageScene");
    EXPECT_EQ(UserConfig::LastMypageCardIndex.Get(), 1);
    EXPECT_EQ(UIManager::Instance().Footer()->GetNode().Scale().x, 1);
}

// Follows each button from a freshly opened page, then checks a page whose main button has another
// purpose.
TEST(Home, LeadsEverywhereAndOnlyOnce) {
    HomeVisitor she(JourneySetup{});
    she.QuietenHome();
    std::pair<const char*, const char*> ways[] = {
        {"物語を読む", "StoryScene"},         {"レッスン", "MinigameTopScene"},
        {"着せかえ", "AvatarTopScene"},       {"カード変更", "ItemBoxScene"},
        {"お知らせ", "PrivateNoticeScene"},   {"_monthlyRankingButton", "MonthlyRankingScene"},
        {"_magicStoneButton", "GemShopScene"}};
    for (auto [button, scene] : ways) {
        she.Open("MyPageScene");
        she.ClosePopups();
        she.Tap(button);
        // Some ways ask in between which part she wants; this button exists only then.
        if (she.Find("_avatarButton")) she.Tap("_avatarButton");
        she.Wait(2);
        // The story scene does not become the last history entry, so there MyPageScene is
        // expected. The std::string makes the comparison one of text and not of pointers.
        EXPECT_EQ(AppSceneManager::Instance().GetLastSceneHistory()->sceneName,
                  scene == std::string("StoryScene") ? "MyPageScene" : scene);
        EXPECT_NE(she.Scene(), "MyPageScene");
    }
    EXPECT_EQ(she.Server().Count("tutorial/save"), 0);

    // With this button number the main button offers a new partner and shows no count of tickets.
    she.Server().SetData("user/mypage", R"({"button_no": 5})");
    she.Open("MyPageScene");
    EXPECT_FALSE(she.Find("_ticketCountText"));
    EXPECT_TRUE(she.GoesTo("新しい恋へ", "ChangePartnerScene"));
    EXPECT_TRUE(she.Find("_charaListArea"));
}

// Sets up news, stamps and a bonus at once, so that their order can be seen in a single visit.
TEST(Home, ShowsItsPopupsInTheirOrder) {
    HomeVisitor she(JourneySetup{});
    she.Server().SetData(Endpoint::User, "news/list",
                         R"({"posts": [{"id": 7, "title": "今日のお知らせ", "started_at": "{now}"}]})");
    // Three stamps are due, and all three are saved. The second has no panels and so gets no card
    // of its own: the list below has 2日目 for the first and 1日目 for the third.
    she.Server().SetData("loginstamp/get", R"({"loginstamp_mst_list": [
        {"cd": "weekly", "is_enable_login": 1, "loop_flg": 1, "login_count": 2,
         "panels": [{"no": 1, "chara_cd": "1", "present_item_cd": "login_stamp_1"}]},
        {"cd": "weekly", "is_enable_login": 1, "loop_flg": 1, "panels": []},
        {"cd": "weekly", "is_enable_login": 1, "login_count": 1, "panels": [{"no": 1}, {"no": 5}]}]})");
    she.Server().SetData("user/mypage", R"({"range_login_bonus_list": [
        {"type": "item", "item_cd": "nml_002_001", "item_count": 1, "bonus_description": "期間のお礼"}]})");
    she.Open("MyPageScene");
    EXPECT_EQ(she.Server().Count("loginstamp/save"), 3) << "before any card is closed";

    // The popups share one closing button, so each must be recognised by its text before it is
    // closed. A wrong order stops the test at the first text that is missing.
    for (auto text :
         {"2日目", "1日目", "今日のお知らせ", "フィーバータイム", "物語フィーバー", "月夜の手紙"}) {
        she.Wait(1.5);
        ASSERT_TRUE(she.Sees(text)) << text;
        she.Tap("閉じる");
    }
    she.Wait(1.5);
    EXPECT_TRUE(she.Find("_bonusNameText"));
    EXPECT_EQ(she.TextOf("_messageText"), "") << "he waits for the last one";
}

// Keeps back the answer to user/mypage and checks that the other questions have still been asked.
// If they waited for that answer, their counts would be 0.
TEST(Home, AsksForAllThatMeetsHerBesideItsOwnQuestions) {
    HomeVisitor she(JourneySetup{});
    she.Line().holdsBack = [](const HttpRequest& request) {
        // One request can carry several actions, so its whole list is searched.
        return std::ranges::count(Line::ActionsOf(request), "user/mypage") > 0;
    };
    OpenScene("MyPageScene");
    she.Wait(1);
    for (auto action : {"user/mypage", "appealcombinedsale/get", "tutorial/getfirstuse"})
        EXPECT_EQ(she.Server().Count(action), 1) << action;
}

// Three visits: the promotion fails, then its picture is late, then both are there.
TEST(Home, AsksForAPromotionUntilItIsThereButWaitsForItOnce) {
    HomeVisitor she(JourneySetup{});
    // Without news and events no other popup can be mistaken for the promotion.
    for (auto action : {"news/list", "user/eventstatus"}) she.Server().SetData(Endpoint::User, action, "{}");
    auto isFor = [](const HttpRequest& request, const char* part) {
        return request.url.find(part) != request.url.npos;
    };
    she.Line().bend = [=](const HttpRequest& request, HttpReply& reply) {
        if (isFor(request, "/promotion/round/")) reply.status = 500;
    };
    she.Open("MyPageScene");
    she.Wait(3);
    EXPECT_FALSE(she.HasDialog());

    she.Line().bend = nullptr;
    she.Line().holdsBack = [=](const HttpRequest& request) { return isFor(request, "_large.png"); };
    OpenScene("MyPageScene");
    // The curtain is still open from the last visit. It has to be seen closed first, or the wait
    // for the open one would end at once.
    for (bool isOpen : {false, true}) she.Until([&] { return she.IsCurtainOpen() == isOpen; });
    she.Wait(0.3);
    EXPECT_TRUE(she.input.IsOn()) << "she waits at every visit";
    she.Wait(3);
    // The picture is still held back, and the popup stays away rather than opening without it.
    EXPECT_TRUE(she.Line().IsHolding());
    EXPECT_FALSE(she.HasDialog());

    she.Line().holdsBack = nullptr;
    // Time for the released picture to arrive before the next visit.
    she.Wait(0.5);
    she.Open("MyPageScene");
    EXPECT_TRUE(she.Until([&] { return she.Sees("月夜の手紙"); }));
    EXPECT_TRUE(she.Find("_roundImage")) << "it opens with its picture";
}

// Two starts on one device with two visits each. Of these four visits only the first shows news
// and fever, so the memory must outlast both the scene and the start.
TEST(Home, TellsTodaysNewsAndARunningFeverOnce) {
    TemporaryFolder device;
    for (bool isFirstStart : {true, false}) {
        HomeVisitor she(JourneySetup{.folder = device.Path()});
        for (bool isNews : {isFirstStart, false}) {
            she.Open("MyPageScene");
            she.Wait(1.5);
            EXPECT_EQ(she.HasDialog(), isNews);
            EXPECT_EQ(she.Sees("庭園だより　今夜は「宵待ち」が見ごろです"), isNews);
            if (isNews) she.Press("閉じる");
            she.Wait(1.5);
            EXPECT_EQ(she.Sees("フィーバータイム"), isNews);
            she.ClosePopups();
        }
    }
}

// The flash takes her from home into a story and afterwards to the scene named in its data, here
// the partner choice with the details open.
TEST(Home, LeavesForAnEntryFlashAndGoesWhereItLeads) {
    HomeVisitor she(JourneySetup{});
    she.Server().SetData("entryflash/get", R"({"entryflash_cd": "spring", "story_ticket_cd": "sorei_digest",
                                               "scene": {"name": "change_partner", "params": {"index": 3}}})");
    she.Open("MyPageScene");
    ASSERT_TRUE(she.ReachScene("SimpleStoryPlayerScene") && she.Settle());
    EXPECT_EQ(she.LastAsked("entryflash/read").GetAsString("entryflash_cd"), "spring");
    // Leaving early must not mark the round popup as seen, or she would miss it later.
    EXPECT_EQ(UserConfig::LastMypageRoundModalValue.Get(), -1) << "it was not shown";

    she.game.SceneRoot().GetBelow<StoryPlayer>()->Driver().DebugToggleSkipMode();
    ASSERT_TRUE(she.ReachScene("ChangePartnerScene", 300) && she.Settle());
    EXPECT_TRUE(she.Find("_charaDetailView"));
}

// She starts with four stamps. Two days bring the fifth and sixth, the next visit home leads into
// the glimpse, and one more day brings the seventh.
TEST(Home, HasAGlimpseOnTheSixthStampAndABonusForTheSeventh) {
    HomeVisitor she(JourneySetup{});
    she.QuietenHome();
    auto comeNextDay = [&] {
        she.Server().PassTime(std::chrono::days(1));
        she.Open("MyPageScene");
        // Checked before the popups are closed, since the sound belongs to the opening card.
        EXPECT_TRUE(
            CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Se, BuildinSeSheet::LOGINSTAMP_GET))
            << "as the card opens";
        she.ClosePopups();
    };
    comeNextDay();
    comeNextDay();

    OpenScene("MyPageScene");
    ASSERT_TRUE(she.ReachScene("SimpleStoryPlayerScene") && she.Settle());
    she.game.SceneRoot().GetBelow<StoryPlayer>()->Driver().DebugToggleSkipMode();
    ASSERT_TRUE(she.ReachScene("ScenariosaleScene", 300) && she.Settle());

    comeNextDay();
    // The bonus is shown on the next visit after the seventh stamp and not again on the one after
    // that.
    for (bool isDue : {true, false}) {
        she.Open("MyPageScene");
        she.Wait(1.5);
        EXPECT_EQ(bool(she.Find("_bonusNameText")), isDue);
        if (isDue) she.Picture("home-week-bonus");
    }
    EXPECT_EQ(she.Server().GetPlayer().presents.back().present_item_cd, "castle_dew");
}

// A stamp must not be used up if its card cannot be shown. The day has to pass first, or no stamp
// would be due and the count would prove nothing.
TEST(Home, SavesNoStampWhenAMasterFails) {
    HomeVisitor she(JourneySetup{});
    she.Server().PassTime(std::chrono::days(1));
    she.Server().Disturb("present/mst", {.status = "0101"});
    OpenScene("MyPageScene");
    ASSERT_TRUE(she.Until([&] { return she.Find("_forceNoticeModal"); }));
    // Leaves time for a save that might still follow the error.
    she.Wait(2);
    EXPECT_EQ(she.Server().Count("loginstamp/save"), 0);
    she.TakeErrors();
}

// The card from the menu is for looking only: it shows the fourth day, speaks of no present and
// saves nothing.
TEST(Home, ShowsTheStampsAgainFromTheMenu) {
    HomeVisitor she(JourneySetup{});
    she.QuietenHome();
    CommonData::Instance().IsStartupFlag = true;  // left by a newcomer before her on this device
    she.Open("MyPageScene");
    she.ClosePopups();
    she.Press("_menuButton");
    she.Press("_loginstampButton");
    EXPECT_EQ(she.TextOf("_countText"), "4日目");
    EXPECT_FALSE(she.Find("_receivePresentboxText"));
    EXPECT_EQ(she.Server().Count("loginstamp/save"), 0);
}

// A resting page should draw a frame only when something moves. Of 240 frames at least one and
// fewer than 60 may be drawn.
TEST(Home, DrawsOnlyWhileHeBlinks) {
    HomeVisitor she(JourneySetup{});
    she.QuietenHome();
    she.Server().Change([](localgame::Visit& visit) { visit.player.card_list.center = "sorei_1"; });
    she.Open("MyPageScene");
    // Open popups could move and cause drawing of their own.
    she.ClosePopups();

    she.PlaySeen();
    she.Frame(2);
    int drawnBefore = she.stage.DrawnFrames(), frames = 240;
    she.Frame(frames);
    int drawn = she.stage.DrawnFrames() - drawnBefore;
    she.PlayUnseen();
    EXPECT_GT(drawn, 0);
    EXPECT_LT(drawn, frames / 4);
}

TEST(Home, AToastLeavesHerBalancesFree) {
    for (auto [shape, name] : {std::pair{Play::phone, "phone"}, {Play::tablet, "tablet"}}) {
        HomeVisitor she(JourneySetup{.shape = shape});
        she.Open("MyPageScene");
        she.ClosePopups();
        // The toast is still up when the button is tapped, so one lying over the balances would
        // catch the tap.
        UIManager::Instance().ShowModeless({.Title = "銀の鍵", .Message = "プレゼントに届きました"});
        she.Wait(1);
        she.Picture(std::string("toast-at-home-") + name);
        EXPECT_TRUE(she.GoesTo("_magicStoneButton", "GemShopScene")) << name;
    }
}

// The four values come from the local server's player as he is set up by default, so a change to
// that player has to be followed here.
TEST(Home, LooksRightInAllShapes) {
    for (auto [name, shape] : Play::shapes) {
        HomeVisitor she(JourneySetup{.shape = shape});
        she.Open("MyPageScene");
        she.ClosePopups();
        EXPECT_TRUE(she.Sees("28,400") && she.Sees("3,350") && she.Sees("80/100") && she.Sees("19枚"));
        she.Picture(std::string("home-") + name);
    }
}

}  // namespace
