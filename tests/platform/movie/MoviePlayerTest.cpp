/*
 * Plays a small real movie on the desktop player and looks at its states, clock and pictures. The
 * player moves only when it is updated, so each wait is a loop of frames that sleep, update and
 * keep the newest picture. Opening is not finished on return: a test waits for a state before it
 * relies on it.
 */
#include <gtest/gtest.h>

#include <thread>

#include "platform/Folders.h"
#include "platform/movie/MoviePlayer.h"

namespace engine {
namespace {

using namespace std::chrono_literals;

// Four tenths of a second red, as long blue, with sound; 48 x 64 pixels.
const std::filesystem::path RedThenBlue = "tests/platform/movie/red-then-blue.webm";

struct MoviePlayerTest : testing::Test {
    std::unique_ptr<MoviePlayer> player = MakeDesktopMoviePlayers(true)->Make();
    Pixels shown;

    // The sleep and the time told to the player are the same 5 ms, so both clocks agree. Without a
    // new picture the last one stays.
    void Frame() {
        std::this_thread::sleep_for(5ms);
        player->Update(0.005f);
        if (const Pixels* picture = player->NewPicture()) shown = *picture;
    }
    // Gives up after 20 seconds or on an unexpected error. The state is looked at first, so
    // waiting for Failed works although Error is then filled. A failed assertion leaves only this
    // method, not the test.
    void Await(MovieState state) {
        for (auto end = std::chrono::steady_clock::now() + 20s; player->State() != state; Frame()) {
            ASSERT_EQ(player->Error(), "");
            ASSERT_LT(std::chrono::steady_clock::now(), end);
        }
    }
    bool Shows(bool red, bool blue) {
        if (shown.width != 48 || shown.height != 64) return false;
        // One pixel in the middle is enough for an even picture. The limit of 200 leaves room for
        // what compression does to the colours.
        const uint8_t* centre = shown.At(24, 32);
        return (centre[0] > 200) == red && (centre[2] > 200) == blue && centre[3] == 255;
    }
};

TEST_F(MoviePlayerTest, PlaysToTheEndAndOnceMore) {
    player->Open(RedThenBlue);
    Await(MovieState::Ready);
    // The first picture must be there before anything plays.
    EXPECT_TRUE(Shows(true, false));
    EXPECT_NEAR(player->Duration(), 0.8, 0.05);

    player->Play();
    Await(MovieState::Finished);
    EXPECT_TRUE(Shows(false, true));
    EXPECT_NEAR(player->Position(), 0.8, 0.15);

    // Play after the end starts from the beginning, so the position falls from about 0.8 to below
    // 0.6.
    player->Play();
    Await(MovieState::Playing);
    EXPECT_LT(player->Position(), 0.6);
    player->Stop();
    EXPECT_EQ(player->State(), MovieState::Empty);
}

TEST_F(MoviePlayerTest, StandsStillWhilePaused) {
    player->Open(RedThenBlue);
    player->Play();
    Await(MovieState::Playing);
    player->Pause();
    // These frames give the pause time to take effect; only then is the position taken that must
    // not move.
    for (int i = 0; i < 20; ++i) Frame();
    EXPECT_EQ(player->State(), MovieState::Paused);
    double position = player->Position();
    for (int i = 0; i < 20; ++i) Frame();
    EXPECT_EQ(player->Position(), position);
    player->Play();
    Await(MovieState::Finished);
}

TEST_F(MoviePlayerTest, TellsWhatItCannotPlay) {
    TemporaryFolder folder;
    std::filesystem::path noMovie = folder.Path() / "no.webm";
    WriteFileSafely(noMovie, "text");
    for (const std::filesystem::path& file : {folder.Path() / "missing.webm", noMovie, folder.Path()}) {
        player->Open(file);
        // Play comes before the file is ready, so the wish has to be remembered or refused without
        // harm to the failure.
        player->Play();
        Await(MovieState::Failed);
        EXPECT_FALSE(player->Error().empty());
    }
    // And goes on with the next one.
    player->Open(RedThenBlue);
    // Await checks Error before its first frame, so Open itself must already have cleared the last
    // failure.
    Await(MovieState::Ready);
    EXPECT_EQ(player->Error(), "");
}

}  // namespace
}  // namespace engine
