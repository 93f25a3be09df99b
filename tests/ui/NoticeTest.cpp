/*
 * Raises the notices that interrupt the game and checks what they say, where they lead and how
 * they share the screen with requests, taps, the curtain and the back key. Notices come either
 * straight from the UI manager or from a request that the scripted server cuts off.
 * AskOverABadLine starts such a request, SeeRetry waits for its notice, and a tap sends it again;
 * answers records the requests that got through in the end.
 */
#include <gtest/gtest.h>

#include "assets/packages/ResourceDataManager.h"
#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/net/Call.h"
#include "core/services/UserBadge.h"
#include "core/store/UserConfig.h"
#include "engine/layout/Scenes.h"
#include "entry/TeamOfServiceModal.h"
#include "tests/journeys/Journey.h"
#include "ui/shell/TirelaUIManager.h"

using namespace rosarium;

namespace {

struct NoticeTest : testing::Test {
    Journey journey;
    // Members are built in the order they are declared, so the game inside journey exists before
    // the UI manager is asked for.
    IUIManager& ui = UIManager::Instance();
    std::vector<std::string> answers;

    NoticeTest() {
        journey.PlayUnseen();
        UserConfig::AgreeTeamOfService.Set(TeamOfServiceModal::keyword);  // the title needs no web page then
        journey.Idle();
        journey.Wait(1);
    }
    void GoTo(const std::string& scene) {
        journey.game.Keep<Scenes>().Load(scene);
        journey.ReachScene(scene);
    }
    bool HasManifest() {
        // Uses the same name under which the first test saves an entry; null means that the notice
        // has thrown the cache away.
        return CoreManager::Instance().ResourceDataManager().GetBinderCache(PackageDataRequest("Any")) !=
               nullptr;
    }
    // From the present screen, over a line that breaks once.
    void AskOverABadLine(const std::string& action) {
        journey.Server().Disturb(action, {.cutAfter = 0, .times = 1});
        // The routine goes on after this function has returned. It therefore takes what it needs
        // as parameters, which are kept with the routine, and captures nothing, since captures
        // would vanish with the lambda. answers is a member of the fixture and may be passed by
        // reference.
        auto ask = [](std::string action, std::vector<std::string>& answers) -> Routine<> {
            if (co_await Call(User(action))) answers.push_back(action);
        };
        (void)journey.game.AllRoutines().Start(journey.game.LastingRoot(), ask(action, answers));
    }
    void SeeRetry() {
        journey.Until([&] { return journey.Sees("通信が途切れました"); });
        journey.Wait(0.5);
    }
};

TEST_F(NoticeTest, EachSaysWhatHappenedAndLeadsToTheTitle) {
    struct Way {
        bool curtain = false, manifest = false, history = false;  // closed, forgotten, cleared
    };
    constexpr Way straight, anew{true, true, true};
    // One entry for each notice: how to raise it, words that must be seen, the button to tap and
    // the state in which the old scene must be left. Maintenance and version notices close the
    // curtain and clear the history but keep the manifest. With an empty message the maintenance
    // notice puts its own words above the given time.
    struct {
        std::function<void()> show;
        const char* text;
        const char* button;
        Way way;
    } notices[] = {
        {[&] { ui.ShowResourceUpdateNotice(); }, "新しいデータがあります", "タイトルへ", anew},
        {[&] { ui.ShowMaintenanceNotice("", "朝まで"); },
         "お待ちください。\n朝まで",
         "タイトルへ",
         {true, false, true}},
        {[&] { ui.ShowMaintenanceNotice("お手入れ", ""); }, "お手入れ", "タイトルへ", {true, false, true}},
        {[&] { ui.ShowVersionUpdateNotice("https://store/", "9"); },
         "対応OS：9以上",
         "ストアへ",
         {true, false, true}},
        {[&] { ui.ShowCanNotReadResourceNotice(); }, "データを読み込めませんでした", "タイトルへ", anew},
        {[&] { ui.ShowEventPeriodErrorModal(); }, "このイベントは終了しました", "タイトルへ", anew},
        {[&] { ui.showUncachedNetworkErrorNotice(); }, "うまく通信できませんでした", "タイトルへ", straight},
        {[&] { ui.showNetworkRetryLimitNotice(); }, "通信できませんでした", "タイトルへ", straight},
        {[&] { ui.showCollectEventBVIDErrorNotice(); }, "参加情報を確認できません", "タイトルへ", straight},
        {[&] { ui.showCollectEventResetMarathonErrorNotice(); }, "記録が新しくなりました", "タイトルへ",
         straight},
        {[&] { ui.showCollectEventElectionTicketNumErrorNotice(); }, "投票券の枚数", "タイトルへ", straight},
        {[&] { ui.showCollectEventNetworkErrorNotice(); }, "イベントの情報を受け取れません", "タイトルへ",
         straight},
    };
    std::optional<Way> taken;
    bool isInputOn = true;
    // The state is read at the moment the old scene goes, before the title can change it. Every
    // unloading overwrites it, also the step to BlankScene at the end of a round, so the checks
    // have to come before that step.
    journey.game.Keep<Scenes>().onUnloaded.Subscribe(journey.game.LastingRoot(), [&](auto&) {
        taken = {journey.game.LastingRoot().Find("_curtain")->IsActiveInTree(), !HasManifest(),
                 AppSceneManager::Instance().GetLastSceneHistory() == nullptr};
        isInputOn = journey.input.IsOn();
    });
    for (auto& [show, text, button, way] : notices) {
        SCOPED_TRACE(text);
        // An earlier round may have removed the manifest and the history. Both are put back, or
        // the next notice would seem to have cleared what was already gone.
        CoreManager::Instance().ResourceDataManager().SaveBinderCache(
            "Any", std::make_shared<MediBinder>(PackageDataRequest::DecryptTypes::None));
        AppSceneManager::Instance().SetSceneHistory("ShopScene");
        show();
        journey.Wait(0.5);
        EXPECT_TRUE(journey.Sees(text));
        ui.InputNG();  // by the screen behind it
        journey.Tap(button);
        journey.ReachScene("TitleScene");
        EXPECT_EQ(taken->curtain, way.curtain);
        EXPECT_EQ(taken->manifest, way.manifest);
        EXPECT_EQ(taken->history, way.history);
        // InputNG was called after the notice came up, and its button still worked; answering it
        // must not have switched taps on for the scene that is leaving.
        EXPECT_FALSE(isInputOn);
        GoTo("BlankScene");
        journey.Wait(1);
    }
    EXPECT_THAT(journey.Phone().calls, testing::Contains("Open https://store/"));
}

TEST_F(NoticeTest, OneTapSendsAllThatFailed) {
    AskOverABadLine("user/badge");
    AskOverABadLine("user/status");
    SeeRetry();
    // Drops the two requests that were cut, so that the counts below hold only what the single tap
    // sent again.
    journey.Server().ForgetRequests();
    journey.Tap("もう一度");
    journey.Until([&] { return answers.size() == 2; });
    EXPECT_EQ(journey.Server().Count("user/badge"), 1);
    EXPECT_EQ(journey.Server().Count("user/status"), 1);
}

TEST_F(NoticeTest, TriesAgainAsSoonAsItIsAsked) {
    // Cuts the first request and the one sent by the first tap. The third gets through, which is
    // why the loop answers the notice twice.
    journey.Server().Disturb("user/badge", {.cutAfter = 0, .times = 2});
    auto ask = [](bool& isAnswered) -> Routine<> { isAnswered = bool(co_await Call(User("user/badge"))); };
    bool isAnswered = false;
    (void)journey.game.AllRoutines().Start(journey.game.LastingRoot(), ask(isAnswered));
    for (int i = 0; i < 2; ++i) {
        journey.Until([&] { return journey.Sees("通信が途切れました"); });
        journey.Wait(0.4);
        journey.Tap("もう一度");
        journey.Wait(0.2);
    }
    journey.Until([&] { return isAnswered; });
}

TEST_F(NoticeTest, NothingIsSentForAScreenThatIsGone) {
    AskOverABadLine("user/badge");
    SeeRetry();
    GoTo("BlankScene");
    journey.Server().ForgetRequests();
    // The notice outlives the change of scene and can still be tapped. The request was started on
    // the lasting root and not on the screen, so the change alone has to keep it from being sent.
    journey.Tap("もう一度");
    journey.Wait(1);
    EXPECT_EQ(journey.Server().Count("user/badge"), 0);
}

TEST_F(NoticeTest, LeavesTheSwitchForTapsToTheScreen) {
    for (bool isOn : {true, false}) {
        AskOverABadLine("user/badge");
        SeeRetry();
        // First the opposite and then the wanted state, so the switch really moves while the
        // notice is up. An answer that put back the state from before the notice could then be
        // told from one that leaves the switch alone.
        isOn ? ui.InputNG() : ui.InputOK();
        isOn ? ui.InputOK() : ui.InputNG();
        journey.Tap("もう一度");
        EXPECT_EQ(journey.input.IsOn(), isOn);
        journey.Wait(1);
    }
}

TEST_F(NoticeTest, TheNextIsShownWhileTheLastOneFades) {
    AskOverABadLine("user/badge");
    SeeRetry();
    journey.Tap("もう一度");
    // No time passes after the tap, so this notice is raised while the answered one is still on
    // its way out.
    ui.ShowMaintenanceNotice("お手入れ", "");
    journey.Wait(1);
    EXPECT_TRUE(journey.Sees("お手入れ"));
    journey.Tap("タイトルへ");
    journey.ReachScene("TitleScene");
}

// The screen behind it will never get its answer: nobody may stay there.
TEST_F(NoticeTest, AnotherTryDoesNotHideTheWayOut) {
    ui.showUncachedNetworkErrorNotice();
    AskOverABadLine("user/badge");
    journey.Wait(1);
    EXPECT_FALSE(journey.Sees("もう一度"));
    journey.Tap("タイトルへ");
    journey.ReachScene("TitleScene");
}

// The way to the form asks the server, which would say once more that the game is too old.
TEST_F(NoticeTest, WhoCannotUpdateCanAskForHelp) {
    journey.game.Keep<Platform>().browser = std::make_shared<ScriptedWebBrowser>();
    // With this version in the store an ordinary request, here the one for the badges, is enough
    // to bring up the update notice.
    journey.Server().SetStoreVersion("99.0.0");
    CoreManager::Instance().UserBadge().RefreshRequest();
    journey.Until([&] { return journey.Sees("アプリの更新"); });
    journey.Wait(0.5);
    journey.Tap("お問い合わせ");
    journey.ReachScene("BasicWebviewScene");
    journey.Wait(1);
    EXPECT_FALSE(journey.Sees("アプリの更新"));
    // Has to come before the way back: as long as the store names the higher version, a request
    // made on the way to the title would raise the notice again.
    journey.Server().SetStoreVersion("1.0.0");
    journey.Tap("_backButton");
    journey.ReachScene("TitleScene");
}

TEST_F(NoticeTest, TheDownloadWaitsForThePlayer) {
    GoTo("DownLoadingScene");
    journey.Frame();
    std::vector<bool> waits;
    // Only notes the calls, in place of whatever was set there before. The update notice holds the
    // download, and one answer to the retry lets it go while the scene stays the same.
    journey.game.Keep<NoticeWays>().holdDownloadScene = [&](bool hold) { waits.push_back(hold); };
    ui.ShowResourceUpdateNotice();
    EXPECT_EQ(waits, std::vector{true});
    AskOverABadLine("user/badge");
    SeeRetry();
    journey.Tap("もう一度");
    EXPECT_EQ(waits, (std::vector{true, false})) << "whichever notice was answered";
    EXPECT_EQ(journey.Scene(), "DownLoadingScene");
}

TEST_F(NoticeTest, TheBackKeyOffersToLeaveWhereTapsWork) {
    auto nothing = [] {};
    auto answerNo = [&] { journey.Wait(0.5), journey.Tap("いいえ"), journey.Wait(0.5); };
    // The order matters, since a state may begin where the last one ended: the curtain that closes
    // in one is closed in the next, and the notice answered at the end of one is still leaving in
    // the one after it.
    struct {
        const char* state;
        std::function<void()> begin;
        bool asks;
        std::function<void()> end;
    } states[] = {
        {"a screen", nothing, true, answerNo},
        {"taps are off", [&] { ui.InputNG(); }, false, [&] { ui.InputOK(); }},
        {"the key is off", [&] { ui.UnavailableBackKey(); }, false, [&] { ui.AvailableBackKey(); }},
        {"the curtain closes", [&] { ui.FadeOut(); }, false, nothing},
        {"the curtain is closed", [&] { journey.Wait(1); }, true,
         [&] { answerNo(), ui.CloseLoadingDisplay(); }},
        {"a notice, with taps off behind it", [&] { ui.InputNG(), ui.ShowEventPeriodErrorModal(); }, true,
         [&] { journey.Wait(1), journey.Tap("タイトルへ"), journey.Wait(0.1); }},
        {"the notice has been answered", nothing, false, [&] { journey.ReachScene("TitleScene"); }},
        {"the download", [&] { GoTo("DownLoadingScene"), journey.Wait(1), ui.InputOK(); }, false, nothing},
    };
    for (auto& [state, begin, asks, end] : states) {
        begin();
        // Cleared after begin, which may call the phone itself. The count of questions is then
        // compared with asks, so true means exactly one.
        journey.Phone().calls.clear();
        ui.OnBackKey();
        auto isQuestion = [](const std::string& call) {
            return call.starts_with("Activity.beforeAppFinishDialog");
        };
        EXPECT_EQ(std::ranges::count_if(journey.Phone().calls, isQuestion), asks) << state;
        end();
    }
}

TEST_F(NoticeTest, TheGameEndsWhenItsQuestionIsAnswered) {
    auto ends = [&] { return std::ranges::count(journey.Phone().calls, "Activity.finishApplication"); };
    // Waits after each press, so that the question has come or gone before the next step looks for
    // it.
    auto press = [&] { ui.OnBackKey(), journey.Wait(0.5); };
    press();
    EXPECT_TRUE(journey.Sees("ゲームを終了しますか"));
    journey.Picture("finish-question");
    press();
    EXPECT_FALSE(journey.Sees("ゲームを終了しますか")) << "the key takes it back";
    press();
    ui.ShowEventPeriodErrorModal();
    journey.Wait(0.5);
    press();
    EXPECT_TRUE(journey.Sees("このイベントは終了しました")) << "what has to be answered stays";
    journey.Tap("タイトルへ");
    journey.ReachScene("TitleScene");
    journey.Until([&] { return journey.Sees("タップして物語をはじめる"); });
    EXPECT_EQ(ends(), 0);
    press();
    journey.Tap("はい");
    // Two questions were raised before this one. If their routines were still waiting, this one
    // answer could end the game more than once.
    journey.Wait(0.5);
    EXPECT_EQ(ends(), 1) << "earlier questions wait no more";
}

}  // namespace
