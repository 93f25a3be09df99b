/*
 * Walks a new player from the splash screen through notices, terms, download, movie and name entry
 * to the prologue, and then lets single steps of that way go wrong. Guest extends Journey with the
 * steps that recur, which wait for a text or a working button before they tap, so a test must call
 * them in the order in which the game shows its pages. Troubles are set on the server with Disturb
 * and last until Calm, unless they carry a limit of their own. The checks look at what is on
 * screen, at the requests the server has counted, and at sound and stored settings.
 */
#include <gtest/gtest.h>

#include <thread>

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "engine/base/Files.h"
#include "engine/input/Button.h"
#include "tests/journeys/Journey.h"
#include "ui/OpenScene.h"
#include "ui/shell/LoadingDisplayControl.h"

using namespace rosarium;

namespace {

// Somebody on her way in.
struct Guest : Journey {
    explicit Guest(Vector2 shape = phone, const std::filesystem::path& folder = {}) : Journey(shape, folder) {
        PlayUnseen();
    }

    // The real one goes by the clock on the wall, and would look different each time.
    void PlayStillMovie() {
        auto movies = std::make_shared<ScriptedMoviePlayers>();
        movies->duration = 60;
        // The path is relative, so the tests must run from the folder that holds build, with the
        // content already built.
        movies->picture = DecodePicture(*ReadFile("build/content/backgrounds/castle_gate_dusk.jpg")).pixels;
        game.Keep<Platform>().movies = movies;
    }
    // Pages are painted beside the game.
    void WaitForPage() {
        // Fifty rounds of 20 milliseconds give the painter at least a second of real time, and the
        // frames in between let the game take up the finished page.
        for (int i = 0; i < 50; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            Frame();
        }
    }
    void WaitFor(std::string_view text) {
        Until([&] { return Sees(text); });
        // Text can be seen while its page is still coming in; the extra second lets it come to
        // rest before the next tap.
        Wait(1);
    }
    // A missing node counts as not pressable. A node that is found must have a Button.
    bool CanPress(std::string_view name) {
        Node* node = Find(name);
        return node && node->Get<Button>()->Works();
    }
    void AgreeToTerms() {
        Until([&] { return CanPress("_agreeButton"); });
        Tap("_agreeButton");
    }
    // In place of what stands in the field.
    void EnterName(const std::string& name) {
        Tap("_nameText");
        // From the end of the field, ten backspaces clear a name of up to ten letters. For longer
        // names in these tests the count must grow.
        input.Press(Key::End);
        for (int i = 0; i < 10; ++i) input.Press(Key::Backspace);
        input.Type(name);
        Frame();
        Tap("決める");
    }
    void StartGame() {
        WaitFor("タップして物語をはじめる");
        Tap(Vector2{375, 700});
        ReachScene("DownLoadingScene");
    }
    void SkipMovie() {
        WaitFor("スキップ");
        Tap("スキップ");
        // The question whether to skip needs a moment to appear before it can be answered.
        Wait(0.5);
        Tap("はい");
        Wait(1);
    }
};

class Entry : public testing::TestWithParam<Play::Shape> {};

TEST_P(Entry, LeadsANewPlayerFromTheSplashToThePrologue) {
    auto [name, shape] = GetParam();
    // Stands outside the block below so that the folder outlives the first guest: the second one
    // starts from what was stored there.
    TemporaryFolder folder;
    {
        Guest guest(shape, folder.Path());
        guest.PlayStillMovie();
        // The shape goes into the picture's name, so the runs for different shapes do not
        // overwrite each other's pictures.
        auto look = [&, name = name](const std::string& page) { guest.Picture(page + "-" + name); };
        guest.Frame();
        look("splash");
        guest.ReachScene("TitleScene");
        guest.Wait(1);
        look("title-notice-1");
        guest.Tap({375, 600});
        guest.Wait(1);
        look("title-notice-2");
        guest.WaitFor("同意する");
        // Seeing the button's text does not mean that the page of terms has been painted yet.
        guest.WaitForPage();
        look("title-terms");
        guest.AgreeToTerms();
        guest.WaitFor("庭園への道");
        look("title-connecting");
        guest.WaitFor("タップして物語をはじめる");
        guest.Wait(2);
        look("title");
        guest.StartGame();

        guest.WaitFor("MBのデータ");
        look("download-size");
        guest.Tap("はじめる");
        guest.WaitFor("スキップ");
        look("download-movie");
        guest.SkipMovie();
        guest.WaitFor("次へ");
        look("download");
        // A drag of 400 to the left turns to the next page of the gallery.
        guest.Drag({600, 700}, {200, 700});
        guest.Wait(1);
        look("download-page");
        guest.Tap("次へ");

        guest.ReachScene("NameEntryScene");
        guest.Wait(1);
        look("name");
        guest.EnterName("リリアーナ");
        guest.WaitFor("「リリアーナ」さん");
        look("name-confirm");
        guest.Tap("はい");
        guest.Wait(1);
        look("name-done");
        guest.Tap({375, 500});
        guest.ReachScene("PrologueStoryScene");
        EXPECT_EQ(UserConfig::PlayerName.Get(), "リリアーナ");
    }
    // All is there the next time: no terms, no download, no movie, no name.
    Guest guest(shape, folder.Path());
    // AgreeToTerms is left out on purpose: if the terms came up again, the title would not be
    // reached and the test would fail.
    guest.StartGame();
    guest.WaitFor("次へ");
    // No package is fetched by this guest, so the files must come from the folder that the first
    // one filled.
    EXPECT_EQ(guest.Server().Count("packages/PackageTextureChara/"), 0);
    guest.Tap("次へ");
    guest.ReachScene("PrologueStoryScene");
}

INSTANTIATE_TEST_SUITE_P(, Entry, testing::ValuesIn(Play::shapes));

TEST(EntryTroubles, NobodyAgreesToTermsThatAreNotThere) {
    Guest guest;
    guest.Server().Disturb("web/team_of_service/", {.httpStatus = 503});
    guest.WaitFor("ページを読み込めませんでした");
    guest.Picture("title-terms-failed");
    // Agreeing must stay impossible as long as the page could not be read.
    EXPECT_FALSE(guest.CanPress("_agreeButton"));
    // Must come before the second try, which would otherwise meet the same 503.
    guest.Server().Calm();
    guest.Tap("もう一度読み込む");
    guest.AgreeToTerms();
    guest.WaitFor("タップして物語をはじめる");
}

TEST(EntryTroubles, ADownloadThatBreaksOffLeadsBackToTheTitleAndGoesOnFromThere) {
    Guest guest;
    guest.AgreeToTerms();
    guest.StartGame();
    guest.WaitFor("MBのデータ");
    // Set only after the size is shown, so the way to that question is undisturbed and the
    // packages themselves break off.
    guest.Server().Disturb("packages/", {.cutAfter = 1000});
    guest.Tap("はじめる");
    guest.WaitFor("通信エラー");
    guest.Picture("download-failed");
    EXPECT_FALSE(guest.Sees("次へ"));
    EXPECT_FALSE(guest.TakeErrors().empty());

    guest.Server().Calm();
    guest.Tap("タイトルへ");
    guest.StartGame();
    guest.WaitFor("MBのデータ");
    guest.Tap("はじめる");
    guest.SkipMovie();
    guest.WaitFor("次へ");
}

TEST(EntryTroubles, PackagesThatNobodyOffersHoldNobodyUp) {
    Guest guest;
    // The server's list offers a single package. The guest must come to the next button without
    // being asked about a size and without a movie.
    guest.Server().SetData("manifest/resource", R"({"index": [{"code": "PackageTextureCard"}]})");
    guest.AgreeToTerms();
    guest.StartGame();
    guest.WaitFor("次へ");
    guest.Tap("_rightArrow");
    guest.Wait(2);
    EXPECT_FALSE(guest.Find("_introduce")) << "no band without a caption";
    guest.Tap("次へ");
    guest.ReachScene("NameEntryScene");
}

TEST(EntryTroubles, TheGalleryAnswersAFingerButNotThroughTheMovie) {
    Guest guest;
    auto speaks = [] { return CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Voice); };
    guest.AgreeToTerms();
    guest.StartGame();
    guest.WaitFor("MBのデータ");
    guest.Tap("はじめる");
    guest.WaitFor("スキップ");
    // The same drag turns a page when no movie is playing. Here the first mark must stay lit and
    // no voice may begin.
    guest.Drag({600, 700}, {200, 700});
    guest.Wait(0.5);
    EXPECT_TRUE(guest.Find("_markRow")->Children()[0]->Find("on")->IsActive());
    EXPECT_FALSE(speaks());

    guest.SkipMovie();
    guest.Tap("_rightArrow");
    // Turning the page starts a voice by itself. It is awaited to its end, so that the voice heard
    // at the close can only come from the finger.
    guest.Until(speaks);
    guest.Until([&] { return !speaks(); });
    guest.Wait(1);
    guest.input.Move({375, 700});
    guest.input.SetDown(true);
    guest.Wait(0.3);
    // The figure shrinks to 0.9 while the finger is down and returns to 1 when it is lifted.
    EXPECT_FLOAT_EQ(guest.Find("_charaImage")->Scale().x, 0.9f);
    guest.input.SetDown(false);
    guest.Wait(0.3);
    EXPECT_FLOAT_EQ(guest.Find("_charaImage")->Scale().x, 1);
    EXPECT_TRUE(speaks());
}

TEST(EntryTroubles, LeafingDoesNotWaitForPictures) {
    Guest guest;
    guest.AgreeToTerms();
    guest.StartGame();
    guest.WaitFor("MBのデータ");
    guest.Tap("はじめる");
    guest.SkipMovie();
    guest.WaitFor("次へ");
    // Set after the main download, so that only the gallery's pictures are late: a minute, against
    // the one second each page gets below.
    guest.Server().Disturb("packages/NotPackageTextureDownload/", {.delay = std::chrono::minutes(1)});
    // Takes away the journey's own check for being busy, so that it cannot wait for the late
    // pictures in the game's place.
    guest.isBusy = nullptr;
    for (int page = 1; page <= 2; ++page) {
        guest.Tap("_rightArrow");
        guest.Wait(1);
        // The marks count from 0 and the first page is lit at the start, so the first tap must
        // light mark 1.
        Node& mark = *guest.Find("_markRow")->Children()[page];
        EXPECT_TRUE(mark.Find("on")->IsActive()) << page;
    }
}

TEST(EntryTroubles, ANameThatWillNotDoStaysToBeMended) {
    Guest guest;
    guest.Idle();
    AppSceneManager::Instance().LoadScene("NameEntryScene", false);
    guest.ReachScene("NameEntryScene");
    guest.Wait(1);
    EXPECT_FALSE(guest.CanPress("_submitButton"));
    // In turn: nothing but wide spaces, which counts as empty; seven letters, which are too many;
    // an emoji; something like an address; and a forbidden word.
    for (auto& [name, complaint] : {std::pair{"　\u2003", "1文字以上"},
                                    {"リリアーナひめ", "1文字以上"},
                                    {"リリ😀", "絵文字"},
                                    {"www.a", "URL"},
                                    {"公式リリ", "使用できない言葉"}}) {
        guest.EnterName(name);
        guest.Wait(1);
        EXPECT_TRUE(guest.Sees(complaint)) << name;
        // The refused name stays in the field to be mended, except the one with the emoji, which
        // leaves the field empty.
        EXPECT_EQ(guest.Find("_nameText")->Get<Label>()->Text(),
                  complaint == std::string("絵文字") ? "" : name);
    }
    guest.Picture("name-refused");
    guest.Tap("_nameText");
    guest.input.Type("リ");
    guest.Frame();
    EXPECT_FALSE(guest.Sees("使用できない言葉")) << "that was said of another name";
    // Five names were entered but only two requests were sent, so the other three were turned down
    // without asking the server.
    EXPECT_EQ(guest.Server().Count("user/savename"), 2);
    // Refuses a single request, so the name entered at the end of the test is judged normally
    // again.
    guest.Server().Disturb("user/savename", {.status = "0208", .times = 1});
    guest.EnterName("リリ");
    guest.Wait(1);
    EXPECT_EQ(guest.Scene(), "NameEntryScene") << "also when the server gives no reason";

    // Typing nothing still sends the backspaces and so empties the field for what follows.
    guest.EnterName("");
    guest.Tap("_nameText");
    guest.input.Compose("ヨリ");  // the input method still asks whether it means that
    guest.Frame();
    guest.Tap("決める");
    guest.WaitFor("「ヨリ」さん");
}

// The waits add up to 1.5 and 2.3 seconds, and the taps take the rest. The first press falls
// within the two seconds and must do nothing; the second comes after them and must bring the
// question back.
TEST(EntryTroubles, TheTitlesButtonsRestForTwoSeconds) {
    Guest guest;
    guest.AgreeToTerms();
    guest.WaitFor("データ再取得");
    guest.Tap("データ再取得");
    guest.Wait(0.7);
    guest.Tap("いいえ");
    for (bool asksAgain : {false, true}) {  // after 1.6 and 2.5 seconds
        guest.Wait(0.8);
        guest.Tap("データ再取得");
        EXPECT_EQ(guest.Sees("いいえ"), asksAgain);
    }
}

TEST(EntryTroubles, NextClosesTheCurtainBeforeItWaitsForHerStatus) {
    Journey guest(JourneySetup{});
    // Holds back whatever request has the player's status among its actions, which keeps the scene
    // waiting for as long as the test likes.
    guest.Line().holdsBack = [](const HttpRequest& request) {
        return std::ranges::count(Line::ActionsOf(request), "user/statusmin") > 0;
    };
    // The curtain belongs to the lasting root, so the reference stays good while scenes change.
    auto& curtain = *guest.game.LastingRoot().GetBelow<LoadingDisplayControl>();
    OpenScene("DownLoadingScene");
    ASSERT_TRUE(guest.Until([&] { return guest.Line().IsHolding(); }));

    // No finger gets this far ahead of the answer, so the curtain and the button are worked by hand.
    UIManager::Instance().FadeIn();
    ASSERT_TRUE(guest.Until([&] { return curtain.IsOpen(); }));
    guest.game.SceneRoot().Find("_nextButton")->Get<Button>()->onClick();
    guest.Wait(1);
    // The answer is still held back here. A curtain that closed only after the answer would still
    // be open.
    EXPECT_FALSE(curtain.IsOpen());
    // With the predicate emptied nothing is held back any more, and the way to the next scene is
    // free.
    guest.Line().holdsBack = {};
    EXPECT_TRUE(guest.ReachScene("MyPageScene"));
}

TEST(EntryTroubles, TheTitleLeadsToTheMovieAndBackAndFetchesAllDataAgain) {
    Guest guest;
    guest.AgreeToTerms();
    guest.WaitFor("データ再取得");
    guest.Tap("オープニング");
    auto isMute = [] { return CoreManager::Instance().Sound().Volume().IsMute(); };
    EXPECT_TRUE(guest.Until(isMute)) << "nothing sounds before the movie does";
    guest.WaitFor("スキップ");
    EXPECT_TRUE(guest.Until([&] { return !isMute(); }));
    guest.SkipMovie();
    guest.ReachScene("TitleScene");
    guest.Frame();
    // Coming back from the movie must not show the notices of the first visit again.
    EXPECT_FALSE(guest.Find("_notice"));

    guest.WaitFor("データ再取得");
    guest.Tap("データ再取得");
    guest.Wait(1);
    guest.Tap("はい");
    bool isHeld = false;
    // Wraps the journey's check, which is asked again and again while it waits, to notice whether
    // input was ever switched off. The old check is copied before the new one is assigned;
    // otherwise it would end up calling itself.
    guest.isBusy = [&, isBusy = guest.isBusy] {
        isHeld |= !guest.input.IsOn();
        return isBusy();
    };
    guest.WaitFor("データを消しました");
    EXPECT_TRUE(isHeld) << "nobody can begin the game while its data vanishes";
    guest.Picture("title-deleted");
    guest.Tap("OK");
    // With the data gone, the player is asked about the download once more.
    guest.WaitFor("MBのデータ");
}

}  // namespace
