/*
 * Plays through the event screens of the scenario, collect and elect families on a local game
 * server and checks what is shown, heard and opened. Sample scenes built on the shell classes take
 * the place of the event pages: their layouts go to a temporary folder, and a rewritten master
 * names them. The parameterised tests walk through one sample per family by tapping labels, while
 * the later tests start figures, guides, moves and promotions directly. Changes to masters or
 * replies have to come before the screen or request that reads them.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "events/shell/EventBand.h"
#include "events/shell/FamilyScreens.h"
#include "events/shell/RouteCharaView.h"
#include "events/state/CollectEventModelessLauncher.h"
#include "events/state/EventManager.h"
#include "events/state/EventPromotion.h"
#include "events/state/FamilyRow.h"
#include "events/state/SceneMove.h"
#include "story/player/StoryPlayer.h"
#include "tests/events/MasterRewriter.h"
#include "tests/journeys/Journey.h"
#include "ui/services/BasicWebview.h"

namespace rosarium {
namespace {

// All that the shell offers, on one screen.
template <class Shell, GuideKind guide>
class ShellSample : public Shell {
  public:
    static void Describe(Description& d) {
        // The layout text that EventJourney writes uses these names as ids, so renaming a member
        // means changing the id there too.
        d.Has(MEMBERS(ShellSample, _ground, _logo, _chara, _band, _banners));
    }

  protected:
    // The explicit this-> is needed because the base is a template parameter: without it the
    // compiler would not find the inherited names.
    ScreenPlan Plan() override { return this->EventPlan(this->Record().title).Footer(); }
    Routine<> BuildRoutine(const Replies&) override {
        this->Files().Show(*_ground, "common/bg.png");
        this->Files().Show(*_logo, "common/logo.png");
        _band->Show(this->Record(), this->Style());
        co_await _chara->Prepare();
        co_await _chara->CreateChara({{"1_sorei_court_front", "smile"}}, this->Style()->chara.color_dodge);
        co_await this->InitBanners(_banners);
    }
    Routine<> OpenedRoutine() override { co_await this->ShowGuide(guide); }

  private:
    Ref<Picture> _ground, _logo;
    Ref<ScenarioEventRouteCharaView> _chara;
    Ref<EventBand> _band;
    Ref<BannerRow> _banners;
};
using ScenarioShellSample = ShellSample<ScenarioEventScene, GuideKind::Top>;
using CollectShellSample = ShellSample<CollectEventScene, GuideKind::Mypage>;
using ElectShellSample = ShellSample<ElectEventScene, GuideKind::Mypage>;
// The aliases are needed here, as the preprocessor would split ShellSample<ScenarioEventScene,
// GuideKind::Top> at its comma into two macro arguments. Their names return as text in
// SampleFamily::scene and as the first word of the layouts.
REGISTER_COMPONENT(ScenarioShellSample);
REGISTER_COMPONENT(CollectShellSample);
REGISTER_COMPONENT(ElectShellSample);

struct SampleFamily {
    EventFamily family;
    std::string scene, code, master;
    // Labels in the order in which they are tapped until the page is free; a label that is needed
    // twice is listed twice.
    std::vector<std::string> guideTaps;
    std::string ownEntry, help, music;
    Vector2 shape;
};
// The test parameter is an index into this array, and some tests take element 0 as the scenario
// sample, so the order matters. Collect and elect share the master collect/mst.
const SampleFamily sampleFamilies[] = {{EventFamily::Scenario,
                                        "ScenarioShellSample",
                                        "star_soiree",
                                        "event/mst",
                                        {"次へ", "次へ", "閉じる"},
                                        "エピローグ",
                                        "event/scenario_event/star_soiree/help/index.html",
                                        "BUILDIN_BGM/1003",
                                        Play::phone},
                                       {EventFamily::Collect,
                                        "CollectShellSample",
                                        "rose_tea",
                                        "collect/mst",
                                        {"閉じる"},
                                        "獲得履歴",
                                        "event/collect_event/rose_tea/help/index.html",
                                        "BUILDIN_BGM/1004",
                                        Play::tallPhone},
                                       {EventFamily::Elect,
                                        "ElectShellSample",
                                        "moon_vote",
                                        "collect/mst",
                                        {"次へ", "閉じる", "閉じる"},
                                        "投票券の履歴",
                                        "event/collect_event/moon_vote/help/index.html",
                                        "BUILDIN_BGM/1003",
                                        Play::tablet}};

class EventJourney : public Journey {
  public:
    explicit EventJourney(JourneySetup setup = {}) : Journey(setup) {
        for (const SampleFamily& sample : sampleFamilies) {
            // The stream is a temporary that is flushed and closed at the end of this statement,
            // so the files are complete before AddFolder is called.
            std::ofstream(_layouts.Path() / (sample.scene + ".ui")) << sample.scene << R"( { stretch: 0
                Picture { id: _ground  stretch: 0  shape: covering }
                ScenarioEventRouteCharaView { id: _chara }
                TopToBottomGradient { dock: bottom 500  top: #2A183800  bottom: night }
                EventBand { id: _band  dock: bottom 52 200 }
                Picture { id: _logo  anchor: top-left  at: 0 -130  size: 372 198 }
                BannerRow { id: _banners  anchor: top-left  at: 20 -350 }
            })";
        }
        layouts.AddFolder(_layouts.Path());
    }

    // Changes may be stacked, as the digest test does when it calls this before Enter. If the text
    // is not found, the assertion fails the test but returns only from MasterRewriter, so the
    // caller goes on.
    void Rewrite(const std::string& master, const std::string& from, const std::string& to) {
        _masters.Rewrite(Server(), master, from, to);
    }
    // The sample gets the music of the event's first page.
    void Enter(const SampleFamily& sample) {
        // Works once per journey and sample: afterwards the old scene name is gone from the text,
        // and a repeated search for it would fail.
        Rewrite(sample.master, RowOf(sample.family).mypageScene, sample.scene);
        Open(sample.scene);
    }
    // Takes a visible label or a node id such as _menuButton. The 1.1 seconds before the tap are
    // needed: half a second after a guide appears, a tap is still expected to do nothing to it.
    void TapWhenThere(const std::string& text) {
        Until([&] { return Find(text); });
        Wait(1.1);
        Tap(text);
        Wait(0.4);
    }
    void CloseGuide(const SampleFamily& sample) {
        for (const std::string& tap : sample.guideTaps) TapWhenThere(tap);
    }
    void ChooseFromMenu(const std::string& entry) {
        TapWhenThere("_menuButton");
        TapWhenThere(entry);
    }
    // As the home screen does after its requests.
    RoutineHandle Run(std::function<Routine<>(Replies)> step) {
        // The step is passed as a parameter and not captured, because this closure dies when Run
        // returns while the coroutine goes on. Parameters live in the coroutine's own frame, and
        // so does whatever the step itself has captured.
        auto run = [](std::function<Routine<>(Replies)> step) -> Routine<> {
            Replies replies =
                co_await Call(User("user/eventstatus").And("collect/item/info").And("collect/appeal/get"));
            co_await step(replies);
        };
        return game.AllRoutines().Start(game.LastingRoot(), run(std::move(step)));
    }
    StoryPlayer* Story() { return game.SceneRoot().GetBelow<StoryPlayer>(); }
    static std::string Music() { return CoreManager::Instance().Sound().Music(); }

  private:
    TemporaryFolder _layouts;
    MasterRewriter _masters;
};

struct EventShell : testing::TestWithParam<int> {
    const SampleFamily& sample = sampleFamilies[GetParam()];
    // Has to stay below sample: members are initialised in the order of their declaration, and
    // this one reads sample.shape.
    EventJourney journey{{.shape = sample.shape}};
};
// The end of the range is excluded, so this gives the indices 0, 1 and 2. A fourth row in
// sampleFamilies would be tested only if the end grew with it.
INSTANTIATE_TEST_SUITE_P(Families, EventShell, testing::Range(0, 3));

TEST_P(EventShell, ShowsGuideBannersMenuAndScheduleWithItsMusic) {
    journey.Enter(sample);
    EXPECT_EQ(EventManager::ActiveEvent(sample.family)->event_cd, sample.code);
    EXPECT_EQ(journey.Music(), sample.music);
    journey.Until([&] { return journey.Sees(sample.guideTaps[0]); });
    // Too short for the guide to accept the tap that follows. Had that tap turned or closed a
    // page, CloseGuide below would wait for a label that is gone.
    journey.Wait(0.5);
    journey.Tap(journey.WhereIs(*journey.Find(sample.guideTaps[0])));  // meant for the page
    journey.Wait(1);
    journey.Picture("event-" + sample.code + "-guide");
    if (sample.guideTaps.size() > 1) journey.Tap(Vector2{10, 300});  // beside a page that is not the last
    journey.CloseGuide(sample);

    EXPECT_TRUE(journey.Sees(EventManager::ActiveEvent(sample.family)->title));
    EXPECT_TRUE(journey.Find("avatarName")) << "the first banner shows the clothes that are to be won";
    journey.Picture("event-" + sample.code);
    journey.TapWhenThere("_menuButton");
    EXPECT_TRUE(journey.Sees(sample.ownEntry));
    EXPECT_EQ(journey.Sees("特設ページ"), sample.family == EventFamily::Elect);
    journey.Picture("event-" + sample.code + "-menu");
    journey.TapWhenThere("フィーバー予定");
    journey.Wait(0.5);
    EXPECT_FALSE(journey.Sees(sample.ownEntry));
    journey.Picture("event-" + sample.code + "-fevers");
    journey.TapWhenThere("閉じる");

    journey.ChooseFromMenu("ヘルプ");
    // An ASSERT, because the next line dereferences the webview's argument, which can't be relied
    // on in another scene.
    ASSERT_TRUE(journey.ReachScene("BasicWebviewScene"));
    EXPECT_TRUE(AppSceneManager::GetArgument().As<BasicWebviewParam>()->url.ends_with(sample.help));
    journey.Settle();
    // For the two samples with 1003 this is a change of music; the collect sample had 1004 before.
    EXPECT_EQ(journey.Music(), "BUILDIN_BGM/1004");
}

TEST_P(EventShell, LeadsToTheTitleWhenTheEventHasEnded) {
    journey.Enter(sample);
    journey.CloseGuide(sample);
    // Time moves on after the page was opened, so the same scene that was reachable a moment ago
    // now finds its event over.
    journey.Server().PassTime(std::chrono::days(30));
    OpenScene(sample.scene);
    journey.Until([&] { return journey.Sees("イベント終了"); });
    journey.TapWhenThere("タイトルへ");
    EXPECT_TRUE(journey.ReachScene("TitleScene"));
}

TEST_P(EventShell, PlaysTheDigestOverTheScreenAndGivesHeaderMenuFooterAndMusicBack) {
    // The vote event comes without a prologue.
    if (sample.family == EventFamily::Elect)
        journey.Rewrite(sample.master, R"("prologue_ticket_cd":"")",
                        R"("prologue_ticket_cd":"tea_prologue")");
    journey.Enter(sample);
    journey.CloseGuide(sample);
    const std::string title = EventManager::ActiveEvent(sample.family)->title;

    journey.ChooseFromMenu("プロローグ");
    journey.Until([&] { return journey.Story(); });
    journey.Settle();
    EXPECT_FALSE(journey.Find("_banners") || journey.Find("_backButton") || journey.Sees("ホーム"));
    // Whatever the story plays, something else is heard at its end.
    CoreManager::Instance().Sound().Play(SoundChannelKind::Bgm, "BUILDIN_BGM/1005", true);
    // The bound makes a story that does not end fail at the assertion below instead of hanging:
    // 900 rounds of 0.3 seconds are 270 seconds of play.
    for (int taps = 0; taps < 900 && journey.Story(); ++taps) {
        if (Node* choice = journey.Find("DefaultSelectItemController")) journey.Tap(*choice);
        journey.Tap(sample.shape * 0.5f);
        journey.Wait(0.3);
    }

    ASSERT_TRUE(journey.Settle() && journey.Find("_banners"));
    EXPECT_EQ(journey.Music(), sample.music);
    EXPECT_TRUE(journey.Sees(title) && journey.Find("_backButton")) << "the header";
    EXPECT_TRUE(journey.Sees("ホーム")) << "the footer";
    journey.TapWhenThere("_menuButton");
    EXPECT_TRUE(journey.Sees(sample.ownEntry)) << "the menu is the event's";
}

TEST(EventShellOfScenario, ShowsAGuideOnceAndChecksTheEntryOnce) {
    EventJourney journey;
    journey.Enter(sampleFamilies[0]);
    journey.CloseGuide(sampleFamilies[0]);
    EXPECT_EQ(UserConfig::ScenarioEventGuideStatus.Get(), ",star_soiree:0");

    // Open and not Enter, since Enter would search the master for a scene name that it has already
    // replaced.
    journey.Open(sampleFamilies[0].scene);
    journey.Wait(1);
    EXPECT_FALSE(journey.Sees("次へ")) << "she has read the guide";
    EXPECT_EQ(journey.Server().Count("event/user/status"), 1) << "she is known to have entered";
}

TEST(EventShellOfScenario, KeepsRouteAndFriendsClosedBeforeTheEntryAndShowsWaitingFriends) {
    EventJourney journey;
    journey.Server().SetData(localgame::Endpoint::User, "event/user/status", R"({"entry_flg": 0})");
    journey.Server().SetData(localgame::Endpoint::User, "event/user/badge", R"({"friend": 0, "message": 2})");
    // The search text spans scene and sound, which keeps the change away from other rows with
    // sound 1003. As 12x is not a plain number, the page is expected to play 1001 instead.
    journey.Rewrite("event/mst", R"("EventScenarioEventTopScene:Default","sound_cd":"1003")",
                    R"("ScenarioShellSample:Default","sound_cd":"12x")");
    journey.Open("ScenarioShellSample");
    EXPECT_EQ(journey.Music(), "BUILDIN_BGM/1001");
    journey.CloseGuide(sampleFamilies[0]);
    EXPECT_TRUE(journey.Find("_menuBadge"));
    journey.ChooseFromMenu("ルート");
    journey.Wait(2);
    EXPECT_EQ(journey.Scene(), "ScenarioShellSample");
    EXPECT_TRUE(journey.Sees("!"));
}

TEST(EventFigures, ThePartnerAskedForLastStandsAlone) {
    EventJourney journey;
    auto& view = journey.layouts.Make<ScenarioEventRouteCharaView>("ScenarioEventRouteCharaView",
                                                                   journey.game.SceneRoot());
    // As the carousels do, also while the first one's package is still being opened.
    auto show = [&view](std::string baseNo) -> Routine<> {
        // The test keeps the closure and waits for both routines, so the captured view stays valid
        // while they are suspended. A figure is created only when Prepare answers true, which lets
        // an overtaken request give up.
        view.Clear();
        if (co_await view.Prepare()) co_await view.CreateChara({{baseNo, "smile"}}, {});
    };
    RoutineHandle first = view.StartRoutine(show("1_sorei_court_front"));
    // Starts without waiting for the first request. Whichever of them finishes first, only the
    // figure of this later one may remain.
    RoutineHandle second = view.StartRoutine(show("2_yorin_court_front"));
    journey.Until([&] { return !first.IsRunning() && !second.IsRunning(); });
    EXPECT_TRUE(view.IsLoaded({{"2_yorin_court_front", "smile"}}));
    EXPECT_FALSE(view.IsLoaded({{"1_sorei_court_front", "smile"}}));
}

TEST(EventGuides, AnEventWithoutFilesHasNoneAndLetsThePlayerGoOn) {
    EventJourney journey;
    auto event = std::make_shared<ElectEvent>(Json::Parse(R"({"event_cd": "bare"})").As<ElectEvent>().Get());
    RoutineHandle showing = journey.Run([event](Replies) -> Routine<> {
        bool wasShown = co_await ShowEventGuide(event, GuideKind::Mypage);
        Option<EventStyle> style = co_await EventFiles(*event).LoadStyle();
        EXPECT_FALSE(wasShown || style);
    });
    // There is no guide to tap away here, so the routine has to come to its end by itself.
    journey.Until([&] { return !showing.IsRunning(); });
    EXPECT_TRUE(journey.Settle());
}

// The scene that is asked for first, whether it is built or not and wherever it leads on.
std::string SceneAfter(EventJourney& journey, const std::function<void()>& move) {
    // The node belongs to the scene that is open now, and the reference turns empty when that
    // scene is taken down. A change is thus noticed even if the next scene has the same name.
    Ref<Node> witness = journey.game.SceneRoot().AddChild("Witness");
    move();
    journey.Until([&] { return !witness; });
    bool isPage = journey.Scene() == "BasicWebviewScene";  // which the history passes over
    return isPage ? journey.Scene() : AppSceneManager::Instance().GetLastSceneHistory()->sceneName;
}

TEST(EventMoves, ActionsOpenTheScreensOfTheEventThatTheyName) {
    struct {
        const char *action, *code, *scene;
        bool isRanking;
    } cases[] = {{"scenarioevent_ranking", "star_soiree", "EventScenarioEventCharaRankingScene", true},
                 {"scenarioevent_bonuslist", "star_soiree", "EventScenarioEventBonusListScene", false},
                 {"collectevent_ranking", "rose_tea", "EventCollectEventRankingScene", true},
                 {"collectevent_mypage", "rose_tea", "EventCollectEventMypageScene", false},
                 {"electevent_bonuslist", "moon_vote", "ElectEventBonusListScene", false}};
    EventJourney journey;
    auto& caller = dynamic_cast<Component&>(UIManager::Instance());
    Ref<Node> witness = journey.game.SceneRoot().AddChild("Witness");
    SceneMove::MoveToRanking(EventFamily::Scenario);
    journey.Wait(2);
    EXPECT_TRUE(witness && journey.Settle()) << "no event is active yet";

    for (auto [action, code, scene, isRanking] : cases) {
        ActionRunner::Parameter parameter(action, {{"code", code}});
        EXPECT_EQ(SceneAfter(journey, [&] { ActionRunner::Run(parameter, caller); }), scene);
        // The result is null when the argument is of another type, so for scenes other than
        // rankings the comparison below expects false.
        auto place = AppSceneManager::GetArgument().As<EventRankingPlace>();
        EXPECT_EQ(place && !place->isInsideEvent, isRanking) << action;
        journey.Settle();
    }
    // The earlier witness went with its scene. A new one is needed to show that an unknown code
    // brings up the notice without leaving the current scene.
    witness = journey.game.SceneRoot().AddChild("Witness");
    SceneMove::EnterEvent(EventFamily::Elect, "no_such_event", caller);
    journey.Until([&] { return journey.Sees("イベント終了"); });
    EXPECT_TRUE(witness);
}

TEST(EventPromotions, AnnounceEachRunningFeverOnce) {
    EventJourney journey;
    // The families are awaited one after the other, which fixes the order of the titles below:
    // scenario first, then collect.
    auto announce = [](Replies replies) -> Routine<> {
        co_await EventPromotion::AnnounceFevers(EventFamily::Scenario, UserStatus(replies));
        co_await EventPromotion::AnnounceFevers(EventFamily::Collect, UserStatus(replies));
    };
    RoutineHandle first = journey.Run(announce);
    for (std::string title : {"フィーバータイム", "物語フィーバー"}) {
        journey.Until([&] { return journey.Sees(title); });
        journey.Wait(1);
        journey.Picture(title == "物語フィーバー" ? "event-fever-collect" : "event-fever-scenario");
        journey.TapWhenThere("閉じる");
    }
    EXPECT_FALSE(first.IsRunning());
    RoutineHandle second = journey.Run(announce);
    // No tap is made here: a fever announced a second time would keep the routine waiting to be
    // closed, and this wait would not be met.
    journey.Until([&] { return !second.IsRunning(); });

    journey.Run([](Replies replies) {
        // Counts from the server's time in the reply. The fever ends 3540 seconds later, which is
        // 59 times 60, hence the 00時間59分 expected below.
        int64_t now = replies.Timestamp();
        return EventPromotion::AnnounceItemFever(EventFamily::Elect, "moon_vote", "vote_own_story",
                                                 now + 3540, now);
    });
    journey.Until([&] { return journey.Sees("あと 00時間59分"); });
    EXPECT_EQ(SceneAfter(journey, [&] { journey.TapWhenThere("_banner"); }), "ElectEventMypageScene");
}

TEST(EventPromotions, InviteToEventsThatTheMasterKnows) {
    EventJourney journey;
    // The event "gone" is not in the master and must be passed over. In the raw string \n stays
    // two characters, which become a line break when the JSON is read.
    journey.Server().SetData(localgame::Endpoint::User, "collect/appeal/get", R"({"appeal_list": [
        {"event_cd": "gone"}, {"event_cd": "moon_vote", "modal_title": "今宵の主役を決めるのは、\nあなたの一票です。"}]})");
    journey.Run([](Replies replies) {
        return EventPromotion::ShowAppeals(EventFamily::Collect, replies["collect/appeal/get"]);
    });
    journey.Until([&] { return journey.Sees("イベントへ"); });
    journey.Wait(1);
    journey.Picture("event-appeal");
    // Counted before the button is tapped, so an appeal is recorded when it is shown and not when
    // it is accepted.
    EXPECT_EQ(journey.Server().Count("collect/appeal/save"), 1);
    EXPECT_EQ(SceneAfter(journey, [&] { journey.Tap("イベントへ"); }), "ElectEventMypageScene");
}

TEST(EventPromotions, TheToastOfAGainLeadsToWhereItIsSpent) {
    // This text does not pass through fmt::format, so both placeholders reach the game. The last
    // check expects {0} to be replaced and {1} to remain.
    constexpr auto electionBanner = R"({"banner_list": {"event_top": [{"scene": {"name": "webview", "params":
        {"url": "{0}store/index.html?{1}", "storage": {"_key": "_election", "_value": "');"}}}}]}})";
    struct {
        const char *event, *scene;
        // Rows that leave these out get false. An election without a banner still leads to the
        // event's page; with one it leads to the webview.
        bool isElection = false, hasBanner = false;
    } cases[] = {{"rose_tea", "EventCollectEventMypageScene"},
                 {"moon_vote", "ElectEventMypageScene"},
                 {"rose_tea", "EventCollectEventMypageScene", true},
                 {"rose_tea", "BasicWebviewScene", true, true}};
    for (auto [event, scene, isElection, hasBanner] : cases) {
        // A new journey for each case keeps a changed election flag or banner list from reaching
        // the next one.
        EventJourney journey;
        journey.Server().SetData(localgame::Endpoint::User, "collect/item/info",
                                 fmt::format(R"({{"event_cd": "{}",
            "item_cd": "nml_016_001", "acquisition_list": [{{"acquisition_text": "A"}}]}})",
                                             event));
        if (isElection) journey.Rewrite("collect/mst", R"("election_flg":0)", R"("election_flg":1)");
        if (hasBanner) journey.Server().SetData(localgame::Endpoint::User, "banner/list", electionBanner);
        journey.Run([](Replies replies) { return CollectEventModelessLauncher::Launch(replies); });
        EXPECT_EQ(SceneAfter(journey, [&] { journey.TapWhenThere("月光蝶を手に入れました"); }), scene);
        if (!hasBanner) continue;
        EXPECT_TRUE(
            AppSceneManager::GetArgument().As<BasicWebviewParam>()->url.ends_with("/store/index.html?{1}"));
    }
}

}  // namespace
}  // namespace rosarium
