/*
 * Walks a player through the ranking, bonus and history screens against the local server, which
 * the tests prepare by changing her visit, moving its time or replacing replies. Contender drives
 * the screens by taps and keeps pictures, while the Caller tests ask the server alone. A changed
 * visit or reply has to be in place before a scene is opened, as the tests read what the scene
 * shows from then on. Moves between scenes need their waits before the next tap or check.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <chrono>
#include <regex>
#include <thread>

#include "avatar/rig/ThumbnailLoader.h"
#include "core/IUIManager.h"
#include "engine/base/Files.h"
#include "events/state/SceneMove.h"
#include "localgame/Calendar.h"
#include "localgame/Events.h"
#include "minigames/MinigameRules.h"
#include "story/player/StoryPlayer.h"
#include "tests/KeepPicture.h"
#include "tests/journeys/Customer.h"
#include "tests/localgame/Caller.h"
#include "ui/ForemostCanvasController.h"
#include "ui/SceneArguments.h"
#include "ui/actions/ActionRunner.h"
#include "ui/shell/HeaderController.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium {
namespace {

using localgame::Endpoint;
using ServerEvent = localgame::Event;

constexpr EventRankingPlace insideTheEvent{.isInsideEvent = true};

bool Mentions(const std::string& text, const std::string& part) { return text.find(part) != text.npos; }

// Adds the moves that these screens share. They work on whatever scene is open, and most of them
// wait out the transition they cause.
struct Contender : Customer {
    using Customer::Customer;

    void GoBack() {
        Settle();
        // Some scenes bring their own header, and its back button is the one to tap. Elsewhere the
        // common header of the UIManager serves.
        auto* own = game.SceneRoot().GetBelow<HeaderController>();
        Tap(*(own ? own : UIManager::Instance().Header())->GetNode().Find("_backButton"));
        Wait(1.1);
        Settle();
    }

    // Does what a banner's tap would do, without the banner. The action wants a component of the
    // scene as its origin, so the scene must have at least one label.
    void FollowBanner(const char* action, const char* eventCode) {
        ActionRunner::Run(ActionRunner::Parameter(action, {{"code", eventCode}}),
                          *game.SceneRoot().GetBelow<engine::Label>());
        Wait(1.5);
        Settle();
    }

    // Through an event's guides and news.
    void ReadDialogs() {
        Wait(1.5);
        // Ends when no dialog is left. The bound of 20 keeps a dialog that will not close from
        // holding up the test forever.
        for (int pages = 0; pages < 20 && ForemostCanvasController::Instance().IsActiveChildren(); ++pages) {
            // Turning the page goes before closing, so that all pages are read. A dialog with
            // neither button gets a tap near the screen's edge.
            Find("_nextButton") ? Tap("_nextButton")
            : Find("閉じる")    ? Tap("閉じる")
                                : Tap(engine::Vector2{4, 700});
            Wait(1.5);
        }
    }

    // A scene can hold several lists, of which this takes the first active one. One must be
    // active, since the result is not checked.
    List& ShownList() {
        auto lists = game.SceneRoot().GetAllBelow<List>();
        return **std::ranges::find_if(lists, [](List* list) { return list->GetNode().IsActiveInTree(); });
    }

    // Counts from 0. The row is centred and given two frames first, so that it has a cell to tap.
    void PressRow(int index) {
        ShownList().Centering(index);
        Frame(2);
        Tap(*ShownList().CellAt(index));
        Wait(1.1);
    }

    // What the share sheet was given; its picture is kept with the others.
    std::string Share(const std::string& picture) {
        // Sharing needs a screen that is really drawn, so drawing is on just for this. The text
        // returned is the last call that the phone received, and the picture is read from where
        // sharing leaves it.
        PlaySeen();
        Tap("シェア");
        Wait(0.3);
        PlayUnseen();
        KeepPicture(picture, engine::ReadFile(TemporaryTextureCapture::DefaultTexturePath()).value());
        return Phone().calls.back();
    }

    // Reaches running events only. If none in the family has the code, play is not called and
    // nothing changes, so a mistyped code shows only in later checks.
    void InEvent(ServerEvent::Family family, const std::string& code,
                 std::function<void(ServerEvent&)> play) {
        Server().Change([&](localgame::Visit& visit) {
            for (ServerEvent& event : ServerEvent::Running(visit, family))
                if (event.code == code) play(event);
        });
    }

    // The label must exist in the open scene, as it is used unchecked.
    std::string TextOf(std::string_view label) { return Find(label)->Get<engine::Label>()->Text(); }
};

TEST(Rankings, TheMonthHasPagesBordersBonusesAndAPictureToShare) {
    Contender her;
    her.Open("MonthlyRankingScene");
    her.Picture("ranking-month");
    EXPECT_FALSE(her.Sees("シェア"));
    // The month's 131 players fill one page of 100 and a second of 31.
    EXPECT_EQ(her.ShownList().Count(), 100);
    her.Press("right");
    EXPECT_TRUE(her.Sees("2 / 2"));
    EXPECT_EQ(her.ShownList().Count(), 31);
    her.PressRow(3);
    EXPECT_EQ(her.Scene(), "FriendProfileScene");
    her.GoBack();

    her.Press("報酬一覧");
    her.Picture("ranking-month-bonuses");
    her.Press("閉じる");
    her.Press("ボーダー");
    her.Picture("ranking-month-borders");
    her.Press("閉じる");

    her.Press("先月");
    her.Picture("ranking-month-last");
    // Tapped without drawing, unlike in Share, to see the failure told.
    her.Press("シェア");
    EXPECT_TRUE(her.Sees("画像を保存できませんでした")) << "where nothing is drawn";
    her.Press("閉じる");
    EXPECT_TRUE(Mentions(her.Share("ranking-month-shared"), her.TextOf("_lastRank")));
    // Ranks count from 1 and rows from 0. The number is read up to its first other character. That
    // the row opens her own profile proves that it is hers.
    her.PressRow(std::stoi(her.TextOf("_lastRank")) - 1);
    EXPECT_EQ(her.Scene(), "MyProfileScene");
    her.GoBack();
    EXPECT_TRUE(her.Sees("シェア")) << "back on last month's tab";
}

TEST(Rankings, ANewMonthBeginsAtNothingAndPaysTheLastOnesRewardOnce) {
    Contender her;
    her.Server().SetTime(localgame::MonthBegin(her.Server().Now(), 1) - 60);  // nobody gets any further
    her.Open("MonthlyRankingScene");
    ASSERT_EQ(her.TextOf("_point"), "2,360 pt");
    std::string rank = her.TextOf("_thisRank");
    size_t presents = her.Player().presents.size();

    int64_t now = her.Server().Now();
    // Goes day by day until the month's number changes, so it needs no knowledge of the month's
    // length.
    while (localgame::MonthNumber(her.Server().Now()) == localgame::MonthNumber(now))
        her.Server().PassTime(std::chrono::days(1));
    // The second visit must find the same single present: the reward is paid on the first one and
    // not again.
    for (int visit = 0; visit < 2; ++visit) {
        her.Open("MonthlyRankingScene");
        EXPECT_EQ(her.TextOf("_point"), "0 pt");
        EXPECT_EQ(her.TextOf("_thisRank"), "圏外");
        // The rank she held at the end of the old month now stands as last month's.
        EXPECT_EQ(her.TextOf("_lastRank"), rank);
        EXPECT_EQ(her.Player().presents.size(), presents + 1);
    }
}

TEST(Rankings, OfAMonthGrowAsOftenAsThePageSays) {
    constexpr int64_t hour = localgame::secondsAnHour, minute = localgame::secondsAMinute;
    localgame::Caller her({.player = "regular"});
    int64_t month = localgame::MonthBegin(her.server.Now()), sumBefore = 0;
    // Takes the day as people count it, from 1, and a time since midnight.
    auto at = [&](int day, int64_t time) { return localgame::Midnight(month, day - 1) + time; };
    // Each pair is a moment and the tally that must be shown then. Through day 22 the tally is
    // made daily at 5:00, so a second before 5:00 on day 10 still shows day 9. From day 23 it is
    // made every ten minutes: 0:12 shows 0:10, and 23:59 shows 23:50.
    for (auto [now, tally] : {std::pair{at(1, 5 * hour), at(1, 5 * hour)},
                              {at(10, 5 * hour - 1), at(9, 5 * hour)},
                              {at(22, 24 * hour - 1), at(22, 5 * hour)},
                              {at(23, 12 * minute), at(23, 10 * minute)},
                              {at(28, 23 * hour + 59 * minute), at(28, 23 * hour + 50 * minute)}}) {
        her.server.SetTime(now);
        Json reply = her.User("monthlyranking/list");
        EXPECT_EQ(reply.GetAsLong("this_monthly_last_ranking_generated_date", 0), tally);
        EXPECT_EQ(reply["this_monthly_ranking_list"].Size(), 131u);
        int64_t sum = 0;
        for (const Json& row : reply["this_monthly_ranking_list"].Elements())
            sum += row.GetAsLong("monthly_point", 0);
        // Later tallies must show more points in total, not just a newer date.
        EXPECT_GT(sum, sumBefore);
        sumBefore = sum;
    }
    // No time passes between this grant and the question, so her own rank cannot be waiting for a
    // tally.
    her.server.Change(
        [](localgame::Visit& visit) { visit.Grant(localgame::Reward::Balance("minigame_p", 9000)); });
    EXPECT_EQ(her.User("monthlyranking/status")["this_monthly_list"].GetAsLong("rank", 0), 1)
        << "hers count at once";
}

TEST(Rankings, PayTheMonthInWhichSheLastPlayedHoweverLongAgoThatWas) {
    localgame::Caller her({.player = "regular"});
    // This first call puts her into the current month. After 100 days the next one pays for that
    // month alone: one present, not one for each month gone by.
    her.User("user/status");
    size_t presents = her.server.GetPlayer().presents.size();
    her.server.PassTime(std::chrono::days(100));
    her.User("user/status");
    EXPECT_EQ(her.server.GetPlayer().presents.size(), presents + 1);
}

TEST(Rankings, WhileTalliedTheyShowNoRanks) {
    Contender her;
    // A rank of 0 stands for a tally under way, and is shown as it is. A missing last month reads
    // as outside the ranking.
    her.Server().SetData(Endpoint::User, "monthlyranking/status", R"({"this_monthly_list": {"rank": 0}})");
    her.Open("MonthlyRankingScene");
    her.Picture("ranking-month-tallying");
    EXPECT_EQ(her.TextOf("_thisRank"), "0位");
    EXPECT_EQ(her.TextOf("_lastRank"), "圏外");
    EXPECT_TRUE(her.Find("_tallying"));
    EXPECT_FALSE(her.Sees("1 / 2"));

    her.Server().SetData(Endpoint::User, "ranking/list", R"({"last_timestamp": -1})");
    her.Open("RankingScene");
    EXPECT_TRUE(her.Find("_tallying"));
    EXPECT_TRUE(her.Sees("まだランキングに入った人はいません"));

    // The reply does hold a rank of 5, but the page must say that votes are being counted and must
    // lock the border button.
    her.Server().SetData(Endpoint::User, "collect/user/status", R"({"ranking": 5, "rankin_flg": 1})");
    her.Open("ElectEventRankingScene", insideTheEvent);
    EXPECT_EQ(her.TextOf("_rankValue"), "集計中");
    EXPECT_TRUE(her.Find("_tallying"));
    EXPECT_FALSE(her.Find("_borderButton")->Get<engine::Button>()->IsInteractable());
}

TEST(Rankings, OnlyThoseOfVotesGroupTheDigitsOfARank) {
    Contender her;
    her.Server().SetData(Endpoint::User, "monthlyranking/list",
                         R"({"this_monthly_ranking_list": [{"rank": 1234}]})");
    her.Open("MonthlyRankingScene");
    EXPECT_TRUE(her.Sees("1234"));

    // Both event scenes read this same reply, so the comma in the second comes from the scene and
    // not from the server.
    her.Server().SetData(Endpoint::User, "collect/ranking/list",
                         R"({"rank_tally_flg": 1, "ranking_list": [{"rank": 1234}]})");
    her.Open("EventCollectEventRankingScene", insideTheEvent);
    EXPECT_TRUE(her.Sees("1234"));
    her.Open("ElectEventRankingScene", insideTheEvent);
    EXPECT_TRUE(her.Sees("1,234"));
}

TEST(Rankings, AmongAllPlayersHerLessonsCountToday) {
    Contender her;
    her.Open("RankingScene");
    her.Picture("ranking-players");
    // She starts outside the day's ranking, so the first place below can come only from the points
    // added.
    EXPECT_EQ(her.TextOf("_friendshipDailyText"), "圏外");

    her.Server().Change([](localgame::Visit& visit) { visit.player.wallet.minigame_point += 9000; });
    // The tab is part of the place, and it has to survive the visit to her profile.
    her.Open("RankingScene", ScreenPlace{.tab = 2});
    EXPECT_EQ(her.TextOf("_friendshipDailyText"), "1位");
    EXPECT_EQ(her.TextOf("_friendshipLegendText"), "1位");
    her.PressRow(0);
    EXPECT_EQ(her.Scene(), "MyProfileScene");
    her.GoBack();
    EXPECT_TRUE(her.Sees("9,000")) << "back on the same tab";
}

TEST(Rankings, ALessonThatShePlaysPutsHerInTheDaysRanking) {
    Contender her;
    her.Open("RankingScene");
    ASSERT_EQ(her.TextOf("_friendshipDailyText"), "圏外");

    her.Open(minigames::MainVenue.lessonScene);
    her.Wait(0.5);
    her.Tap("_lessonButton");
    // Settles only if the result scene was reached, and stops the test otherwise.
    ASSERT_TRUE(her.ReachScene(minigames::Lesson.resultScene) && her.Settle());

    her.Open("RankingScene", ScreenPlace{.tab = 2});
    std::string rank = her.TextOf("_friendshipDailyText");
    // Must hold before the rank is read as a number: the text for being unranked has no digits,
    // and std::stoi would throw.
    ASSERT_TRUE(rank.ends_with("位")) << rank;
    her.PressRow(std::stoi(rank) - 1);
    EXPECT_EQ(her.Scene(), "MyProfileScene");
}

TEST(Rankings, VotesMoveHerUpAndEachCharacterHasHisOwn) {
    Contender her({.shape = Play::tablet});
    // She gains 400 and spends them all on character "2". The second argument is the line for her
    // history.
    her.InEvent(ServerEvent::Family::Items, "moon_vote", [](ServerEvent& event) {
        event.Gain(400, "贈りもの");
        event.Use(400, "投票", "2");
    });
    her.Open("ElectEventRankingScene", EventRankingPlace{true, EventRankingPlace::PanelType::RouteSelect});
    her.Picture("ranking-vote-charas");
    EXPECT_TRUE(her.Sees("圏外"));
    // Two texts take turns in one place. This one appears only after the wait of four seconds.
    EXPECT_FALSE(her.Sees("王冠は、最上位の報酬に届いているしるしです")) << "the hint stands there";
    her.Wait(4);
    EXPECT_TRUE(her.Sees("王冠は、最上位の報酬に届いているしるしです"));
    her.PressRow(1);
    her.Picture("ranking-vote-chara");
    // The row pressed is the second, and the question sent to the server must name the same
    // character that she voted for.
    EXPECT_EQ(her.LastAsked("collect/ranking/votelist").GetAsString("vote_chara_cd"), "2");
    EXPECT_EQ(her.TextOf("_paramValue"), "400");
    her.GoBack();

    her.Press("総合");
    her.Picture("ranking-vote-total");
    EXPECT_EQ(her.TextOf("_rankValue"), "1位");
    // While the event runs, its ranking cannot be shared.
    EXPECT_FALSE(her.Sees("シェア"));
    her.Press("グループ");
    her.Picture("ranking-vote-groups");
    EXPECT_TRUE(her.Sees("400"));
    her.GoBack();
    EXPECT_EQ(her.Scene(), "ElectEventMypageScene");
}

TEST(Rankings, InsideAnEventABorderRowLeadsToAProfileAndBack) {
    struct Case {
        const char *scene, *notice, *profile;
    };
    Contender her;
    for (const Case& c : std::initializer_list<Case>{
             {"EventCollectEventRankingScene", "使った月光蝶の数で順位が決まります。", "FriendProfileScene"},
             {"EventScenarioEventCharaRankingScene", "ときめきの合計で順位が決まります。",
              "EventScenarioEventFriendProfileScene"}}) {
        SCOPED_TRACE(c.scene);
        her.Open(c.scene, insideTheEvent);
        her.Picture(fmt::format("ranking-{}", c.scene));
        her.Press("ボーダー");
        // The cell is taken from the border dialog itself, because ShownList could give the
        // ranking's list behind it.
        her.Tap(*her.Find("_borders")->GetBelow<List>()->CellAt(0));
        her.Wait(1.1);
        EXPECT_EQ(her.Scene(), c.profile);
        her.GoBack();
        EXPECT_TRUE(her.Sees(c.notice));
        EXPECT_FALSE(her.Sees("シェア"));
    }
}

TEST(Rankings, ARunningScenarioEventWithoutVotesLeadsToItsTotalRanking) {
    // Takes the server's own event master and turns off each vote flag in it, so that everything
    // else about the events stays as it is. This happens before any scene reads the master. The
    // text is copied out first and set after Change has returned.
    Contender her({.prepare = [](localgame::Server& server) {
        std::string master;
        server.Change([&](localgame::Visit& visit) { master = visit.masters.Find("event/mst").Text(); });
        server.SetData(Endpoint::Master, "event/mst",
                       std::regex_replace(master, std::regex(R"("vote_flg":\s*1)"), R"("vote_flg":0)"));
    }});
    her.Open("EventScenarioEventMypageScene");
    her.ReadDialogs();
    // The name finds the label, and the button to tap is above it.
    her.Tap(her.Find("ランキング")->GetAbove<engine::Button>()->GetNode());
    her.Wait(1.1);
    her.Settle();
    ASSERT_EQ(her.Scene(), "EventScenarioEventRankingScene");
    her.Picture("ranking-scenario-total");
    EXPECT_TRUE(her.TextOf("_rankValue").ends_with("位"));
    EXPECT_FALSE(her.Sees("シェア"));

    her.PressRow(0);
    EXPECT_EQ(her.Scene(), "EventScenarioEventFriendProfileScene");
    her.GoBack();
    // Two steps back lead through the ranking to the event's own page, so the profile has not
    // replaced the ranking in the history.
    EXPECT_EQ(her.Scene(), "EventScenarioEventRankingScene");
    her.GoBack();
    EXPECT_EQ(her.Scene(), "EventScenarioEventMypageScene");
}

TEST(Rankings, OfEveryEventOutlastIt) {
    struct Case {
        const char *action, *event, *title, *scene, *profile;
    };
    Contender her({.shape = Play::tallPhone});
    // After twenty days the four events are over, and their rankings are reached by banner from
    // the common ranking scene.
    her.Server().PassTime(std::chrono::days(20));
    for (const Case& c : std::initializer_list<Case>{
             {"scenarioevent_ranking", "soiree_eve", "前夜祭", "EventScenarioEventRankingScene",
              "FriendProfileScene"},
             {"scenarioevent_ranking", "star_soiree", "星灯りの夜会", "EventScenarioEventCharaRankingScene",
              "EventScenarioEventFriendProfileScene"},
             {"collectevent_ranking", "rose_tea", "薔薇のお茶会", "EventCollectEventRankingScene",
              "FriendProfileScene"},
             {"electevent_ranking", "moon_vote", "宵月総選挙", "ElectEventRankingScene",
              "FriendProfileScene"}}) {
        SCOPED_TRACE(c.event);
        her.Open("RankingScene");
        her.FollowBanner(c.action, c.event);
        ASSERT_EQ(her.Scene(), c.scene);
        her.Picture(fmt::format("ranking-final-{}", c.event));
        std::string shared = her.Share(fmt::format("ranking-shared-{}", c.event));
        // The text shared must name the event and the same rank as the page.
        EXPECT_TRUE(Mentions(shared, c.title) && Mentions(shared, her.TextOf("_rankValue"))) << shared;

        her.PressRow(0);
        EXPECT_EQ(her.Scene(), c.profile);
        her.GoBack();
        EXPECT_EQ(her.Scene(), c.scene);
        her.GoBack();
        EXPECT_EQ(her.Scene(), "RankingScene");
    }

    // A character's ranking is shared with his name in the text.
    her.FollowBanner("electevent_ranking", "moon_vote");
    her.Press("キャラ別");
    her.PressRow(0);
    EXPECT_TRUE(Mentions(her.Share("ranking-shared-chara"), "ソレイ"));
}

TEST(Rankings, AFlickNeverShowsAnothersFace) {
    Contender her;
    her.Open("MonthlyRankingScene");
    // Slow pictures arrive after the list has moved on, when their cell may already belong to
    // another player.
    her.Server().Disturb("userdata/avatar/750/thumbnail/", {.delay = std::chrono::milliseconds(40)});
    her.isBusy = [] { return false; };  // frames go on while the pictures are under way
    std::map<std::string, engine::SpriteRef> faces;
    for (int step = 0; step < 120; ++step) {
        // Steps of 7 modulo 40 reach all 40 rows, since the two share no factor, and do so three
        // times in 120 steps. Each move is a jump of 7 rows or back by 33, so cells are reused
        // while their pictures are still loading.
        int index = step * 7 % 40;
        her.ShownList().Centering(index);
        her.Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        engine::Node& row = *her.ShownList().CellAt(index);
        engine::SpriteRef face = row.GetBelow<PlayerThumbnail>()->ShownSprite();
        // An empty face is allowed while the picture loads. Only a wrong one is an error.
        if (!face) continue;
        std::string name = row.Find("name")->Get<engine::Label>()->Text();
        // Holds both ways: one name keeps one face, and two names never share one. This needs the
        // names in the list to differ.
        for (auto& [other, hers] : faces) EXPECT_EQ(hers == face, other == name) << name << " and " << other;
        faces[name] = face;
    }
    // Without a single face the loop would have compared nothing.
    EXPECT_FALSE(faces.empty());
}

TEST(BonusLists, MarkWhatSheHasEarned) {
    Contender her;
    // Scrolls through the rows until the headline matches, as only a row in view is sure to have
    // its cell.
    auto isStamped = [&](std::string_view text) {
        for (int i = 0; i < her.ShownList().Count(); ++i) {
            her.ShownList().Centering(i);
            her.Frame();
            engine::Node& row = *her.ShownList().CellAt(i);
            if (row.Find("_headline")->Get<engine::Label>()->Text() == text)
                return row.Find("_earnedIcon")->IsActive();
        }
        // A text found nowhere fails the test here. Otherwise the false returned would satisfy an
        // EXPECT_FALSE.
        ADD_FAILURE() << text;
        return false;
    };
    // Twelve more bring her total to at least 15 but not to 30, so the two marks below must
    // differ.
    her.InEvent(ServerEvent::Family::Items, "rose_tea",
                [](ServerEvent& event) { event.Use(12, "ふれあい"); });
    her.Open("EventCollectEventBonusListScene");
    her.Picture("bonuses-collect");
    her.Press("累計報酬");
    her.Picture("bonuses-collection");
    EXPECT_TRUE(isStamped("15回"));
    EXPECT_FALSE(isStamped("30回"));
    her.Press("着用イメージ");
    her.Picture("bonuses-samples");
    auto shown = [&] { return her.Find("_samples")->Find("_picture")->Get<engine::Image>()->ShownSprite(); };
    engine::SpriteRef first = shown();
    // The sample pictures change by themselves, and six seconds must be enough to see it.
    her.Until([&] { return shown() != first; }, 6);

    her.InEvent(ServerEvent::Family::Items, "moon_vote",
                [](ServerEvent& event) { event.Use(16, "投票", "1"); });
    her.Open("ElectEventBonusListScene");
    EXPECT_FALSE(isStamped("ヨリンからのお礼"));
    EXPECT_FALSE(isStamped("ソレイからのお礼")) << "his story's button stands for the stamp";
    her.Picture("bonuses-vote");
    her.Press("読む");
    // Pressing the button has to start the story itself, not just open a page.
    EXPECT_TRUE(her.Until([&] { return her.game.SceneRoot().GetBelow<StoryPlayer>(); }));
    her.Settle();

    her.Open("EventScenarioEventBonusListScene");
    her.Picture("bonuses-scenario");
    EXPECT_TRUE(isStamped("参加ボーナス"));
    EXPECT_FALSE(isStamped("早期クリアボーナス"));
}

TEST(Histories, ShowWhatSheJustDidWithItsSign) {
    struct Case {
        ServerEvent::Family family;
        const char *event, *scene, *title, *line;
    };
    Contender her;
    for (const Case& c : std::initializer_list<Case>{
             {ServerEvent::Family::Items, "rose_tea", "EventCollectEventCollectItemHistoryScene",
              "使いました", "24 → 17　-7"},
             {ServerEvent::Family::Items, "moon_vote", "ElectEventCollectItemHistoryScene", "使いました",
              "18 → 11　-7"},
             {ServerEvent::Family::Scenario, "star_soiree", "EventScenarioEventParameterHistoryScene",
              "ときめきの記録　ヨリン", "6,400 → 6,393　-7"}}) {
        // The entry is made just before the scene opens, and 7 spent must show as 24 to 17 or
        // 6,400 to 6,393, with the minus sign. The last argument is the character, whom the
        // scenario history names in its title.
        her.InEvent(c.family, c.event, [](ServerEvent& event) { event.Use(7, "使いました", "2"); });
        her.Open(c.scene);
        her.Picture(fmt::format("history-{}", c.event));
        EXPECT_TRUE(her.Sees(c.title) && her.Sees(c.line)) << c.scene;
    }

    her.Server().PassTime(std::chrono::days(20));
    // An empty object instead of a list must read as no history, not as an error.
    her.Server().SetData(Endpoint::User, "event/parameter/history", "{}");
    her.Open("EventScenarioEventParameterHistoryScene");
    EXPECT_TRUE(her.Sees("まだ履歴はありません"));
    EXPECT_TRUE(UIManager::Instance().Header()) << "the common one, now that the event is over";
}

}  // namespace
}  // namespace rosarium
