/*
 * Checks routines and tweens by stepping a game frame by frame. The fixture's small routines
 * append a letter to `told` as they pass certain points, so one string shows both what ran and in
 * which order. Tests start them on an Actor, which owns them, and advance time with Frame().
 * Waiting, stopping, the owner's end and errors are each followed to the point where the waiter
 * goes on or nothing is left running.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

using namespace engine;

namespace {

class Actor : public Component {};
REGISTER_COMPONENT(Actor);

class RoutineTest : public testing::Test {
  protected:
    Game game;
    Actor& actor = game.SceneRoot().AddChild().Add<Actor>();
    std::string told;

    Routine<int> Inner() {
        told += "i";
        co_await NextFrame();
        co_return 42;
    }
    Routine<> Outer() {
        told += "o";
        int answer = co_await Inner();
        told += std::to_string(answer);
    }
    // Waits a frame first, so the error arises in the frame and not inside StartRoutine().
    Routine<> Fail() {
        co_await NextFrame();
        throw std::runtime_error("oh");
    }
    Routine<> FailToWait() {
        // The first check passes quietly and the second throws, so the error comes from the
        // condition while the routine is already waiting.
        co_await Until([first = true]() mutable {
            if (!std::exchange(first, false)) throw std::runtime_error("dear");
            return false;
        });
    }
    Routine<> WaitFor(RoutineHandle other) {
        co_await other;
        told += "w";
    }
    Routine<> Pause(float seconds) {
        co_await Seconds(seconds);
        told += "s";
    }
    // Goes on when the longer pause is over. With frames of 0.1 the first ends in frame one and
    // the second in frame three, at 0.3.
    Routine<> Both() {
        co_await All(Pause(0.1f), Pause(0.25f));
        told += "b";
    }
};

TEST_F(RoutineTest, TheFirstStepRunsInsideTheCall) {
    auto handle = actor.StartRoutine(Outer());
    EXPECT_EQ(told, "oi");
    game.Frame(0.1);
    EXPECT_EQ(told, "oi42");
    EXPECT_FALSE(handle.IsRunning());
}

// The told string is just w: the pause of ten seconds was cut off before its s, and the routine
// waiting for it went on instead of hanging.
TEST_F(RoutineTest, EndsWithItsOwnerAndWhoeverWaitsGoesOn) {
    Actor& other = game.SceneRoot().AddChild().Add<Actor>();
    auto handle = actor.StartRoutine(Pause(10));
    other.StartRoutine(WaitFor(handle));
    game.Frame(0.1);
    actor.GetNode().SetActive(false);
    game.Frame(0.1);
    EXPECT_TRUE(handle.IsRunning()) << "it goes on while its owner is hidden";
    actor.GetNode().Destroy();
    game.Frame(0.1);
    EXPECT_EQ(told, "w");
    EXPECT_EQ(game.AllRoutines().Count(), 0u);
}

TEST_F(RoutineTest, WaitsInGameTimeAndForSeveralAtOnce) {
    actor.StartRoutine(Both());
    // Uncapped, five seconds would end both pauses at once; the single s shows that they did not.
    game.Frame(5);  // counts as a tenth of a second
    EXPECT_EQ(told, "s");
    game.Frame(0.1);
    game.Frame(0.1);
    game.Frame(0.1);
    EXPECT_EQ(told, "ssb");
}

TEST_F(RoutineTest, WaitsForAConditionNoLongerThanItsPatience) {
    struct {
        int framesUntilItHolds;
        const char* told;  // a letter a frame, the first at once
    } cases[] = {{0, "y"}, {1, ".y"}, {2, "..y"}, {3, "..n"}};
    for (auto [frames, expected] : cases) {
        told.clear();
        int left = frames;
        auto wait = [&]() -> Routine<> {
            // The condition is asked before the patience. In the third case it holds at 0.2, past
            // the 0.15 allowed, and still counts as met; in the fourth it does not hold at 0.2,
            // and the wait gives up.
            told += co_await Until([&] { return left <= 0; }, 0.15) ? "y" : "n";
        };
        // `left` falls before the frame runs, so the routine sees the new value in that frame.
        // With 1 to go: a dot, down to 0, and the frame adds y. With 0 the routine ends inside
        // StartRoutine() and the body never runs.
        for (auto handle = actor.StartRoutine(wait()); handle.IsRunning(); --left, game.Frame(0.1))
            told += ".";
        EXPECT_EQ(told, expected) << frames;
    }
}

TEST_F(RoutineTest, TakesTheResultOfWorkAndCancelsItWhenItEnds) {
    Workers workers(0);
    auto wait = [&](std::string text) -> Routine<> {
        // The work notes a w when it runs and returns the text, which the routine adds when it
        // resumes. `told` has no lock, so the work must not run at the same time as the test.
        told += co_await workers.Run([&told = told, text] { return (told += "w"), text; });
    };
    actor.StartRoutine(wait("a"));
    // Stopped at once: neither its w nor its b may appear.
    actor.StartRoutine(wait("b")).Stop();
    game.Frame(0.1);
    workers.Deliver();
    EXPECT_EQ(told, "w");
    // Delivering does not resume the routine; that takes the next frame.
    game.Frame(0.1);
    EXPECT_EQ(told, "wa");
}

TEST_F(RoutineTest, TheNextFrameIsTheNextOneFromWhereverItIsAskedFor) {
    // `told` is a parameter and not a capture, because the routine outlives the handler that
    // starts it.
    auto wait = [](std::string& told) -> Routine<> {
        co_await NextFrame();
        told += "n";
        co_await EndOfFrame();
        told += "e";
    };
    bool asked = false;
    game.At(Game::Phase::Input, [&] {
        // Asked in the Input phase, early in a frame, when a careless wait could still end in that
        // same frame. It has to last until the second one, where EndOfFrame() then follows
        // directly.
        if (!std::exchange(asked, true)) actor.StartRoutine(wait(told));
    });
    game.Frame(0.1);
    EXPECT_EQ(told, "");
    game.Frame(0.1);
    EXPECT_EQ(told, "ne");
}

TEST_F(RoutineTest, SeveralEndWithTheOneThatWaitsForThem) {
    auto both = actor.StartRoutine(Both());
    both.Stop();
    game.Frame(0.1);
    game.Frame(0.1);
    EXPECT_EQ(told, "s") << "the first was due in the frame in which they ended";
    // Two frames make 0.2, short of the second pause's 0.25, so its missing s proves nothing. The
    // count shows that it has ended and is not still waiting.
    EXPECT_EQ(game.AllRoutines().Count(), 0u);
}

TEST_F(RoutineTest, AnErrorEndsOnlyItsRoutine) {
    std::vector<std::string> logged;
    LogListener listener(
        [&](LogLevel, std::string_view, std::string_view text) { logged.emplace_back(text); });
    // The errors are logged in the order of these starts, and the third routine still gets its 42.
    actor.StartRoutine(Fail());
    actor.StartRoutine(FailToWait());
    actor.StartRoutine(Outer());
    game.Frame(0.1);
    EXPECT_EQ(told, "oi42");
    EXPECT_THAT(logged,
                testing::ElementsAre("a routine failed: oh", "what a routine waits for failed: dear"));
}

TEST_F(RoutineTest, ATweenEndsWithItsTargetAndCanBeFinished) {
    Node& node = actor.GetNode();
    bool called = false;
    Tween::Handle handle;
    // Begins the tween inside a frame, so that part of the frame's time lies before it. The flag
    // keeps later frames from beginning it again.
    game.At(Game::Phase::Input, [&, begun = false]() mutable {
        if (std::exchange(begun, true)) return;
        handle = Tween(node)
                     .Move({100, 0}, 1, Ease::Linear)
                     .Wait(1)
                     .Call([&] {
                         called = true;
                         // Replaces `handle` while Finish() may be running on it, and the new
                         // tween must not be finished along with the old.
                         handle = Tween(node).Move({}, 1).Play();
                     })
                     .Play();
    });
    game.Frame(5);
    EXPECT_EQ(node.AnchoredPosition().x, 0) << "the time before it began does not count";
    // Five frames of 0.1 are half of the linear second, so x is 50 of 100.
    for (int i = 0; i < 5; ++i) game.Frame(0.1);
    EXPECT_NEAR(node.AnchoredPosition().x, 50, 0.01f);
    // Jumps over the rest of the move and the wait, and runs the call on the way.
    handle.Finish();
    EXPECT_EQ(node.AnchoredPosition().x, 100);
    EXPECT_TRUE(called);
    EXPECT_TRUE(handle.IsPlaying()) << "the one that follows has just begun";
    handle.Stop();

    // A loop has no end of its own, so only the end of its target can stop it.
    auto endless = Tween(node).Turn(90, 0.1f).Loop().Play();
    game.Frame(0.1);
    node.Destroy();
    game.Frame(0.1);
    EXPECT_FALSE(endless.IsPlaying());

    Node& own = game.SceneRoot().AddChild();
    // One round takes 0.02, so a frame of 0.1 has room for five. The call destroys the target in
    // the first, and the tween must not go on to the next move.
    Tween(own).Move({9, 9}, 0.01f).Call([&] { own.Destroy(); }).Move({}, 0.01f).Loop().Play();
    game.Frame(0.1);
    EXPECT_TRUE(game.SceneRoot().Children().empty());
}

}  // namespace
