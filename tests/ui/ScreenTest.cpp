/*
 * Follows a screen from its plan to its opening, through refusals, failed downloads, exceptions,
 * early departures, pauses and the way back. RehearsalScreen is a real screen whose steps call
 * functions kept in Rehearsal and leave their traces there. That record lives in the game, so a
 * test can fill it before the scene exists and read it after the scene has gone. The fixture
 * writes the layouts to a temporary folder; a test then calls Open, waits with OpensCurtain or for
 * a trace, and checks the outcome.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "core/AppSceneManager.h"
#include "core/IUIManager.h"
#include "core/TirelaAppManager.h"
#include "core/store/UserConfig.h"
#include "engine/layout/Scenes.h"
#include "engine/scene/Description.h"
#include "entry/TeamOfServiceModal.h"
#include "story/player/PlayStory.h"
#include "tests/journeys/Journey.h"
#include "ui/Modes.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/dialogs/Am5DialogController.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/shell/FooterController.h"

using namespace rosarium;

namespace {

// What a test wants of the scene below, and what happened there.
struct Rehearsal {
    std::function<void(ScreenPlan&)> plan = [](auto&) {};
    std::function<void(const Replies&)> build = [](auto&) {};
    std::function<void()> open = [] {};
    std::function<Routine<>()> prepare = []() -> Routine<> { co_return; };
    // Copies the function above, which is already set because members are initialised in order.
    std::function<Routine<>()> buildOn = prepare;
    Ref<Screen> screen;
    // Points at the argument the screen was given, so a test can change it in place. It is null
    // again after a reset, until the next Prepare.
    ScreenPlace* place = nullptr;
    int asked = 0;
    // Stays -1 until Build has run, which is how tests tell that a screen was not built.
    int64_t presents = -1;
    bool begun = false;
    bool opened = false;
    bool hadPicture = false;
};

class RehearsalScreen : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(RehearsalScreen, _face, Question)); }

  protected:
    Routine<> Question() {
        // Counted at the start; the five seconds after it are the time in which further taps must
        // not count.
        ++GetGame().Keep<Rehearsal>().asked;
        co_await Seconds(5);
    }
    Routine<> Prepare() override {
        Rehearsal& rehearsal = GetGame().Keep<Rehearsal>();
        rehearsal.screen = *this;
        rehearsal.place = &Given<ScreenPlace>();
        rehearsal.begun = true;
        co_await rehearsal.prepare();
    }
    Routine<> BuildRoutine(const Replies& replies) override {
        // This override takes the place of the base routine, so it has to call Build itself.
        // buildOn then stretches the step for tests that leave in the middle of it.
        Build(replies);
        co_await GetGame().Keep<Rehearsal>().buildOn();
    }
    ScreenPlan Plan() override {
        ScreenPlan plan = ScreenPlan()
                              .Packages(PackageTextureChara)
                              .User("present/list")
                              .Header("とても長いあいだ閉ざされていた薔薇の庭の物語", Back::To("ShopScene"))
                              .Footer();
        // Comes last, so a test can add to the plan or replace it altogether.
        GetGame().Keep<Rehearsal>().plan(plan);
        return plan;
    }
    void Build(const Replies& replies) override {
        Rehearsal& rehearsal = GetGame().Keep<Rehearsal>();
        rehearsal.presents = replies["present/list"].GetAsInt("count", -1);
        _face->Show(PackageTextureChara, "1/thumbnail/common.png");
        rehearsal.build(replies);
    }
    void Opened() override {
        GetGame().Keep<Rehearsal>().opened = true;
        // Read before open runs, since that may already lead to another scene.
        GetGame().Keep<Rehearsal>().hadPicture = _face->GetSprite() != nullptr;
        GetGame().Keep<Rehearsal>().open();
    }

  private:
    Ref<Picture> _face;
};
REGISTER_COMPONENT(RehearsalScreen);

class RehearsalModes : public Modes {
    // Begins with tab 1, so that the later switch to tab 2 can be told from the first.
    void Start() override { Switch("ShopRehearsalScene", ScreenPlace{.tab = 1}); }
};
REGISTER_COMPONENT(RehearsalModes);

struct ScreenTest : testing::Test {
    Journey journey;
    TemporaryFolder folder;
    // The reference stays good when a test assigns an empty record, because that overwrites the
    // one in the game and does not replace the object.
    Rehearsal& rehearsal = journey.game.Keep<Rehearsal>();

    ScreenTest() {
        journey.PlayUnseen();
        UserConfig::AgreeTeamOfService.Set(TeamOfServiceModal::keyword);  // the title needs no web page then
        journey.Idle();
        // The stream is a temporary and closes at the end of the statement, so the file is
        // complete before its folder is added.
        std::ofstream(folder.Path() / "ShopRehearsalScene.ui")
            << "RehearsalScreen { Picture { id: _face  size: 200 200  + Button { on.click: Question  pause: "
               "0 } } }";
        std::ofstream(folder.Path() / "RehearsalModesScene.ui") << "RehearsalModes { }";
        journey.layouts.AddFolder(folder.Path());
        journey.Server().SetData("present/list", R"({"count": 3})");
    }
    void Open() {
        OpenScene("ShopRehearsalScene");
        // Returns as soon as Prepare has begun, well before the screen opens. A test that opens it
        // twice must reset the record in between, or this would return at once.
        journey.Until([&] { return rehearsal.begun; });
    }
    void OpensCurtain() {
        journey.Until([&] { return journey.IsCurtainOpen(); });
        journey.Frame();
        EXPECT_TRUE(journey.input.IsOn());
    }
};

TEST_F(ScreenTest, StartsByItsPlan) {
    Open();
    OpensCurtain();
    EXPECT_EQ(rehearsal.presents, 3);
    EXPECT_TRUE(rehearsal.opened);
    EXPECT_TRUE(rehearsal.hadPicture) << "nothing pops up after the curtain";
    for (FooterButton* button : journey.game.LastingRoot().GetAllBelow<FooterButton>()) {
        bool isShop = button->GetNode().GetBelow<Label>()->Text() == "ショップ";
        EXPECT_EQ(button->GetNode().Find("open")->IsActive(), isShop) << "where the player is";
    }
    journey.Picture("screen");

    Label& title = *journey.Find("_mainName")->Get<Label>();
    // The title in the plan is long on purpose. Its laid-out text must stay inside the label, with
    // one unit allowed for rounding.
    EXPECT_LT(title.Layout().Size().x, title.GetNode().Size().x + 1);
    EXPECT_LT(title.Layout().Size().y, title.GetNode().Size().y + 1);

    journey.Tap("_backButton");
    journey.Until([] {
        auto last = AppSceneManager::Instance().GetLastSceneHistory();
        return last && last->sceneName == "ShopScene";
    });
}

TEST_F(ScreenTest, ARefusalThatItAnswersLeavesAWayBack) {
    // An empty handler is an answer too: no notice comes and the curtain opens on the header, but
    // Opened is not called.
    rehearsal.plan = [](ScreenPlan& plan) { plan.OnStatus("1412", [](auto&) {}); };
    journey.Server().Disturb("present/list", {.status = "1412", .times = 1});
    Open();
    OpensCurtain();
    EXPECT_FALSE(rehearsal.opened);
    EXPECT_TRUE(journey.Sees("薔薇の庭の物語"));
}

TEST_F(ScreenTest, ARefusalCanLeadToAnotherScene) {
    rehearsal.plan = [](ScreenPlan& plan) { plan.OnStatus("1412", [](auto&) { OpenScene("ShopScene"); }); };
    journey.Server().Disturb("present/list", {.status = "1412", .times = 1});
    Open();
    journey.Until([&] { return journey.Scene() != "ShopRehearsalScene"; });
    EXPECT_FALSE(journey.IsCurtainOpen()) << "half a screen was to be seen";
    OpensCurtain();
}

TEST_F(ScreenTest, OnceOpenItCanOpenTheNext) {
    rehearsal.open = [] { OpenScene("BlankScene"); };
    bool isSeen = false;
    journey.game.Keep<engine::Scenes>().onUnloaded.Subscribe(
        journey.game.LastingRoot(), [&](auto&) { isSeen = journey.IsCurtainOpen(); });
    Open();
    journey.ReachScene("BlankScene");
    EXPECT_FALSE(isSeen) << "the change was to be seen";
    OpensCurtain();
}

TEST_F(ScreenTest, ANoticeLeadsOnFromAnyOther) {
    journey.Server().Disturb("present/list", {.status = "1412", .times = 1});
    Open();
    journey.Until([&] { return journey.Sees("うまく通信できませんでした"); });
    journey.Wait(1);
    EXPECT_FALSE(journey.IsCurtainOpen());
    journey.TakeErrors();
    journey.Tap("タイトルへ");
    journey.ReachScene("TitleScene");
    OpensCurtain();
}

TEST_F(ScreenTest, OpensWhateverTheMastersSay) {
    // Thrown in the middle of building. It must end as one logged error and an open curtain, not
    // as a player shut in behind it.
    rehearsal.build = [](auto&) { throw std::runtime_error("no such item"); };
    Open();
    OpensCurtain();
    EXPECT_FALSE(rehearsal.opened);
    EXPECT_EQ(journey.TakeErrors().size(), 1);
}

TEST_F(ScreenTest, AnyStepOfItsStartCanLeadElsewhereUnseen) {
    auto leave = []() -> Routine<> {
        co_await Seconds(0.2f);
        OpenScene("BlankScene");
    };
    for (auto step : {&Rehearsal::prepare, &Rehearsal::buildOn}) {
        // Clears begun from the last round and the step that was set in it; the new step has to be
        // set after this.
        rehearsal = {};
        rehearsal.*step = leave;
        Open();
        journey.Until([&] { return journey.Scene() != "ShopRehearsalScene"; });
        EXPECT_FALSE(journey.IsCurtainOpen() || rehearsal.opened);
        OpensCurtain();
    }
}

TEST_F(ScreenTest, StaysBehindTheNoticeOfALoadThatEndedThere) {
    rehearsal.plan = [](ScreenPlan& plan) {
        // An extra load beside the plan's own requests. Its refusal has no handler, so it must
        // stop the start even though the reply for present/list arrives.
        plan.Also([]() -> Routine<> { co_await Send(User("gift/list")); });
    };
    journey.Server().Disturb("gift/list", {.status = "1412", .times = 1});
    Open();
    // Long enough for a screen that wrongly went on to be built.
    journey.Wait(5);
    EXPECT_TRUE(journey.Sees("うまく通信できませんでした"));
    EXPECT_EQ(rehearsal.presents, -1) << "it was built";
    journey.TakeErrors();
}

TEST_F(ScreenTest, IsNotBuiltWhenADownloadHasFailed) {
    journey.Server().Disturb("packages/PackageTextureChara/1.zip", {.httpStatus = 500});
    Open();
    journey.Until([&] { return journey.Sees("うまく通信できませんでした"); });
    journey.Wait(5);
    EXPECT_FALSE(journey.IsCurtainOpen());
    EXPECT_EQ(rehearsal.presents, -1);
    journey.TakeErrors();
}

TEST_F(ScreenTest, WhatAnAnswerStoresOutlivesItsSender) {
    Open();
    OpensCurtain();
    int stored = 0;
    auto send = [&]() -> Routine<> {
        co_await Send(User("present/list"),
                      Store{[&](auto& replies) { stored = replies["present/list"].GetAsInt("count", 0); }});
        ADD_FAILURE() << "it went on";
    };
    // Stopped right after it was started, when the request is already on its way. The line after
    // the Send must not be reached, but the Store still has to receive the reply. Taps must be on
    // afterwards, although the routine that sent it did not end by itself.
    rehearsal.screen->StartRoutine(send()).Stop();
    journey.Until([&] { return stored == 3; });
    EXPECT_TRUE(journey.input.IsOn());
}

TEST_F(ScreenTest, GoesOnWithoutAPackageThatNobodyOffersWhateverQuestionIsUp) {
    rehearsal.plan = [](ScreenPlan& plan) {
        plan.Packages(PackageVoiceParametric("VOICE_NOBODY"));
        // Raised while the plan is made, so the question is up during the whole start and must not
        // hold it back.
        TirelaAppManager::ShowFinishDialog();
    };
    Open();
    OpensCurtain();
    EXPECT_TRUE(journey.input.Only());
    EXPECT_TRUE(rehearsal.opened);
}

TEST_F(ScreenTest, TapsCountOnceWhileARoutineRunsAndBackEachTime) {
    int backs = 0;
    rehearsal.plan = [&](ScreenPlan& plan) { plan.Header("", Back::Do([&] { ++backs; })); };
    Open();
    OpensCurtain();
    // The rounds come at 0, 3 and 6 seconds. The first tap starts a routine of 5 seconds, the
    // second falls into it and is ignored, and the third starts another, which makes two. The back
    // button answers in all three rounds.
    for (int tap = 0; tap < 3; ++tap) {
        journey.Tap("_face");
        journey.Tap("_backButton");
        journey.Wait(3);
    }
    EXPECT_EQ(rehearsal.asked, 2);
    EXPECT_EQ(backs, 3);
}

TEST_F(ScreenTest, ItsDefaultArgumentIsThereAgainOnTheWayBack) {
    AppSceneManager& scenes = AppSceneManager::Instance();
    scenes.LoadScene("ShopRehearsalScene", true);
    journey.Until([&] { return rehearsal.opened; });
    // Written into the argument itself, though none was given when the scene was loaded: the
    // history must bring back this very value and not a fresh default.
    rehearsal.place->tab = 2;
    scenes.LoadScene("BlankScene", true);
    journey.ReachScene("BlankScene");
    // Otherwise opened would still be true from the first visit and the wait below would end at
    // once.
    rehearsal = {};
    scenes.LoadPreviousScene();
    journey.Until([&] { return rehearsal.opened; });
    EXPECT_EQ(rehearsal.place->tab, 2);
}

TEST_F(ScreenTest, ModesTakeTurnsInOneScene) {
    OpenScene("RehearsalModesScene");
    journey.Until([&] { return rehearsal.opened; });
    EXPECT_EQ(rehearsal.place->tab, 1);
    // Takes the old screen and resets the record in one step, so that opened can be awaited for
    // the next mode.
    Ref<Screen> first = std::exchange(rehearsal, {}).screen;
    first->GetNode().GetAbove<Modes>()->Switch(SceneRoute<ScreenPlace>{"ShopRehearsalScene"}, {.tab = 2});
    EXPECT_TRUE(first) << "it goes only behind the curtain";
    journey.Until([&] { return rehearsal.opened; });
    // The reference turns false when its screen is destroyed, so this shows that the first mode
    // has made way for the second.
    EXPECT_FALSE(first);
    EXPECT_EQ(rehearsal.place->tab, 2);
    EXPECT_TRUE(journey.input.IsOn());
}

TEST_F(ScreenTest, ADialogCanBeAnsweredInsideAPause) {
    Open();
    OpensCurtain();
    auto flow = []() -> Routine<> {
        // Lives as long as the routine and keeps taps off from the request to the last wait. The
        // dialog in between must accept its answer all the same.
        InputPause pause;
        co_await Send(User("present/list"));
        co_await Ask<ConfirmDialog>({.message = "続けますか"});
        co_await Seconds(2);
    };
    RoutineHandle running = rehearsal.screen->StartRoutine(flow());
    journey.Wait(1);
    rehearsal.screen->Reload();  // as a dialog that sends something itself
    journey.Wait(1);
    journey.Tap("_yes");
    journey.Wait(1);
    // One second after the answer the routine is still in its wait of two, so the dialog is gone
    // but taps are off.
    EXPECT_FALSE(journey.Sees("続けますか") || journey.input.IsOn());
    // Stopping the routine destroys the pause inside it, and with that taps must come back.
    running.Stop();
    journey.Frame();
    EXPECT_TRUE(journey.input.IsOn());
}

TEST_F(ScreenTest, APauseFromBehindTheCurtainLeavesTapsOnWhenALaterOneOverlapsIt) {
    UIManager::Instance().InputNG();
    // Begins while taps are already off and ends inside the later pause. If a pause simply put
    // back the state it had found, one of the two would leave taps in the wrong state: on while
    // inSight still holds them, or off for good.
    auto behind = std::make_unique<InputPause>();
    UIManager::Instance().InputOK();  // the curtain has opened
    {
        InputPause inSight;
        behind.reset();
        EXPECT_FALSE(journey.input.IsOn());
    }
    EXPECT_TRUE(journey.input.IsOn());
}

TEST_F(ScreenTest, ItComesBackFromAStoryWithAllItsBars) {
    // Replaces the whole plan, so the screen asks for a header and no footer. The footer is
    // created by hand below, and ComeBack must restore it although the plan does not mention it.
    rehearsal.plan = [](ScreenPlan& plan) { plan = ScreenPlan().Header("薔薇の庭の物語"); };
    Open();
    OpensCurtain();
    (void)rehearsal.screen->StartRoutine(UIManager::Instance().CreateFooter());  // as after a mission's title
    auto read = [this](Screen& screen) -> Routine<> {
        auto leave = [this]() -> Routine<bool> {
            // Runs when the story has opened: both bars must be out of sight by then, the footer
            // being known by its home button.
            EXPECT_FALSE(journey.Sees("薔薇の庭の物語") || journey.Sees("ホーム"));
            co_return false;
        };
        co_await PlayStory(screen.GetNode(),
                           {.TicketCode = "prologue_1", .OnOpened = leave, .LeavesForHome = false});
        co_await screen.ComeBack();
    };
    RoutineHandle reading = rehearsal.screen->StartRoutine(read(*rehearsal.screen));
    // Checked without a frame in between, so taps have to go off as soon as the routine starts.
    EXPECT_FALSE(journey.input.IsOn());
    journey.Until([&] { return !reading.IsRunning(); });
    EXPECT_TRUE(journey.IsCurtainOpen() && journey.input.IsOn() && journey.Find("_face"));
    EXPECT_TRUE(journey.Sees("薔薇の庭の物語") && journey.Sees("ホーム"));
}

TEST_F(ScreenTest, ItsTutorialComesBeforeItsPopUps) {
    rehearsal.plan = [](ScreenPlan& plan) { plan.Tutorial(FirstUse::PresentBox); };
    Open();
    journey.Until([&] { return journey.Find("_next"); });
    journey.Wait(1);
    // The curtain opens for the tutorial, but Opened, where a screen would show its pop-ups, waits
    // until the last page is tapped away.
    EXPECT_TRUE(journey.IsCurtainOpen() && !rehearsal.opened);
    journey.Tap("_next");
    journey.Until([&] { return rehearsal.opened; });
}

TEST_F(ScreenTest, ANewDayLeadsToTheTitleOnceItCanBeRead) {
    Open();
    OpensCurtain();
    // The lambda is called on the spot and captures nothing, so the routine does not need it any
    // more.
    rehearsal.screen->StartRoutine([]() -> Routine<> { co_await Ask<Am5DialogController>(); }());
    journey.Wait(0.3);
    // At 0.3 seconds the dialog does not take taps yet; 0.2 later its button works.
    EXPECT_FALSE(journey.input.IsOn());
    journey.Wait(0.2);
    journey.Picture("new-day");
    journey.Tap("タイトルへ");
    journey.ReachScene("TitleScene");
    EXPECT_FALSE(UIManager::Instance().Footer());
}

TEST_F(ScreenTest, RepliesOfOneNameAreToldApartByEndpoint) {
    // An empty object, so that a reply that has arrived can be told from null, which stands for
    // none.
    journey.Server().SetData("gift/list", "{}");
    rehearsal.plan = [](ScreenPlan& plan) { plan.User("gift/list").Master("gift/list"); };
    rehearsal.build = [](const Replies& replies) {
        // Both endpoints have this name, so the plain lookup gives null and logs the one error
        // counted at the end. Asking the masters for present/list, which only the user endpoint
        // sent, gives null without an error.
        EXPECT_TRUE(replies["gift/list"].IsNull());
        EXPECT_TRUE(replies.OfUser()["gift/list"].IsObject() && replies.OfMaster()["gift/list"].IsObject());
        EXPECT_TRUE(replies.OfMaster()["present/list"].IsNull());
    };
    Open();
    OpensCurtain();
    EXPECT_EQ(journey.TakeErrors().size(), 1);
}

}  // namespace
