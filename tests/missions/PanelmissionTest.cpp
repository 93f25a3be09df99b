/*
 * Plays the mission boards and the daily tasks the way a player would, by tapping through a
 * running game that talks to a local server. PanelPlayer gives the tests their vocabulary: deeds
 * are counted on the server, a tab is opened, a panel is found by its picture, and then the
 * panel's state, the texts on screen and the gold on the server are compared. A panel goes from
 * Open through Waiting to Received, and a tap does something different in each of these states.
 * Some tests leave the screen out and call the server or DailyPanel directly.
 */
#include <gtest/gtest.h>

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "localgame/Visit.h"
#include "missions/panels/Dailymission.h"
#include "missions/panels/PanelmissionGridViewCell.h"
#include "tests/journeys/Wanderer.h"
#include "tests/localgame/Caller.h"
#include "ui/SceneArguments.h"
#include "ui/views/Tabs.h"

using namespace rosarium;
using namespace rosarium::missions;
using localgame::Endpoint;
using localgame::Visit;

namespace {

struct PanelPlayer : Wanderer {
    explicit PanelPlayer(const JourneySetup& setup = {}) : Wanderer(setup) {}

    // Opens the scene again even when it is already showing, which is how the tests get to see
    // what has been counted since. A tab of -1 asks for none in particular and leaves the choice
    // to the scene.
    void OpenTab(int tab) {
        Open("PanelmissionScene", rosarium::ScreenPlace{.tab = tab});
        Wait(0.2);
    }
    // Counts the deed directly in the server's Visit, so a test need not play through the screens
    // that would bring it about.
    void Do(const std::string& deed, int64_t times = 1) {
        Server().Change([&](Visit& visit) { visit.Count(deed, times); });
    }
    // Looks the cell up anew on each call, because reopening the scene may replace the cells;
    // don't hold the reference across OpenTab. If two cells share a picture, the first one found
    // is returned.
    PanelmissionGridViewCell& Cell(const std::string& picture) {
        for (auto* cell : game.SceneRoot().GetAllBelow<PanelmissionGridViewCell>())
            if (cell->Item().picture == picture) return *cell;
        // Throwing ends the test with the name of the panel, so callers never have to check for a
        // missing cell.
        throw std::runtime_error("no panel " + picture);
    }
    // This is the state the client shows, not the one the server holds; the two can differ until
    // the scene has heard from the server.
    PanelState StateOf(const std::string& picture) { return Cell(picture).Item().state; }
    void TapPanel(const std::string& picture) {
        Tap(Cell(picture).GetNode());
        Wait(0.6);
    }
    // Unlike a bare Tap, this settles the screen first, so it can follow directly on an action
    // that is still moving things about.
    void Press(std::string_view text) {
        Settle();
        Tap(text);
        Wait(0.6);
    }
    int ActiveTab() { return game.SceneRoot().GetBelow<Tabs>()->ActiveTabIndex(); }
    // Read from the server's wallet, so a reward counts only when it was really booked and not
    // merely displayed.
    int64_t Gold() { return Server().GetPlayer().wallet.gold; }
};

TEST(Panelmission, APanelIsClearedByDoingWhatItSays) {
    PanelPlayer player({.player = "newcomer"});
    player.OpenTab(0);
    // While the panel is Open, a tap only explains it: the dialog names the reward and offers a
    // button to the place where the task is done.
    player.TapPanel("first_dress");
    EXPECT_TRUE(player.Sees("ゴールド × 1000"));
    player.Picture("panels-info");
    player.Tap("着がえへ");
    EXPECT_TRUE(player.ReachScene("AvatarTopScene"));

    // One avatar/save is enough for first_dress, whereas two reads still leave first_read open, so
    // both sides of the threshold are seen on one board.
    player.Do("avatar/save");
    player.Do("read", 2);
    player.OpenTab(0);
    EXPECT_EQ(player.StateOf("first_read"), PanelState::Open);
    EXPECT_EQ(player.StateOf("first_dress"), PanelState::Waiting);
    // Taken just before the tap, so that the difference is this one reward, the same 1000 that the
    // dialog promised above.
    const int64_t gold = player.Gold();
    player.TapPanel("first_dress");
    EXPECT_EQ(player.Gold(), gold + 1000);
    auto& sound = CoreManager::Instance().Sound();
    // Waits for the voice instead of checking at once, since it may start a little after the
    // dialog. Closing the dialog has to silence it again.
    EXPECT_TRUE(player.Until([&] { return sound.IsPlaying(SoundChannelKind::Voice, "VOICE_COMMON/12250"); }));
    player.Picture("panels-clear");
    player.Press("閉じる");
    EXPECT_FALSE(sound.IsPlaying(SoundChannelKind::Voice));

    player.TapPanel("first_dress");
    EXPECT_TRUE(player.Sees("受け取り済み"));
    player.Picture("panels-received");
    // The tap on the received panel must not send a second request, so the count stays at the one
    // from the tap that took the reward.
    EXPECT_EQ(player.Server().Count("panelmission/receivepresent"), 1);
}

TEST(Panelmission, LeadsToWhereItIsPlayedAndCountsWhatSheDoesThere) {
    // Each row is a walk: tap the panel, tap the way, arrive at the scene, then press the taps in
    // order. For first_gacha that is ガチャへ, GachaScene, _playOneButton and _yes. The rows share one
    // player, so later rows start from what earlier ones have left.
    const struct {
        const char *panel, *way, *scene;
        std::vector<const char*> taps;
    } cases[] = {{"first_present", "受け取りに", "PresentBoxScene", {"まとめて受け取る", "_yes", "閉じる"}},
                 {"first_gacha", "ガチャへ", "GachaScene", {"_playOneButton", "_yes"}},
                 {"first_card", "カードへ", "ItemBoxScene", {"_button", "ホームに飾る", "_decide", "_ok"}}};
    PanelPlayer player({.player = "newcomer", .prepare = [](localgame::Server& server) {
                            // She needs no introductions, and has something to draw with and to hang up.
                            localgame::Player regular = localgame::Server({.player = "regular"}).GetPlayer();
                            // Only these three fields are set, and what she has counted stays a
                            // newcomer's. Taking over more of the regular player could clear
                            // panels beforehand and break the check for Open below.
                            server.Change([&](Visit& visit) {
                                visit.player.seen = regular.seen;
                                visit.player.cards = regular.cards;
                                visit.player.items = {{"nml_010_001", 1}};
                            });
                        }});
    for (const auto& [panel, way, scene, taps] : cases) {
        SCOPED_TRACE(panel);
        player.OpenTab(0);
        // Without this check, a panel that was already Waiting would pass the last comparison
        // although the taps had counted nothing.
        ASSERT_EQ(player.StateOf(panel), PanelState::Open);
        player.TapPanel(panel);
        player.Tap(way);
        ASSERT_TRUE(player.ReachScene(scene));
        for (const char* tap : taps) player.Press(tap);
        player.Settle();
        player.OpenTab(0);
        EXPECT_EQ(player.StateOf(panel), PanelState::Waiting);
    }
}

TEST(Panelmission, TheLastRewardCompletesTheBoardOnce) {
    PanelPlayer player;
    // These three deeds supply what the default player still lacks; avatar/save, which clears
    // first_dress, is not among them because she already has it.
    for (const char* deed : {"card/save", "greet", "takeover"}) player.Do(deed);
    player.OpenTab(0);
    for (const char* panel : {"first_dress", "first_lesson", "first_card", "first_greet"}) {
        player.TapPanel(panel);
        player.Press("閉じる");
    }
    // Four rewards have been taken and the board is still incomplete; the fifth, below, brings the
    // frame.
    EXPECT_FALSE(player.Find("_completeFrame"));
    player.TapPanel("4");
    EXPECT_TRUE(player.Find("_completeFrame"));
    // The dialogs come one after the other: the frame is already there while the panel's own
    // reward is shown, but the card for the whole board is announced only once that dialog is
    // closed.
    EXPECT_FALSE(player.Sees("星灯りに願うこと"));
    player.Press("閉じる");
    EXPECT_TRUE(player.Sees("星灯りに願うこと\n★4"));
    EXPECT_TRUE(Has(player.Server().GetPlayer().cards, "sorei_4"));
    player.Picture("panels-complete-dialog");
    player.Press("閉じる");
    player.Picture("panels-complete");

    // Tapping a panel of the finished board must not announce the card again. Reopening the tab
    // then shows that the frame also comes back from the server's status, not only from the moment
    // of completion.
    player.TapPanel("4");
    player.Press("閉じる");
    EXPECT_FALSE(player.Sees("星灯りに願うこと"));
    player.OpenTab(0);
    EXPECT_TRUE(player.Find("_completeFrame"));
}

TEST(Panelmission, OpensOnATabThatIsThere) {
    constexpr auto newcomerOnly = R"([{"panelmission_cd": "1", "type": "nml"}])";
    constexpr auto unfinished = R"({"all_comp_present_status": -1})";
    constexpr auto endlessEvent = R"([{"panelmission_cd": "soiree", "type": "evt", "start": 0, "end": 0}])";
    // A null pointer keeps the server's own data. With nothing asked (-1), tab 1 opens by default,
    // tab 2 when the status is "{}", and tab 0 when there is only the nml board and it is
    // unfinished. Tab 7 does not exist and falls back to 0, as does tab 1 when only the nml board
    // is there. With just an evt board whose start and end are 0, asking for tab 0 leads to 2.
    const struct {
        const char *boards, *status;
        int asked, opened;
    } cases[] = {{nullptr, nullptr, -1, 1},     {nullptr, "{}", -1, 2},
                 {nullptr, nullptr, 7, 0},      {newcomerOnly, unfinished, -1, 0},
                 {newcomerOnly, nullptr, 1, 0}, {endlessEvent, nullptr, 0, 2}};
    for (auto [boards, status, asked, opened] : cases) {
        // The bindings are copied through named captures, which also works with compilers that do
        // not let a lambda capture a structured binding itself.
        PanelPlayer player({.prepare = [=, boards = boards, status = status](localgame::Server& server) {
            if (boards) server.SetData(Endpoint::Master, "panelmission/mst", boards);
            if (status) server.SetData(Endpoint::User, "panelmission/get", status);
        }});
        player.OpenTab(asked);
        EXPECT_EQ(player.ActiveTab(), opened) << asked;
        // This compares pointers, not texts. It works because the table holds the very pointer of
        // endlessEvent; a row with an equal literal of its own would not match.
        EXPECT_EQ(player.Sees("はじめて"), boards != endlessEvent);
    }
}

TEST(Panelmission, StatusesOfUnknownPanelsAreSkipped) {
    PanelPlayer player;
    // "lost" belongs to no board and must simply be passed over. first_card is cleared but has no
    // receive_flg, which makes it Waiting; first_read is not listed at all, which makes it Open.
    player.Server().SetData(Endpoint::User, "panelmission/get", R"({"panels": [
        {"panelmission_panel_cd": "lost", "clear_flg": 1, "receive_flg": 1},
        {"panelmission_panel_cd": "first_card", "clear_flg": 1}]})");
    player.OpenTab(0);
    EXPECT_EQ(player.StateOf("first_card"), PanelState::Waiting);
    EXPECT_EQ(player.StateOf("first_read"), PanelState::Open);
    EXPECT_FALSE(player.Find("_completeFrame"));
}

TEST(Dailymission, BeginsAnewOnTheNextDay) {
    PanelPlayer player;
    player.Do("read");
    // The greeting belongs to task 3 and is left unreceived on purpose, so that there is a reward
    // that can lapse overnight.
    player.Do("greet");
    player.OpenTab(2);
    const int64_t gold = player.Gold();
    player.TapPanel("1");
    EXPECT_TRUE(player.Until([] {
        return CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Voice, "VOICE_COMMON_8/11320");
    }));
    player.Picture("daily-clear");
    player.Press("閉じる");
    EXPECT_EQ(player.Gold(), gold + 300);
    player.Picture("daily-received");

    // The day changes while the tab stays open, so the client still shows yesterday's states. The
    // next tap on a waiting task has to discover this: it pays nothing, and every task checked
    // afterwards is Open again.
    player.Server().PassTime(std::chrono::days(1));
    player.TapPanel("3");
    EXPECT_TRUE(player.Sees("日付が変わりました"));
    player.Press("閉じる");
    EXPECT_EQ(player.StateOf("1"), PanelState::Open);
    EXPECT_EQ(player.StateOf("3"), PanelState::Open);
    EXPECT_EQ(player.Gold(), gold + 300);
}

TEST(Dailymission, ADaysTasksAreDoneThroughTheirOwnButtons) {
    // The steps are texts tapped one after the other, and end is the text that must then be
    // reachable. Task 2 goes through its lesson twice. Tasks 4 and 5 start from the same button
    // text but must arrive at different events.
    const struct {
        const char* task;
        std::vector<std::string_view> steps;
        const char* end;
    } cases[] = {{"1", {"物語へ", "_prompt", "読む"}, "つづきを読む"},
                 {"2", {"レッスンへ", "レッスンする", "レッスンへ", "レッスンする"}, "レッスンへ"},
                 {"3", {"フレンドへ", "フレンド一覧", "あいさつ", "_yes"}, "閉じる"},
                 {"4", {"イベントへ"}, "ランキング"},
                 {"5", {"イベントへ"}, "ふれあい"}};
    PanelPlayer player;
    player.Server().Change([](Visit& visit) { visit.player.excellent_count = 0; });  // no date comes between
    player.OpenTab(2);
    for (const auto& [task, steps, end] : cases) {
        SCOPED_TRACE(task);
        ASSERT_EQ(player.StateOf(task), PanelState::Open);
        player.TapPanel(task);
        ASSERT_TRUE(player.Go(steps) && player.GetTo(end));
        player.OpenTab(2);
        EXPECT_EQ(player.StateOf(task), PanelState::Waiting);
    }
    // Nobody has tapped 6 and no reward has been taken, so it is enough that the other five are
    // done; they need not be received. The greeting from task 3 also counts for first_greet on the
    // first tab.
    EXPECT_EQ(player.StateOf("6"), PanelState::Waiting) << "that of all others";
    player.OpenTab(0);
    EXPECT_EQ(player.StateOf("first_greet"), PanelState::Waiting);
}

TEST(Dailymission, CountsAsReceivedOnlyWhenTheServerSaysSo) {
    PanelPlayer player;
    player.Do("read");
    player.OpenTab(2);
    // 1612 is what the server answers for a reward already given, so the panel may close; the
    // other two leave it Waiting for another try. 1612 has to stay last, because after it the
    // panel is no longer there to be received.
    for (auto [status, state] : {std::pair{"1610", PanelState::Waiting},
                                 {"1613", PanelState::Waiting},
                                 {"1612", PanelState::Received}}) {
        // Applies to a single request, so each round sets its own answer and nothing carries over
        // to the next.
        player.Server().Disturb("dailymission/receivepresent", {.status = status, .times = 1});
        player.TapPanel("1");
        EXPECT_EQ(player.StateOf("1"), state) << status;
        EXPECT_FALSE(player.Sees("ミッション達成"));
    }
}

TEST(Dailymission, SkipsTasksOutsideTheRowAndClosesThoseWithoutStatus) {
    PanelPlayer player({.prepare = [](localgame::Server& server) {
        // order_no gives the place in the row and the picture by which the cell is found. 0 and 7
        // lie outside it, and c at 2 remains. As the user data speaks only of a, c has no status:
        // it shows 開催前, and tapping it opens no dialog.
        server.SetData(Endpoint::Master, "dailymission/mst",
                       R"([{"dailymission_group_cd": "daily", "panels": [
            {"dailymission_cd": "a", "order_no": 0}, {"dailymission_cd": "b", "order_no": 7},
            {"dailymission_cd": "c", "order_no": 2}]}])");
        server.SetData(Endpoint::User, "dailymission/get",
                       R"({"user_dailymission": [{"dailymission_cd": "a"}]})");
    }});
    player.OpenTab(2);
    EXPECT_TRUE(player.Sees("開催前"));
    player.TapPanel("2");
    EXPECT_FALSE(player.Sees("閉じる"));
}

TEST(Dailymission, VisitsLeadToTheRunningEvents) {
    // A scenario event with limited_event_flg 1 is preferred to one listed before it, so b wins
    // over a; with flag 2 the first in the list is taken. vote_event_flg 1 leads to
    // electevent_mypage, any other value here to collectevent_mypage. With no event running the
    // way remains but its code is empty.
    const struct {
        const char *type, *events, *action, *code;
    } cases[] = {{"scenario_event_login",
                  R"({"scenario": [{"event_cd": "a"}, {"event_cd": "b", "limited_event_flg": 1}]})",
                  "scenarioevent_mypage", "b"},
                 {"scenario_event_login",
                  R"({"scenario": [{"event_cd": "a"}, {"event_cd": "b", "limited_event_flg": 2}]})",
                  "scenarioevent_mypage", "a"},
                 {"collect_event_login", R"({"collect": [{"event_cd": "v", "vote_event_flg": 1}]})",
                  "electevent_mypage", "v"},
                 {"collect_event_login", R"({"collect": [{"event_cd": "v", "vote_event_flg": 2}]})",
                  "collectevent_mypage", "v"},
                 {"collect_event_login", "{}", "collectevent_mypage", ""}};
    for (auto [type, events, action, code] : cases) {
        auto way = DailyPanel{.DailyMissionType = type}.Action(UserStatus(Json(), Json::Parse(events), 0));
        EXPECT_EQ(way.Name, action);
        EXPECT_EQ(way.Param.GetAsString("code"), code);
    }
}

TEST(Dailymission, TheServerCountsRequestsAndGivesEachRewardOnce) {
    localgame::Caller regular({.player = "regular"});
    // The day is taken from the server's own answer, so the request names the day on which the
    // server believes itself to be.
    JsonValue all{{"dailymission_ymd", regular.User("dailymission/get")["dailymission_ymd"]},
                  {"dailymission_cd", "daily_all"}};
    const int waiting = regular.User("user/badge").GetAsInt("panelmission_present", 0);
    // Asking for an event's status is what counts as visiting it, and so these two requests fulfil
    // two of the six tasks.
    regular.User("event/user/status", {{"event_cd", "star_soiree"}});
    regular.User("collect/user/status", {{"event_cd", "rose_tea"}});
    regular.server.Change([](Visit& visit) {
        visit.Count("read");
        visit.Count("greet");
        // One short of the 20 needed: with 19 spent the reward for all tasks is refused with 1613,
        // and the single point spent below is what completes the stamina task and with it the
        // whole set.
        visit.Spend({"stamina_p", 19});
    });
    EXPECT_EQ(regular.StatusOf("dailymission/receivepresent", all), "1613");
    regular.server.Change([](Visit& visit) { visit.Spend({"stamina_p", 1}); });
    // Six tasks, a first greeting, and the event board's second story.
    EXPECT_EQ(regular.User("user/badge").GetAsInt("panelmission_present", 0), waiting + 8);
    EXPECT_EQ(regular.StatusOf("dailymission/receivepresent", all), "200");
    // Asking again for the same day gives nothing more and is answered with a status of its own,
    // 1612.
    EXPECT_EQ(regular.StatusOf("dailymission/receivepresent", all), "1612");
    EXPECT_EQ(regular.StatusOf("panelmission/receivepresent", {{"panelmission_panel_cd", "first_read"}}),
              "1601");
    EXPECT_EQ(regular.StatusOf("panelmission/receivepresent", {{"panelmission_panel_cd", "first_card"}}),
              "1601");
}

TEST(Panelmission, LooksRightInEveryShape) {
    int tab = 0;
    for (auto [name, shape] : Play::shapes) {
        PanelPlayer player({.shape = shape});
        // Each shape gets the next tab, so the pictures cover different tabs without taking every
        // tab in every shape.
        player.OpenTab(tab++);
        player.Picture(std::string("panels-") + name);
        player.Press("_helpButton");
        EXPECT_TRUE(player.Sees("報酬を受け取れます"));
        player.Picture(std::string("panels-help-") + name);
    }
}

}  // namespace
