/*
 * Reads stories inside a running game, finds their text on the screen, taps it and checks how each
 * reading ends. Most tests go through the scene: Visitor opens it with a ticket and counts in a
 * shared field how often the scene calls back. Two tests start PlayStory themselves in a routine
 * on the lasting root, to see its result or hold back its start. The steps depend on order: a text
 * or state has to be reached before the next tap or expectation makes sense.
 */
#include <gtest/gtest.h>

#include "core/AppSceneManager.h"
#include "story/player/StoryPlayer.h"
#include "tests/journeys/Journey.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"

using namespace rosarium;

namespace {

struct Visitor : Journey {
    Visitor() {
        PlayUnseen();
        Idle();
    }
    void Open(const std::string& ticket) {
        // The callback holds this, so the visitor has to stay where it is for as long as the scene
        // may call it.
        OpenScene("SimpleStoryPlayerScene", SimpleStoryParam{ticket, [this] { ++ends; }});
        ReachScene("SimpleStoryPlayerScene");
    }
    StoryPlayer* Player() { return game.SceneRoot().GetBelow<StoryPlayer>(); }

    int ends = 0;
};

// The rehearsal tries everything that a story can do.
TEST(SimpleStory, SkipsThroughEverythingAndLeadsOn) {
    Visitor visitor;
    visitor.Open("rehearsal");
    visitor.Until([&] { return visitor.Sees("幕があがる"); });
    visitor.Player()->Driver().DebugToggleSkipMode();
    visitor.Until([&] { return visitor.Sees("右へ"); });
    visitor.Wait(1);
    visitor.Tap("右へ");
    visitor.Tap("決める");
    visitor.Until([&] { return visitor.ends > 0; });
    // Until stops at the first call; the exact count also rules out a second one by then.
    EXPECT_EQ(visitor.ends, 1);
    EXPECT_FALSE(visitor.Player());
}

TEST(SimpleStory, LeavesForTheHomeScreenAndFailsToTheTitle) {
    Visitor visitor;
    visitor.Open("rehearsal");
    visitor.Until([&] { return visitor.Sees("幕があがる"); });
    visitor.Wait(1);
    visitor.Tap("_menu");
    visitor.Wait(1);
    visitor.Tap("中断する");
    visitor.Wait(2);
    EXPECT_TRUE(AppSceneManager::Instance().GetSceneHistory("MyPageScene"));

    visitor.Open("lost");
    visitor.Wait(2);
    EXPECT_NE(visitor.Scene(), "SimpleStoryPlayerScene");
    EXPECT_FALSE(visitor.TakeErrors().empty());
    // One visitor made both attempts, so zero here covers leaving by the menu as well as the lost
    // ticket.
    EXPECT_EQ(visitor.ends, 0);
}

TEST(SimpleStory, LeavesForTheTitleWhenItsPicturesDoNotCome) {
    Visitor visitor;
    // The ticket itself still arrives; just the requests under this path answer 404, which has to
    // be enough to keep the first text from showing.
    visitor.Server().Disturb("packages/PackageTextureStoryCutin/", {.httpStatus = 404});
    visitor.Open("rehearsal");
    visitor.Until([&] { return visitor.Sees("通信エラー"); });
    visitor.Wait(2);
    EXPECT_FALSE(visitor.Sees("幕があがる"));
    visitor.Tap("タイトルへ");
    EXPECT_TRUE(visitor.ReachScene("TitleScene"));
    visitor.TakeErrors();
}

TEST(SimpleStory, TellsWhoeverAskedWhenItsFirstSceneHasNoCode) {
    Visitor visitor;
    visitor.Server().SetData("story/ticket", R"({"ticket_cd": "void", "story_chapter_cd": "void",
        "next_ticket_cd": "", "mission_flg": 0, "scenes": [{"scene_cd": "", "next_scene_cd": "",
        "background": {"img_hash": "ballroom.jpg"}, "characters": [], "story_text": "見えない。"}]})");
    bool isTold = false;
    Option<StoryEnd> end;
    // A coroutine lambda keeps its captures in the closure and not in the coroutine's frame, so
    // read needs a name and has to outlive the routine. The captured locals must do so too.
    auto read = [&]() -> Routine<> {
        end = co_await PlayStory(visitor.Show("Node { }"),
                                 {.AbortByError = [&] { isTold = true; }, .LeavesForHome = false});
    };
    (void)visitor.game.AllRoutines().Start(visitor.game.LastingRoot(), read());
    visitor.Until([&] { return end.NonEmpty(); });
    EXPECT_TRUE(isTold);
    EXPECT_TRUE(end == StoryEnd::Left);
    EXPECT_FALSE(visitor.TakeErrors().empty());
}

TEST(SimpleStory, WaitsBehindTheCurtainForWhatComesFirst) {
    Visitor visitor;
    bool isPreparing = false, isPrepared = false;
    StoryReading reading{.TicketCode = "rehearsal", .GetPlayerName = [] { return "名無し"; }};
    reading.OnStart = [&]() -> Routine<> {
        isPreparing = true;
        co_await Until([&] { return isPrepared; });
    };
    auto read = [&]() -> Routine<> { co_await PlayStory(visitor.Show("Node { }"), reading); };
    (void)visitor.game.AllRoutines().Start(visitor.game.LastingRoot(), read());
    visitor.Until([&] { return isPreparing; });
    // Three more seconds show that the pause lasts until OnStart returns, and is not just a moment
    // at the beginning. The player's name is already on the blackboard by then.
    visitor.Wait(3);
    EXPECT_TRUE(visitor.Player()->Driver().Context().IsPaused);
    EXPECT_EQ(visitor.Player()->Driver().Context().BlackBoard["NAME"].Value, "名無し");
    isPrepared = true;
    visitor.Until([&] { return !visitor.Player()->Driver().Context().IsPaused; });
}

TEST(SimpleStory, IsReadWithoutAVoiceThatNobodyOffers) {
    Visitor visitor;
    visitor.Server().SetData("story/ticket", R"({"ticket_cd": "mute", "story_chapter_cd": "mute",
        "next_ticket_cd": "", "mission_flg": 0, "scenes": [{"scene_cd": "a", "next_scene_cd": "",
        "background": {"img_hash": "ballroom.jpg"}, "characters": [], "story_text": "聞こえない。",
        "voice_sheet": "VOICE_NOWHERE", "voice_cd": "hush"}]})");
    visitor.Open("mute");
    visitor.Until([&] { return visitor.Sees("聞こえない。"); });
    auto& layers = visitor.game.SceneRoot().GetBelow<StoryView>()->Layers();
    // The text alone would not show that the rest of the scene was set up, so the background has
    // to have its picture too.
    EXPECT_TRUE(layers.Find<IImageLayer>("bg")->GetImage());
}

}  // namespace
