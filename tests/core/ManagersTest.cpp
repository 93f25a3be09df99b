/*
 * Drives the app's managers in a bare Game, where time moves only when a test runs a frame,
 * usually of 0.1 s. The fixture puts empty scenes, a scripted platform and a recording UI manager
 * into that Game; the tests then open scenes or fire app events by hand. Results are read back
 * from ui.calls, from the calls noted by the scripted phone, from the log and from the managers
 * themselves. What LoadScene sets off goes on in the next frame, which is why OpenScene runs one
 * after asking.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "core/AppSceneManager.h"
#include "core/TirelaAppManager.h"
#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "engine/layout/Layouts.h"
#include "engine/loop/Loop.h"
#include "platform/ScriptedPlatform.h"
#include "tests/core/RecordingUIManager.h"

using namespace rosarium;
using testing::ElementsAre;

namespace {

// The managers of the process alone, with empty scenes.
class ManagersTest : public testing::Test {
  protected:
    ManagersTest() {
        for (std::string name : {"BootScene", "TitleScene", "MyPageScene", "A", "B", "C"}) {
            std::ofstream(_folder.Path() / (name + ".ui")) << "Node { }";
        }
        game.Keep<Layouts>().AddFolder(_folder.Path());
        game.Keep(std::static_pointer_cast<Platform>(platform));
        // Hands out the address of the fixture's own member, so a test can read in ui.calls what
        // the managers asked for.
        game.Keep<UIManager>().create = [this] { return &ui; };
    }
    void Start() {
        TirelaAppManager::LoadAppManager();
        while (!TirelaAppManager::Isinitialized()) game.Frame(0.1);
        // The scene asked for at the end of the start needs this further frame to become the
        // active one.
        game.Frame(0.1);
    }
    void OpenScene(const std::string& name, bool isAddScene = true, SceneArgument param = {}) {
        AppSceneManager::Instance().LoadScene(name, isAddScene, std::move(param));
        game.Frame(0.1);
    }
    std::vector<std::string> TakeCalls() {
        std::vector<std::string> calls = std::exchange(ui.calls, {});
        // InputNG is dropped so that a test can list the exact calls without counting how often it
        // was sent. The exchange above has emptied ui.calls, so the next take begins from here.
        std::erase(calls, "InputNG");
        return calls;
    }

    std::shared_ptr<ScriptedPlatform> platform = Platform::Scripted();
    RecordingUIManager ui;
    // Declared after platform and ui and therefore destroyed before them, so both still exist
    // while the Game goes down.
    Game game;

  private:
    TemporaryFolder _folder;
};

TEST_F(ManagersTest, StartOneAFrameAndAskForTheFirstScene) {
    std::vector<std::pair<uint64_t, std::string>> steps;
    LogListener listener([&](LogLevel, auto, std::string_view text) {
        constexpr std::string_view who = "TirelaAppManager ";
        // Keeps the number of the frame beside the text, because the test is about when each step
        // comes as much as about its order.
        if (text.starts_with(who)) steps.emplace_back(game.Time().Frame(), text.substr(who.size()));
    });
    // The hooks have to be set before Start(), which runs the whole sequence that calls them.
    AppStart& start = game.Keep<AppStart>();
    std::string made;
    start.splash = [&] { made += "splash "; };
    start.coreManager = [&] { made += "core "; };
    start.tapEffects = [&] { made += "taps "; };
    start.events = [&] { made += "events "; };
    Start();
    EXPECT_EQ(made, "splash core taps events ");
    constexpr const char* names[] = {"Start",         "CoreManager",      "AppSceneManager",
                                     "WWWClientConf", "TapEffectManager", "EventManager",
                                     "BackButton",    "Start Done."};
    ASSERT_EQ(steps.size(), std::size(names));
    for (size_t i = 0; i < steps.size(); ++i) EXPECT_EQ(steps[i].second, names[i]);
    EXPECT_EQ(steps[1].first - steps[0].first, 10u) << "a second for the splash";
    // With Start in frame n, CoreManager comes in n + 10, the next five steps in n + 11 to n + 15,
    // and "Start Done." shares frame n + 15 with BackButton.
    for (size_t i = 2; i < 7; ++i) EXPECT_EQ(steps[i].first - steps[i - 1].first, 1u);
    EXPECT_EQ(steps[7].first, steps[6].first);
    EXPECT_EQ(AppSceneManager::Instance().ActiveScene(), "BootScene");
    EXPECT_EQ(AppSceneManager::Instance().GetLastSceneHistory()->sceneName, "BootScene");
}

TEST_F(ManagersTest, WalkBackThroughTheScenes) {
    AppSceneManager& scenes = AppSceneManager::Instance();
    // Reading uses the history up: each name is taken from the end and put in front, so the string
    // runs from oldest to newest and the history is empty afterwards.
    auto history = [&] {
        std::string names;
        while (auto* last = scenes.GetLastSceneHistory()) {
            names = last->sceneName + names;
            scenes.DeleteLastSceneHistory();
        }
        return names;
    };
    OpenScene("A", true, 1);
    OpenScene("A", true, 2);
    scenes.SetSceneHistory("B");
    // Opened with isAddScene false, TitleScene becomes the current scene but leaves no entry, so
    // the way back from C leads to B and not to it.
    OpenScene("TitleScene", false, 3);
    EXPECT_EQ(*AppSceneManager::GetArgument().As<int>(), 3);
    OpenScene("C");
    EXPECT_TRUE(AppSceneManager::GetArgument().IsNone());
    scenes.LoadPreviousScene();
    EXPECT_EQ(scenes.GetLastSceneHistory()->sceneName, "B");
    scenes.LoadPreviousScene();
    game.Frame(0.1);
    EXPECT_EQ(scenes.ActiveScene(), "A");
    EXPECT_EQ(*AppSceneManager::GetArgument().As<int>(), 2) << "what it had, of the later of the two";
    // Two entries for A would read "AA", so opening it twice in a row has left a single one.
    EXPECT_EQ(history(), "A");
    // The helper has just emptied the history, so there is nothing to go back to; TitleScene is
    // then the entry that is found.
    scenes.LoadPreviousScene();
    EXPECT_FALSE(AppSceneManager::GetArgument().IsNone());
    EXPECT_EQ(history(), "TitleScene");
}

TEST_F(ManagersTest, StayWhereTheyAreWhenASceneIsUnknown) {
    OpenScene("A", true, 1);
    TakeCalls();
    AppSceneManager::Instance().LoadScene("Nowhere", true, 2);
    // TakeCalls hides InputNG, so this rules out any other call, above all a FadeIn, before the
    // next frame.
    EXPECT_THAT(TakeCalls(), ElementsAre()) << "the curtain would ignore the fade now";
    game.Frame(0.1);
    EXPECT_THAT(TakeCalls(), ElementsAre("FadeIn", "InputOK"));
    EXPECT_EQ(AppSceneManager::Instance().ActiveScene(), "A");
    EXPECT_EQ(AppSceneManager::Instance().GetLastSceneHistory()->sceneName, "A");
    EXPECT_EQ(*AppSceneManager::GetArgument().As<int>(), 1);
}

TEST_F(ManagersTest, HoldTheBackKeyForAWhile) {
    Start();
    std::string heard;
    for (int second = 0; second < 4; ++second) {
        // Forgets the presses before, so that Has() answers for this one alone.
        TakeCalls();
        TirelaAppManager::Instance().onBackKeyDown();
        heard += ui.Has("OnBackKey") ? "+" : "-";
        for (int i = 0; i < 10; ++i) game.Frame(0.1);
    }
    // The presses come a second apart: those at 0, 1 and 3 seconds reach the UI manager, the one
    // at 2 seconds does not.
    EXPECT_EQ(heard, "++-+");
}

TEST_F(ManagersTest, TellOfNewPackagesWhereThePlayerMayLeave) {
    Start();
    // The rows build on each other, since each hash is compared with what the rows before have
    // left. The last one gives no notice because "c" was already taken in on TitleScene, where
    // none is shown.
    struct {
        const char* scene;
        const char* hash;
        bool notice;
    } replies[] = {{"MyPageScene", "a", false},  // the first one ever
                   {"MyPageScene", "b", true},  {"MyPageScene", "b", false}, {"MyPageScene", "", false},
                   {"TitleScene", "c", false},  {"MyPageScene", "c", false}};
    for (auto& [scene, hash, notice] : replies) {
        OpenScene(scene);
        TakeCalls();
        TirelaAppManager::Instance().OnResourceHashDataRecieve(hash);
        EXPECT_EQ(ui.Has("ShowResourceUpdateNotice"), notice) << scene << hash;
    }
    EXPECT_EQ(UserConfig::ResourceHash.Get(), "c");
}

TEST_F(ManagersTest, PromiseGiftsWhileThePlayerIsAway) {
    Start();
    TirelaAppManager::SetLoginPromotionParam(Json::Parse(
        R"([{"order_no":1,"message":"明日も","notice_time":60},{"order_no":3,"notice_time":90}])"));
    auto& calls = platform->phone->calls;
    auto count = [&](std::string_view what) {
        return std::ranges::count_if(calls, [&](auto& call) { return call.find(what) != call.npos; });
    };
    calls.clear();
    game.Keep<AppEvents>().onPause(true);
    // Leaving is told twice, by pause and by lost focus, yet each of the two gifts may be set only
    // once.
    game.Keep<AppEvents>().onFocus(false);
    EXPECT_EQ(count("NotificationSetting"), 2);
    // The number of a notification is order_no + 9, so 1 and 3 give 10 and 12. The blank at the
    // end keeps 10 from matching 100.
    EXPECT_EQ(count("NotificationSetting 10 ") + count("NotificationSetting 12 "), 2);
    game.Keep<AppEvents>().onFocus(true);
    EXPECT_EQ(count("NotificationCancel"), 5);

    // Both ends of the 32-bit range: 2147483647 + 9 would wrap round to a negative number, and the
    // lowest value stays negative even after adding 9. Neither may reach the phone.
    TirelaAppManager::SetLoginPromotionParam(Json::Parse(
        R"([{"order_no":-2147483648,"notice_time":60},{"order_no":2147483647,"notice_time":90}])"));
    calls.clear();
    game.Keep<AppEvents>().onPause(true);
    EXPECT_EQ(count("NotificationSetting -"), 0) << "no number has run over";
}

TEST_F(ManagersTest, FreeMemoryAtMostOnceInAWhileAndReportErrors) {
    int freed = 0;
    game.Keep<AppStart>().freeMemory = [&] { ++freed; };
    Start();
    std::string when;
    // Memory runs low in every one of the forty frames, but the hook is called only in frames 15
    // and 31, which is 1.6 s apart.
    for (int frame = 0; frame < 40; ++frame) {
        game.Keep<AppEvents>().onLowMemory();
        if (freed) when += fmt::format("{} ", frame), freed = 0;
        game.Frame(0.1);
    }
    EXPECT_EQ(when, "15 31 ");

    platform->phone->calls.clear();
    LOG_WARNING("a trifle");
    LOG_ERROR("a fault");
    // The warning leaves no trace on the phone. The error gives two log lines and a record, and
    // the second line names this source file, so renaming the file changes the expectation.
    EXPECT_THAT(platform->phone->calls, ElementsAre("Log ---------------- error ----------------",
                                                    "Log ManagersTest.cpp", "Record a fault"));
}

}  // namespace
