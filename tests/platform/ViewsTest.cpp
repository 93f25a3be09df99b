/*
 * Shows the movie and web views in a played game whose platform is scripted, so the test sets what
 * the player or page does and reads what it was asked. Input and events travel only when a frame
 * is played, which is why frames stand between the steps. The fixture puts the platform into the
 * game before a view is shown.
 */
#include <gtest/gtest.h>

#include "engine/loop/Loop.h"
#include "platform/ScriptedPlatform.h"
#include "platform/movie/MovieView.h"
#include "platform/web/WebView.h"
#include "tests/Play.h"

namespace engine {
namespace {

struct ViewsTest : testing::Test {
    Play play;
    std::shared_ptr<ScriptedPlatform> platform = Platform::Scripted();
    ViewsTest() { play.game.Keep<Platform>(platform); }
};

TEST_F(ViewsTest, MovieStandsStillWhenItCannotBeSeen) {
    platform->players->duration = 1;
    auto& view = *play.Show("MovieView { size: 100 100 }").Get<MovieView>();
    int ends = 0;
    view.onEnd.Subscribe(view, [&] { ++ends; });
    view.Open("opening.webm");
    view.Play();
    play.Wait(0.5);
    double position = view.Position();
    EXPECT_NEAR(position, 0.5, 0.1);

    // Half a second of the movie is left, so any of these three waits of one second would end it
    // if the pause, the inactive node or the paused app did not hold it.
    view.SetPaused(true);
    play.Wait(1);
    view.SetPaused(false);
    view.GetNode().SetActive(false);
    play.Wait(1);
    view.GetNode().SetActive(true);
    play.game.Keep<AppEvents>().onPause(true);
    play.Wait(1);
    play.game.Keep<AppEvents>().onPause(false);
    EXPECT_NEAR(view.Position(), position, 0.1);

    play.Wait(1);
    // Pausing and resuming after the end must neither start the movie again nor announce its end
    // twice.
    view.SetPaused(true);
    view.SetPaused(false);
    play.Wait(0.1);
    EXPECT_EQ(view.State(), MovieState::Finished);
    EXPECT_EQ(ends, 1);
}

TEST_F(ViewsTest, MovieTellsOnceThatItDoesNotPlay) {
    platform->players->failure = "no such file";
    auto& view = *play.Show("MovieView { size: 100 100 }").Get<MovieView>();
    std::vector<std::string> errors;
    view.onError.Subscribe(view, [&](const std::string& reason) { errors.push_back(reason); });
    view.Open("opening.webm");
    view.Play();
    // Several frames, because the failure lasts and must still be told only once.
    play.Frame(3);
    EXPECT_EQ(errors, std::vector<std::string>{"no such file"});
    EXPECT_EQ(play.TakeErrors().size(), 1);
}

TEST_F(ViewsTest, PageGetsWhatFallsOnItsRectangle) {
    // 300 x 200 units in the middle of a screen of 750 x 1334 pixels.
    auto& view = *play.Show("WebView { size: 300 200 }").Get<WebView>();
    view.Load("http://site.test/");
    ScriptedPage& page = *platform->pages->pages.at(0);
    EXPECT_EQ(page.settings.width, 300);
    EXPECT_EQ(page.settings.density, 2);

    // The view's left edge is at 375 - 150 = 225 and its top at 667 + 100 = 767. The screen counts
    // upwards and the page downwards, so 235, 747 becomes 10, 20, and the drag's end at 700
    // becomes 67.
    play.Tap({375 - 150 + 10, 667 + 100 - 20});
    play.Drag({375, 667}, {375, 700}, 1);
    play.input.Turn(-1);
    play.Frame();
    EXPECT_EQ(page.input, (std::vector<std::string>{"down 10 20", "up 10 20", "down 150 100", "move 150 67",
                                                    "up 150 67", "scroll 0 120"}));

    // Typing goes to the page while one of its text fields has the cursor.
    page.input.clear();
    // No field has the cursor yet, so this letter must not reach the page.
    play.input.Type("a");
    play.Frame();
    page.events.push_back({WebEvent::Kind::Keyboard, {}, {}, 1});
    play.Frame();
    play.input.Type("b");
    play.Frame();
    EXPECT_EQ(page.input, std::vector<std::string>{"type b"});

    view.SetVisibility(false);
    EXPECT_FALSE(page.visible);
    page.input.clear();
    play.Tap({375, 667});
    EXPECT_TRUE(page.input.empty());

    // The handler destroys the view while its events are being handed out. The message behind it
    // must find no view to call, and the page must be closed along with it.
    view.onLoaded.Subscribe(view, [&](const std::string&) { view.GetNode().Destroy(); });
    page.Loaded();
    page.Say("too late");
    play.Frame(2);
    EXPECT_FALSE(page.open);
}

}  // namespace
}  // namespace engine
