/*
 * Plays the prologue on a simulated phone against the local server, from the first start to the
 * choice of a partner. Reader wraps a Journey with the steps these tests share: coming through the
 * title or opening the prologue directly, turning pages up to a given text and answering. The
 * tests then check the text, the counts of server requests and the stored TicketProgression, which
 * is what lets the prologue continue after a restart and which has to be gone once it is over.
 */
#include <gtest/gtest.h>

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/services/BvRoundManager.h"
#include "core/store/TicketProgression.h"
#include "core/store/UserConfig.h"
#include "engine/input/Button.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

// Somebody who reads the prologue.
struct Reader : Journey {
    // With a folder given, a second Reader on the same folder finds what the first one stored; the
    // tests of resuming rely on that.
    explicit Reader(Vector2 screen = phone, const std::filesystem::path& folder = {})
        : Journey(screen, folder) {
        PlayUnseen();
    }

    // The whole way from the first start on.
    void ComeThroughTheTitle() {
        WaitFor("同意する");
        // The text appears before the button accepts a tap, so waiting for the text alone would
        // tap too early.
        Until([&] { return Find("_agreeButton")->Get<Button>()->IsInteractable(); });
        Tap("_agreeButton");
        WaitFor("タップして物語をはじめる");
        TurnPage();
        WaitFor("MBのデータ");
        Tap("はじめる");
        WaitFor("スキップ");
        Tap("スキップ");
        Wait(1);
        Tap("はい");
        WaitFor("次へ");
        Tap("次へ");
        ReachScene("NameEntryScene");
        Wait(1);
        Tap("_nameText");
        input.Type("リリアーナ");
        Wait(1);
        Tap("決める");
        WaitFor("「リリアーナ」さん");
        Tap("はい");
        Wait(1);
        TurnPage();
        WaitFor("物語の読みかた");
    }
    // For tests of what is in there.
    void OpenPrologue() {
        // Takes the place of the title and the name entry: it starts the request for the round ids
        // and sets the name that the story uses. LoadScene comes last and is not waited for, so a
        // test can still change the server or the stored progress before its next wait.
        Idle();
        (void)game.AllRoutines().Start(game.LastingRoot(),
                                       CoreManager::Instance().BvRoundManager().StartRequestBvRoundIds());
        Wait(1);
        UserConfig::PlayerName.Set("リリアーナ");
        AppSceneManager::Instance().LoadScene("PrologueStoryScene", false);
    }

    std::string Message() {
        // Gives an empty text when there is no message node or label, as on the title page, so
        // tests can compare without checking first.
        Node* message = Find("_message");
        Label* label = message ? message->Get<Label>() : nullptr;
        return label ? label->Text() : "";
    }
    void WaitFor(std::string_view text) {
        // The further second after the text has appeared lets the page come to rest before the
        // next tap.
        Until([&] { return Sees(text); }, 300);
        Wait(1);
    }
    // Taps a point of the screen and not a node, so it also works while the window and the bar are
    // hidden.
    void TurnPage() { Tap(Vector2{375, 700}); }
    void ReadTo(std::string_view text) {
        // Stops after 500 taps, so a text that never comes fails in WaitFor instead of looping
        // forever.
        for (int taps = 0; !Sees(text) && taps < 500; ++taps) TurnPage();
        WaitFor(text);
    }
    void Begin() {
        OpenPrologue();
        WaitFor("物語の読みかた");
        Tap("読む");
        Wait(1);
    }
    // Tapping an answer merely selects it; the second tap confirms it.
    void Answer(std::string_view answer) {
        Tap(answer);
        Tap("決める");
        Wait(1);
    }
    bool MayChoosePartner() {
        // The partner scene in the history is the sign that the prologue has been left for good.
        return AppSceneManager::Instance().GetSceneHistory("ChangePartnerScene") != nullptr;
    }
};

TEST(Prologue, IsReadByTaps) {
    Reader reader;
    reader.ComeThroughTheTitle();
    reader.Picture("prologue-usage");
    EXPECT_EQ(reader.Server().Count("user/gamestart"), 1) << "the title's reply is kept";
    // The title page of the story carries no message yet.
    EXPECT_EQ(reader.Message(), "");
    reader.Tap("読む");
    reader.ReadTo("「少しだけ」と答える");
    reader.Picture("prologue-choice");
    reader.Answer("「少しだけ」と答える");
    EXPECT_TRUE(reader.Message().starts_with("言いおわる前に、")) << reader.Message();

    reader.ReadTo("つづきを読む");
    reader.Picture("prologue-complete-1");
    EXPECT_EQ(reader.Server().Count("story/completeticket"), 1);
    reader.Tap("つづきを読む");
    reader.WaitFor("つぼみの歌");
    reader.ReadTo("つぼみに、ふれる");
    reader.Answer("つぼみに、ふれる");
    reader.ReadTo("パートナーを選ぶ");
    reader.Picture("prologue-complete-2");
    // Behind the second and last ticket there is nothing left to skip or to resume, so the button
    // and the stored place are both gone before she taps on.
    EXPECT_FALSE(reader.Find("_skipButton"));
    EXPECT_FALSE(TicketProgression::Load());
    reader.Tap("パートナーを選ぶ");
    reader.Wait(2);
    EXPECT_EQ(reader.Server().Count("story/completeticket"), 2);
    EXPECT_TRUE(reader.MayChoosePartner());
}

TEST(Prologue, ReadsItselfInAutoModeButForAnswersAndTheLastLine) {
    Reader reader;
    reader.ComeThroughTheTitle();
    reader.Tap("読む");
    reader.Wait(1);
    reader.Tap("_autoModeToggle");
    reader.WaitFor("「平気です」と笑う");
    // The phone must not fall asleep while the pages turn by themselves.
    EXPECT_EQ(reader.Phone().SleepTimeout(), Device::neverSleep);
    reader.Answer("「平気です」と笑う");
    reader.WaitFor("ゆっくりと首をかしげた");
    // Ten seconds on, the last line still waits for a tap, and the phone may sleep again.
    reader.Wait(10);
    EXPECT_EQ(reader.Phone().SleepTimeout(), Device::systemSleep);
    reader.ReadTo("つづきを読む");
    reader.Tap("つづきを読む");
    reader.WaitFor("つぼみの歌");
    // Switched on again for the second ticket, which it reads up to the next question.
    reader.Tap("_autoModeToggle");
    reader.WaitFor("咲くまで、待つ");
    reader.Answer("咲くまで、待つ");
    reader.WaitFor("わたしは少し笑って");
    reader.ReadTo("パートナーを選ぶ");
    EXPECT_EQ(reader.Server().Count("story/completeticket"), 2);
}

// Every kind of page, in the screen shapes that the other tests do not show.
TEST(Prologue, LooksRightOnEveryScreen) {
    // The first pair fixes the element type, so the second can be a plain braced list.
    for (auto& [shape, name] : {std::pair{Play::tallPhone, "tall"}, {Play::tablet, "tablet"}}) {
        Reader reader(shape);
        auto look = [&](const std::string& page) { reader.Picture("prologue-" + page + "-" + name); };
        reader.Begin();
        look("title");
        reader.ReadTo("「少しだけ」と答える");
        look("choice");
        reader.Answer("「少しだけ」と答える");
        reader.ReadTo("ロザリウムへようこそ");
        look("message");
        reader.ReadTo("つづきを読む");
        look("complete");
    }
}

TEST(Prologue, WaitsWhileTheReaderLooksElsewhere) {
    Reader reader;
    reader.Begin();
    reader.ReadTo("あなたですか");
    reader.ReadTo("まさか");
    // Auto mode goes on from here, and the message has to survive ten seconds each behind the log,
    // the menu and the question of the back key.
    std::string message = reader.Message();
    reader.Tap("_autoModeToggle");
    reader.Tap("_log");
    reader.Wait(10);
    reader.Picture("story-log");
    EXPECT_TRUE(reader.Sees("あの庭は、もうどこにもないのに。"));
    EXPECT_TRUE(reader.Sees("リリアーナ"));
    reader.Tap("_back");
    reader.Wait(0.3);
    reader.Tap("_menu");
    reader.Wait(1);
    // The drag of 300 reaches the end of the slider, which stores the text speed 5.
    reader.Drag(*reader.Find("_textSpeed")->Find("knob"), {300, 0});
    reader.Wait(10);
    reader.Tap("close");
    reader.Wait(0.3);
    EXPECT_EQ(UserConfig::StoryTextSpeed.Get(), 5);
    UIManager::Instance().OnBackKey();
    reader.Wait(10);
    EXPECT_EQ(reader.Message(), message);
    reader.Tap("いいえ");
    reader.Wait(0.3);

    // The first tap ends auto mode, the next one turns the page.
    reader.TurnPage();
    message = reader.Message();
    reader.Wait(10);
    EXPECT_EQ(reader.Message(), message);
    reader.Tap("_hide");
    reader.Wait(10);
    EXPECT_FALSE(reader.Find("_window"));
    EXPECT_FALSE(reader.Find("_bar"));
    // While the window is hidden, the first tap brings it back with the same message, and the
    // second one turns the page.
    reader.TurnPage();
    EXPECT_EQ(reader.Message(), message);
    reader.TurnPage();
    EXPECT_NE(reader.Message(), message);
}

TEST(Prologue, GoesOnWhereItWasLeft) {
    // Declared outside the block, so the folder outlives the first reader, who is destroyed before
    // the second one starts on it.
    TemporaryFolder phone;
    {
        Reader reader(Play::phone, phone.Path());
        reader.Begin();
        reader.ReadTo("「少しだけ」と答える");
        reader.Answer("「少しだけ」と答える");
        reader.ReadTo("ロザリウムへようこそ");
    }
    Reader reader(Play::phone, phone.Path());
    reader.OpenPrologue();
    reader.WaitFor("しおり");
    reader.Tap("つづきから");
    reader.WaitFor("ロザリウムへようこそ");
    reader.Picture("prologue-resumed");
    // The music started before the bookmark, so it has to be restored along with the place.
    EXPECT_TRUE(CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Bgm, "BUILDIN_BGM/1005"));
}

TEST(Prologue, GoesOnAlthoughItsPicturesAreOnOfferNowhere) {
    Reader reader;
    reader.OpenPrologue();
    reader.Server().SetData("manifest/resource", R"({"index": [{"code": "PackageTextureCard"}]})");
    // Saved before the first wait, so the scene already finds a place to resume. The manifest
    // above names a package without saying anything else about it, and the bookmark page still has
    // to appear.
    TicketProgression{StoryKind::Prologue, "1", "prologue_1", "", 1}.Save();
    reader.WaitFor("しおり");
}

TEST(Prologue, BeginsAtItsBeginningWhateverElseWasLeft) {
    Reader reader;
    reader.OpenPrologue();
    // The place belongs to a normal story, although its scene code looks like one of the prologue.
    // It must not be offered as a bookmark, and after the start the prologue's first scene
    // replaces it.
    TicketProgression{StoryKind::Normal, "1", "another", "prologue_1_012", 1}.Save();
    reader.WaitFor("物語の読みかた");
    reader.Tap("読む");
    reader.WaitFor("差出人のない招待状");
    EXPECT_EQ(TicketProgression::Load()->SceneCode, "prologue_1_001");
}

TEST(Prologue, IsLeftThroughItsSkipQuestion) {
    Reader reader;
    reader.Begin();
    reader.ReadTo("差出人の名前がなかった");
    // The first round declines and the second one skips. The check at the top of the second round
    // shows that declining has left her in the prologue.
    for (const char* answer : {"読む", "スキップ"}) {
        EXPECT_FALSE(reader.MayChoosePartner());
        reader.Tap("_menu");
        reader.Wait(1);
        reader.Picture("story-menu");
        reader.Tap("スキップ");
        reader.WaitFor("序章をスキップ");
        reader.Tap(answer);
        reader.Wait(2);
    }
    EXPECT_TRUE(reader.MayChoosePartner());
    EXPECT_EQ(reader.Server().Count("tutorial/save"), 1);
    EXPECT_FALSE(TicketProgression::Load());
}

TEST(Prologue, KeepsThePlaceWhenTheServerDoesNotHearOfSkipping) {
    Reader reader;
    reader.Begin();
    reader.ReadTo("差出人の名前がなかった");
    // The server refuses the request that reports the skipping. The stored place may be deleted
    // only after that request succeeds, so here she lands on the title and can still resume.
    reader.Server().Disturb("tutorial/save", {.status = "0101"});
    reader.Tap("_menu");
    reader.Wait(1);
    reader.Tap("スキップ");
    reader.WaitFor("序章をスキップ");
    reader.Tap("スキップ");
    reader.WaitFor("通信エラー");
    reader.Tap("タイトルへ");
    EXPECT_TRUE(reader.ReachScene("TitleScene"));
    EXPECT_TRUE(TicketProgression::Load());
    EXPECT_FALSE(reader.MayChoosePartner());
    reader.TakeErrors();
}

}  // namespace
