/*
 * Checks that a round banner is requested and parsed, and that its picture is loaded into an
 * image, with a scripted platform in place of the network. The fixture sends HTTP requests to
 * Answer, which reads reply, isSilent and picture at the moment of the call, so a test changes
 * these between two runs. Routines advance only while the play runs frames, so each check comes
 * after a wait for the routine to end.
 */
#include "core/net/Fetch.h"
#include "home/BvRoundBannerRequest.h"
#include "platform/ScriptedPlatform.h"
#include "tests/Play.h"

using namespace rosarium;

namespace {

class BvRoundBanner : public testing::Test {
  protected:
    BvRoundBanner() {
        play.game.Keep<Platform>(platform);
        play.game.At(Game::Phase::Deliver, [this] { platform->Deliver(0); });
        platform->server->answer = [this](const HttpRequest& request) { return Answer(request); };
    }

    // The picture's address is matched first, so isSilent and reply shape the banner's data but
    // not its picture. Status 0 stands for no answer at all.
    HttpReply Answer(const HttpRequest& request) {
        if (request.url.find("/moon.png") != std::string::npos) return picture;
        return {.status = isSilent ? 0 : 200, .body = reply};
    }
    // T needs a default value, because the result exists before the routine runs and is
    // overwritten once the routine has its answer.
    template <class T>
    T Await(Routine<T> routine, double seconds = 30) {
        T result{};
        auto run = [&](Routine<T> asked) -> Routine<> { result = co_await std::move(asked); };
        RoutineHandle running =
            play.game.AllRoutines().Start(play.game.LastingRoot(), run(std::move(routine)));
        play.Until([&] { return !running.IsRunning(); }, seconds);
        return result;
    }

    Play play;
    std::shared_ptr<ScriptedPlatform> platform = Platform::Scripted();
    std::string reply;
    bool isSilent = false;
    HttpReply picture{.status = 404};
};

TEST_F(BvRoundBanner, IsThereWhenAllItsTextsAre) {
    const std::pair<const char*, bool> cases[] = {
        {R"({"content": {"code": "moon", "round_img_url2": "https://p/moon.png", "round_text": "Letters"}})",
         true},
        {R"({"content": {"code": "moon", "round_img_url2": "https://p/moon.png", "round_text": ""}})", false},
        {R"({"code": "moon"})", false},
        {"<html>", false},
    };
    for (auto& [text, isThere] : cases) {
        reply = text;
        auto banner = Await(BvRoundBannerRequest::RequestRoundBanner("https://promotion/"));
        EXPECT_EQ(banner.NonEmpty(), isThere) << text;
    }
    // Only the start of the address is compared, since the value after _rnd= is not fixed.
    EXPECT_TRUE(platform->server->requests[0].url.starts_with(
        "https://promotion/round/get/shuffle.json?content=zor&platform=gl&t=false&_rnd="));
    isSilent = true;
    EXPECT_FALSE(Await(BvRoundBannerRequest::RequestRoundBanner("https://promotion/"), 10.5).NonEmpty());
    play.TakeErrors();
}

TEST_F(BvRoundBanner, ShowsAPictureOnlyWhenThereIsOne) {
    Image& image = play.Canvas().AddChild("banner").Add<Image>();
    auto load = [&] {
        RoutineHandle running = image.StartRoutine(
            BvRoundBannerRequest::DownloadRoundBannerImage("https://p/moon.png", Ref<Image>(image)));
        play.Until([&] { return !running.IsRunning(); });
        return image.GetNode().IsActive();
    };
    // The picture still has its initial status 404 here, so the image's node must end up inactive.
    EXPECT_FALSE(load());
    auto png = EncodePng(Pixels(6, 4));
    picture = {.status = 200, .body = std::string(png.begin(), png.end())};
    EXPECT_TRUE(load());
    EXPECT_EQ(image.GetSprite()->Size(), Vector2(6, 4));
    // The address stays the same while the size goes from 6x4 to 8x4, so showing a kept copy of
    // the first picture would fail.
    png = EncodePng(Pixels(8, 4));
    picture.body = std::string(png.begin(), png.end());
    EXPECT_TRUE(load());
    EXPECT_EQ(image.GetSprite()->Size(), Vector2(8, 4)) << "the other game has changed it";
}

}  // namespace
