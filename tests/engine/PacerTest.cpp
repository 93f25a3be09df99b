/*
 * Counts drawings while a Pacer runs a game held to one frame per second, showing that hurried
 * frames in between update the changed game without drawing it.
 */
#include <gtest/gtest.h>

#include <chrono>

#include "engine/loop/Loop.h"
#include "tests/Play.h"

namespace engine {
namespace {

TEST(Pacer, PutsUndrawnFramesBetweenOnlyWhileSomebodyHurries) {
    Play play({16, 16});
    Pace& pace = play.game.Keep<Pace>();
    pace.framesPerSecond = 1;
    bool hurries = true;
    play.game.At(Game::Phase::Input, [&] {
        play.game.MarkChanged();
        if (hurries) pace.hurries = true;
    });
    play.Frame();  // the first drawing takes long
    const int drawn = play.stage.DrawnFrames();
    auto begin = std::chrono::steady_clock::now();
    Pacer pacer(play.game);
    auto run = [&] {
        pacer.WaitForFrame();
        pacer.Frame();
        return play.stage.DrawnFrames() - drawn;
    };

    EXPECT_EQ(run(), 1);
    EXPECT_EQ(run(), 1);
    hurries = false;
    EXPECT_EQ(run(), 1);
    // The fourth run waits for the next drawing, so at least a second has passed since begin.
    EXPECT_EQ(run(), 2);
    EXPECT_GE(std::chrono::steady_clock::now() - begin, std::chrono::seconds(1));
}

}  // namespace
}  // namespace engine
