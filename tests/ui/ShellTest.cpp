/*
 * Plays the parts of the interface that stay while screens change: header, footer, curtain,
 * notices and connecting sign. The tests call the UI manager as a screen would and tap as a player
 * would, then look for the outcome below the game's lasting root, in the scene history or in the
 * errors the journey kept. Each test sets up a ShellJourney of its own, which has header and
 * footer standing before the first check. Callbacks append letters to a string or count up, so
 * order and number can be compared in one go. The last suite takes pictures in several screen
 * shapes.
 */
#include <gtest/gtest.h>

#include "assets/packages/ResourceDataManager.h"
#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/services/UserBadge.h"
#include "core/store/UserConfig.h"
#include "engine/input/Button.h"
#include "platform/Platform.h"
#include "tests/journeys/Journey.h"
#include "ui/InputPause.h"
#include "ui/shell/FooterController.h"
#include "ui/shell/FramePicture.h"
#include "ui/shell/HeaderController.h"
#include "ui/shell/LoadingDisplayControl.h"
#include "ui/shell/ModelessController.h"

using namespace rosarium;

namespace {

// A quiet screen under header and footer.
struct ShellJourney : Journey {
    IUIManager& ui = UIManager::Instance();

    // Header and footer are built by a routine, so the constructor starts it and lets a second
    // pass. After that a test may look up their nodes at once.
    explicit ShellJourney(Vector2 shape = phone) : Journey(shape) {
        PlayUnseen();
        Idle();
        (void)game.AllRoutines().Start(game.LastingRoot(), ui.CreateHeaderFooter());
        Wait(1);
    }
    // Asks about the node within its tree, so an active node under a hidden parent does not count
    // as shown. The result of Find is used unchecked, so the name has to exist.
    bool Shows(std::string_view node) { return game.LastingRoot().Find(node)->IsActiveInTree(); }
};

// --- header and footer ---

TEST(Shell, MarksWhatWaitsForThePlayer) {
    ShellJourney journey;
    UserBadge& badge = CoreManager::Instance().UserBadge();
    // Zero comes first and last, so a mark that appears with 3 but does not go away again fails in
    // the third round.
    for (int count : {0, 3, 0}) {
        badge.Total.Set(count);
        badge.EventFlg.Set(count > 0);
        badge.CardshopFlg.Set(count > 0);
        for (const char* mark : {"_menuBadge", "_eventMark", "_shopNewMark"}) {
            EXPECT_EQ(journey.Shows(mark), count > 0) << mark << " with " << count;
        }
    }
}

TEST(Shell, AHeaderOfItsOwnKeepsItsDotAndMakesRoomForItsTitle) {
    ShellJourney journey;
    Node& node = journey.Show("Header { followsBadgeTotal: false }");
    auto& header = *node.Get<HeaderController>();
    journey.Frame();
    // The journey's own header follows this total, while the one shown here has opted out, so 3
    // waiting items must leave its dot off.
    CoreManager::Instance().UserBadge().Total.Set(3);
    EXPECT_FALSE(node.Find("_menuBadge")->IsActive());

    Label& title = *node.Find("_mainName")->Get<Label>();
    // The width before a title is set is the measure for both cases: a short title keeps it, a
    // long one has to go beyond it.
    float usual = title.GetNode().Size().x;
    header.SetUpHeaderUIImmidiate(true, true, "夜会");
    header.AdjustTitleWidth();
    EXPECT_FLOAT_EQ(title.GetNode().Size().x, usual);
    header.SetUpHeaderUIImmidiate(true, true, "宵月のロザリウムに灯る千のランタンと秘密の夜会");
    header.AdjustTitleWidth();
    EXPECT_GT(title.GetNode().Size().x, usual);
    // Corner 2 gives the right edge and corner 0 the left, so these two checks hold the widened
    // title between the back button and the menu button.
    EXPECT_LT(title.GetNode().WorldCorners()[2].x, node.Find("_menuButton")->WorldCorners()[0].x);
    EXPECT_GT(title.GetNode().WorldCorners()[0].x, node.Find("_backButton")->WorldCorners()[2].x);
}

TEST(Shell, TheFooterGoesAndComesBack) {
    ShellJourney journey;
    // The same point is tapped twice, first without the footer. Starting from an empty history, a
    // missing entry proves that the first tap led nowhere.
    AppSceneManager::Instance().ClearSceneHistory();
    journey.ui.Footer()->SetActive(false);
    journey.Tap(Vector2{75, 80});
    journey.Wait(1);
    EXPECT_FALSE(AppSceneManager::Instance().GetLastSceneHistory());
    journey.ui.Footer()->SetActive(true);
    journey.Tap(Vector2{75, 80});
    journey.Wait(1);
    EXPECT_EQ(AppSceneManager::Instance().GetLastSceneHistory()->sceneName, "EventTopScene");
}

TEST(Shell, BackDoesOnceWhatTheScreenWants) {
    ShellJourney journey;
    int times = 0;
    // The header uses this callback up with the first tap. The second tap falls through to the
    // usual way back, which ends at the title as the history was cleared.
    journey.ui.Header()->onClickBack = [&] { ++times; };
    AppSceneManager::Instance().ClearSceneHistory();
    journey.Tap("_backButton");
    journey.Wait(1);
    EXPECT_EQ(times, 1);
    EXPECT_EQ(journey.Scene(), "BlankScene");
    journey.Tap("_backButton");
    journey.ReachScene("TitleScene");
    EXPECT_EQ(times, 1);
}

TEST(Shell, ButtonsTakeTheLooksOfTheHomeFrame) {
    ShellJourney journey;
    // Counts the pictures that carry a sprite; without a frame they are still in the tree, but
    // their sprite is null.
    auto framed = [&] {
        auto pictures = journey.game.LastingRoot().GetAllBelow<FramePicture>();
        return std::ranges::count_if(pictures,
                                     [](FramePicture* picture) { return picture->GetSprite() != nullptr; });
    };
    auto choose = [&](const char* frame) {
        UserConfig::MyPageFrameCode.Set(frame);
        (void)journey.game.AllRoutines().Start(journey.game.LastingRoot(), journey.ui.ReloadFrameTexture());
        journey.Wait(1);
    };
    choose("moonlight");
    EXPECT_EQ(framed(), 6);
    EXPECT_FALSE(journey.Find("_own")) << "its own looks are under it";
    journey.Picture("shell-frame");

    // Nobody who cannot be reached changes anything.
    CoreManager::Instance().ResourceDataManager().ClearManifestData();
    // The manifest has been dropped and asking for it again fails, so the next frame cannot be
    // loaded. The count has to stay at 6 instead of falling to 0.
    journey.Server().Disturb("manifest/resource", {.httpStatus = 500});
    choose("sunlight");
    EXPECT_EQ(framed(), 6);
    journey.TakeErrors();

    choose("");
    EXPECT_EQ(framed(), 0);
    EXPECT_TRUE(journey.Find("_own"));
}

TEST(Shell, EndlessTextsStayInTheirPlaces) {
    ShellJourney journey;
    std::string endless;
    // Four characters a hundred times over make 400, with no space or line break among them.
    for (int i = 0; i < 100; ++i) endless += "宵月の庭";
    journey.ui.Header()->SetUpHeaderUIImmidiate(true, true, endless);
    journey.ui.SetLoadiingDisplayTipsMst({{{.tipsText = endless}}, 0});
    journey.Tap(Vector2{375, 667});
    journey.ui.ShowMaintenanceNotice(endless, endless);
    journey.Wait(1);
    for (const char* name : {"_mainName", "_tipsText", "title"}) {
        Label& label = *journey.game.LastingRoot().Find(name)->Get<Label>();
        // Cutting the string is no way to make it fit: the label keeps the whole text, and its
        // last line must still have a baseline above zero.
        EXPECT_EQ(label.Text(), endless) << name;
        EXPECT_GT(label.Layout().Lines().back().baseline, 0) << name;
    }
}

// --- the curtain ---

TEST(Curtain, TurnsRoundAndTellsAllWhoWaited) {
    ShellJourney journey;
    std::string told;
    auto tell = [&](const char* what) { return [&told, what] { told += what; }; };
    journey.ui.FadeOut(tell("a"));
    journey.Wait(0.2);
    journey.ui.FadeIn(tell("b"));
    journey.Wait(0.1);
    // After 0.3 seconds in all nobody has been told. By 0.6 both callbacks have run in the order
    // they were asked for, the first one too, although its fade was turned round.
    EXPECT_EQ(told, "");
    journey.Wait(0.3);
    EXPECT_EQ(told, "ab");
    EXPECT_FALSE(journey.Shows("_curtain"));

    // At once where nothing moves; and what is asked inside a callback moves nothing.
    journey.ui.ShowLoadingDisplay([&] { journey.ui.FadeIn(tell("c")); });
    EXPECT_EQ(told, "abc");
    journey.Wait(1);
    EXPECT_TRUE(journey.Shows("_curtain"));
}

TEST(Curtain, MovesAgainAfterAMishap) {
    ShellJourney journey;
    std::string told;
    journey.ui.FadeOut([] { throw std::runtime_error("no such item"); });
    // This waits behind a callback that throws. The error is kept for TakeErrors, and the second
    // callback and the later FadeIn must still get their turn.
    journey.ui.FadeOut([&] { told += "a"; });
    journey.Wait(1);
    EXPECT_EQ(journey.TakeErrors().size(), 1);
    journey.ui.FadeIn([&] { told += "b"; });
    journey.Wait(1);
    EXPECT_EQ(told, "ab");
    EXPECT_FALSE(journey.Shows("_curtain"));
}

// With the day at 100 both ends count: 1 to 99 is over, 100 to 100 holds, 100 without an end stays
// open and 101 has not begun. That leaves two tips to choose from.
TEST(Curtain, GivesHintsToThoseWhoWait) {
    ShellJourney journey;
    auto sees = [&](std::string_view tip) {
        return journey.Sees(tip) &&
               journey.game.LastingRoot().Find("_tipsBox")->GetBelow<Group>()->Alpha() > 0;
    };
    // Only those of today.
    journey.ui.SetLoadiingDisplayTipsMst({{{.tipsText = "昨日のひとこと", .start = 1, .end = 99},
                                           {.tipsText = "今日のひとこと", .start = 100, .end = 100},
                                           {.tipsText = "いつものひとこと", .start = 100},
                                           {.tipsText = "明日のひとこと", .start = 101}},
                                          100});
    journey.Tap(Vector2{375, 667});
    journey.ui.FadeOut();
    journey.Wait(1.4);
    EXPECT_FALSE(sees("ひとこと")) << "not in the first second";
    journey.Wait(1);
    // Either of the two tips may come first, so the test notes which one it was and expects the
    // other after the tap.
    bool isToday = sees("今日の");
    EXPECT_TRUE(isToday || sees("いつもの"));
    journey.Tap(Vector2{375, 667});
    EXPECT_TRUE(sees(isToday ? "いつもの" : "今日の")) << "a tap shows another one";

    journey.ui.FadeIn();
    journey.Wait(1);
    journey.ui.FadeOut({}, SandTimerOption::Disable);
    // Three seconds are more than the 2.4 after which a tip was seen above, so its absence is due
    // to the option.
    journey.Wait(3);
    EXPECT_FALSE(sees("ひとこと"));
}

// The sign counts its callers: two calls to show it need two to close it.
TEST(ConnectingSign, StaysUntilTheLastAnswer) {
    ShellJourney journey;
    auto isShown = [&] {
        return journey.game.LastingRoot().Find("_connectingDisplay")->GetBelow<LoadingRing>() != nullptr;
    };
    journey.ui.ShowConnectingDisplay(true);
    journey.ui.ShowConnectingDisplay(true);
    journey.ui.CloseConnectingDisplay();
    EXPECT_TRUE(isShown());
    journey.ui.CloseConnectingDisplay();
    EXPECT_FALSE(isShown());
}

TEST(ConnectingSign, LeavesTheScreenToHerWhileItAsksSomethingBesides) {
    ShellJourney journey;
    int taps = 0;
    Node& button = journey.Show("SmallButton { }");
    button.GetBelow<Button>(true)->onClick.Subscribe(button, [&] { ++taps; });
    journey.ui.ShowConnectingDisplay(true);
    journey.Tap(button);
    EXPECT_EQ(taps, 1);
}

TEST(ConnectingSign, AlsoStandsForAFileThatTapsAreOffFor) {
    ShellJourney journey;
    auto isShown = [&] {
        // Nobody calls for the sign here; it follows the state of requests and input, so a frame
        // has to pass before it is looked for.
        journey.Frame();
        return journey.game.LastingRoot().Find("_connectingDisplay")->GetBelow<LoadingRing>() != nullptr;
    };
    // With all requests held back the file stays on its way through the three checks, and only the
    // pause differs between them.
    journey.Line().holdsBack = [](const HttpRequest&) { return true; };
    HttpExchange file = journey.game.Keep<Platform>().http->Start({.url = journey.Server().Url("packages/")});
    EXPECT_FALSE(isShown());
    {
        InputPause pause;
        EXPECT_TRUE(isShown());
    }
    EXPECT_FALSE(isShown());
}

// --- looks ---

class ShellLooks : public testing::TestWithParam<Play::Shape> {};

TEST_P(ShellLooks, Pictures) {
    auto [name, shape] = GetParam();
    ShellJourney journey(shape);
    IUIManager& ui = journey.ui;
    // The name holds both the view and the shape, so the pictures of one shape do not replace
    // those of another.
    auto picture = [&](const char* what) { journey.Picture(fmt::format("shell-{}-{}", what, name)); };
    journey.Show("Image { sprite: backgrounds/palace_garden_day  stretch: 0  shape: covering }");
    ui.Header()->SetUpHeaderUIImmidiate(true, true, "ストーリー");
    picture("bars");
    ui.ShowModeless({.Title = "銀の鍵",
                     .Message = "プレゼントボックスに届きました",
                     .Thumbnail = journey.layouts.FindSprite("ZOR_common_icon_key")});
    ui.ShowConnectingDisplay(true);
    journey.Wait(1);
    picture("toast-connecting");
    ui.CloseConnectingDisplay();

    ui.FadeOut();
    journey.Wait(3);
    // Taken before this test hands in its tip, which the next picture shows.
    picture("curtain-welcome");
    // The tip below refers to character 1, so the name is stored before the tip is handed in.
    UserConfig::SetCharaMstCharaName("1", "ソレイ");
    ui.SetLoadiingDisplayTipsMst(
        {{{.charaCd = "1", .tipsText = "急がなくていい。\nしおりは、二枚はさんである。"}}, 0});
    journey.Tap({20, 20});
    picture("curtain-tip");
    ui.CloseLoadingDisplay();

    ui.showUncachedNetworkErrorNotice();
    journey.Wait(1);
    picture("notice");
    // Nothing has closed the first notice, so this one is asked for while the other is still up.
    ui.ShowVersionUpdateNotice("https://store/", "9");
    picture("notice-two");
}
INSTANTIATE_TEST_SUITE_P(Shapes, ShellLooks, testing::ValuesIn(Play::shapes));

}  // namespace
