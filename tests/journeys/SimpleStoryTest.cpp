/*
 * Plays single stories in their own scene and checks how they end: run through, left by the menu,
 * or given up with an error. Visitor opens a story with a callback that adds to her count of ends,
 * and by that count the tests tell a finished story from a broken-off one.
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
        // The callback holds on to this Visitor, so she has to stay in place as long as the story
        // can still end.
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
    visitor.Tap("やめる");
    visitor.Wait(2);
    EXPECT_TRUE(AppSceneManager::Instance().GetSceneHistory("MyPageScene"));

    visitor.Open("lost");
    visitor.Wait(2);
    EXPECT_NE(visitor.Scene(), "SimpleStoryPlayerScene");
    EXPECT_FALSE(visitor.TakeErrors().empty());
    // Covers both stories of this test: neither leaving by the menu nor the failed opening may
    // count as an end.
    EXPECT_EQ(visitor.ends, 0);
}

}  // namespace
