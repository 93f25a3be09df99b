/*
 * Plays lessons and dates through the client's scenes, with a local server whose state the tests
 * set and read back. A test usually prepares that state first and then enters a scene, because the
 * scene shows what it loaded on opening; some tests change the server afterwards to make the two
 * disagree. Pupil bundles the steps that journeys share, such as playing through to the result or
 * recovering stamina. A lesson costs 20 stamina, and five excellent ones earn a date, counted
 * apart for the main venue and the event. The last part describes purchases and plays as data for
 * the Spends suite.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Voice.h"
#include "core/CoreManager.h"
#include "core/store/UserConfig.h"
#include "foundations/Format.h"
#include "localgame/Friends.h"
#include "localgame/actions/Lessons.h"
#include "minigames/MinigameRules.h"
#include "tests/journeys/SceneSample.h"
#include "tests/journeys/Spending.h"
#include "tests/localgame/Caller.h"
#include "tests/minigames/EarnDates.h"
#include "ui/OpenScene.h"

namespace rosarium::minigames {
namespace {

using localgame::Endpoint;
using localgame::Visit;

// In the event this scene lies between the top and the lesson, so _lessonButton leads here instead
// of playing at once.
constexpr auto helperScene = "EventScenarioEventMinigameFriendSelectScene";

void EnterLesson(Customer& she, const Venue& venue) {
    she.Open(venue.lessonScene);
    she.Wait(0.5);
    // The button is looked for before it is pressed, since the main venue and later visits are
    // entered through here as well.
    if (she.Find("閉じる")) she.Press("閉じる");  // the event's guide
}

struct Pupil : Customer {
    using Customer::Customer;

    // Settles only if the scene was reached; otherwise it returns false at once.
    bool Arrive(const std::string& scene) { return ReachScene(scene) && Settle(); }
    int64_t Stamina() { return Player().stamina.value; }

    void Enter(const Venue& venue) { EnterLesson(*this, venue); }

    // Taps in every frame, from the button that plays until the result.
    void Hammer(std::string_view button, const MinigameRules& rules) {
        Tap(button);
        // The result scene is tested first, so nothing is tapped once it is there. Before that the
        // button is tapped again as long as it can be found, and then a fixed point of the screen,
        // which hurries the effect along. Callers count the requests afterwards to see that all
        // this tapping played only once.
        Until([&] {
            if (Scene() == rules.resultScene) return true;
            Find(button) ? Tap(button) : Tap(engine::Vector2{375, 700});
            return false;
        });
        Settle();
    }

    // Lets the effect run untouched and takes six pictures, pace seconds apart: with 1.2 the last
    // is taken about 7.2 seconds in.
    void Watch(const MinigameRules& rules, const std::string& name, double pace) {
        Arrive(rules.effectScene);
        for (int i = 0; i < 6; ++i) {
            Wait(pace);
            Picture(name + "-" + std::to_string(i));
        }
        // Not Arrive, because the curtain has to be looked at while the voice still speaks, before
        // anything settles.
        ReachScene(rules.resultScene);
        Until([] { return Voice::IsPlaying(); });
        EXPECT_FALSE(IsCurtainOpen()) << "he waits until she has read it all";
        Settle();
        Wait(0.6);
    }

    // The event keeps its own count; excellent_count belongs to the main venue.
    int64_t EventExcellents() {
        return Player().Part<localgame::Lessons>().event_excellent_counts["star_soiree"];
    }

    // From the event's top to the result. A friend helps once a day, so the server forgets that she did.
    void PlayWithAFriend() {
        Tap("_lessonButton");
        // A failed ASSERT leaves only this method, not the test that called it. Callers have to
        // wrap the call in ASSERT_NO_FATAL_FAILURE to stop as well.
        ASSERT_TRUE(Arrive(helperScene));
        Tap(*game.SceneRoot().GetBelow<List>()->CellAt(0)->Find("_checkButton"));
        Wait(0.6);
        Hammer("_takeFriendBattleButton", EventLesson);
        Wait(0.5);

        // The friend is taken from the request that was really sent, so the right one is freed
        // whichever stood in the first row.
        Json asked = LastAsked(EventLesson.execAction);
        ASSERT_EQ(asked["help_friend_list"].Size(), 1u);
        for (const Json& helper : asked["help_friend_list"].Elements()) {
            Server().Change([&](Visit& visit) {
                auto& circle = visit.player.Part<localgame::Friends>().events["star_soiree"];
                // Without this the same friend could not be asked in the next round of a loop that
                // plays many lessons within one day.
                circle.Find(helper.GetAsString("friend_search_code"))->helped_at = {};
            });
        }
    }

    void LeaveDateResult() {
        // The gift does not come with every date, and its window has to be closed before the
        // button beneath is tapped.
        if (Sees("彼からの贈りもの")) Press("閉じる");
        Tap("_minigameButton");
    }

    // Expects the lesson scene with less than 20 stamina, where _lessonButton opens the offer
    // instead of playing. Stamina is read again after _accept, so the window must tell the new
    // total and the gain: from 19 with 20 more it reads 39(+20), and the top then 39/100.
    void Recover(const std::string& picture) {
        Press("_lessonButton");
        Picture(picture);
        int64_t before = Stamina();
        Press("_accept");
        EXPECT_TRUE(Sees(Format("{0}(+{1})", Stamina(), Stamina() - before)));
        Press("_stay");
        EXPECT_TRUE(Sees(std::to_string(Stamina()) + "/100"));
    }

    // An item as long as she has one, then gems.
    void RecoverBothWays(const std::string& pictures) {
        // Exactly one item: the first round uses it up, which leaves the second round no way but
        // to buy.
        Server().Change([](Visit& visit) { visit.player.items = {{"nml_002_001", 1}}; });
        for (const char* way : {"-use", "-buy"}) {
            // One less than a lesson costs. The scene is opened again below so that it learns of
            // the change.
            Server().Change([](Visit& visit) { visit.player.stamina.value = 19; });
            Open(Scene());
            Recover(pictures + way);
            EXPECT_GE(Stamina(), 39);
        }
        // These are totals for the whole journey, so call this once per test and use or buy
        // nothing before it.
        EXPECT_EQ(Server().Count("item/use"), 1);
        EXPECT_EQ(Server().Count("shop/buyitem"), 1);
    }
};

TEST(LessonJourney, PlaysUntilTheDateRecoversAndFindsAllInTheHistory) {
    Pupil her;
    her.Enter(MainVenue);
    her.Picture("lesson-top");

    std::set<bool> outcomes;
    int plays = 0;
    // Goes on until a date is earned and both an excellent lesson and a draw have been seen.
    // Chance decides the outcome, hence the limit of 30 plays.
    while (her.Player().excellent_count < 5 || outcomes.size() < 2) {
        ASSERT_LT(plays, 30);
        // Five came before any draw. Putting the count back to four lets the lessons go on without
        // a date being due.
        if (her.Player().excellent_count >= 5)
            her.Server().Change([](Visit& v) { v.player.excellent_count = 4; });
        her.Open(MainVenue.lessonScene);
        if (her.Stamina() < 20) her.Recover("lesson-short");
        // Taken after any recovery, so that the difference below is the cost of the lesson alone.
        auto before = her.Player();
        her.Hammer("_lessonButton", Lesson);
        EXPECT_EQ(her.Server().Count("minigame/exec"), ++plays);
        EXPECT_EQ(her.Server().Count("collect/item/info"), plays) << "one result a play";
        EXPECT_EQ(her.Stamina(), before.stamina.value - 20);

        bool isExcellent = her.Player().excellent_count > before.excellent_count;
        EXPECT_TRUE(her.Find(isExcellent ? "_winner" : "_draw"));
        her.Wait(0.5);
        // insert tells whether this outcome is new, which gives one picture of each kind however
        // many lessons are played.
        if (outcomes.insert(isExcellent).second)
            her.Picture(isExcellent ? "lesson-excellent" : "lesson-draw");
    }

    her.Tap("_bonusMinigameButton");
    ASSERT_TRUE(her.Arrive(MainVenue.bonusScene));
    her.Picture("date-top");
    her.Tap("_playButton");
    her.Watch(Bonus, "date-effect", 1.2);
    her.Picture("date-result");
    // The date uses up the excellent lessons that earned it.
    EXPECT_EQ(her.Player().excellent_count, 0);
    her.LeaveDateResult();
    ASSERT_TRUE(her.Arrive(MainVenue.lessonScene));

    her.Tap("_historyButton");
    ASSERT_TRUE(her.Arrive(MainVenue.historyScene));
    her.Picture("lesson-history");
    // One row for each lesson and one for the date; recoveries leave no row.
    EXPECT_EQ(her.game.SceneRoot().GetBelow<List>()->Count(), plays + 1);
    EXPECT_TRUE(her.Sees("秘密のデート"));
}

TEST(LessonJourney, SummarySpendsAllStaminaWhichComesBackInThreeWays) {
    Pupil her({.shape = Play::tallPhone});
    her.Enter(MainVenue);
    her.Tap("_summaryButton");
    her.Watch(Lesson, "lesson-effect", 0.95);
    EXPECT_EQ(her.Stamina(), 0);

    // The summary may have brought excellent lessons. They are cleared so that the button meets
    // the shortage and not a date.
    her.Server().Change([](Visit& visit) { visit.player.excellent_count = 0; });
    her.Open(MainVenue.lessonScene);
    her.Press("_lessonButton");
    her.Tap("_adButton");
    // Both are awaited, the stamina on the server and the button in the window, because the
    // advertisement takes its time. It gives 20, just enough for one lesson.
    ASSERT_TRUE(her.Until([&] { return her.Stamina() == 20 && her.Find("_stay"); }));
    her.Wait(0.5);
    her.Press("_stay");
    her.RecoverBothWays("lesson");
}

// At 59 the button offers two lessons. Three minutes later the server has 60, enough for three,
// yet only the two that were promised may be taken: 60 - 40 leaves 20, where counting anew would
// leave 0.
TEST(LessonJourney, SummaryTakesAsManyLessonsAsItsButtonSaid) {
    for (const Venue* venue : {&MainVenue, &EventVenue}) {
        Pupil her;
        her.Server().Change([](Visit& visit) { visit.player.stamina.value = 59; });
        her.Enter(*venue);
        // Has to come after Enter, so that the page still shows what 59 stamina allowed.
        her.Server().PassTime(std::chrono::minutes(3));  // the sixtieth comes back
        if (venue->isEvent) {
            her.Tap("_lessonButton");
            ASSERT_TRUE(her.Arrive(helperScene));
        }
        her.Tap(venue->isEvent ? "_multipleBattleButton" : "_summaryButton");
        ASSERT_TRUE(her.Arrive(venue->isEvent ? EventLesson.resultScene : Lesson.resultScene));
        EXPECT_EQ(her.Stamina(), 20);
    }
}

TEST(LessonJourney, InTheEventFriendsHelp) {
    Pupil her({.shape = Play::tablet});
    her.Server().Change([](Visit& visit) {
        // Enough for two lessons, 40, with 19 left over, so the third friend chosen below is one
        // too many.
        visit.player.stamina.value = 59;
        visit.player.Part<localgame::Lessons>().event_excellent_counts["star_soiree"] = 4;
    });
    her.Enter(EventVenue);
    her.Picture("event-lesson-top");
    her.Tap("_lessonButton");
    ASSERT_TRUE(her.Arrive(helperScene));
    her.Press("_attentionButton");
    her.Picture("event-lesson-friends-help");
    her.Press("閉じる");
    auto* list = her.game.SceneRoot().GetBelow<List>();
    for (int row : {0, 1, 2}) {
        her.Tap(*list->CellAt(row)->Find("_checkButton"));
        her.Wait(0.6);
    }
    her.Picture("event-lesson-friends");
    EXPECT_TRUE(her.Sees("これ以上はさそえません")) << "her stamina pays for two";

    her.Hammer("_takeFriendBattleButton", EventLesson);
    her.Wait(0.5);
    her.Picture("event-lesson-result");
    EXPECT_EQ(her.Server().Count(EventLesson.execAction), 1);
    Json asked = her.LastAsked(EventLesson.execAction);
    // Two friends mean two lessons, but they go out as one request, marked as a summary.
    EXPECT_EQ(asked.GetAsLong("summary_flg", 0), 1);
    EXPECT_EQ(asked["help_friend_list"].Elements().size(), 2u);
    EXPECT_EQ(her.Stamina(), 19);

    // Sets the count to five whatever the lessons brought, so the date does not hang on chance.
    EarnDates(her.Server());
    her.Open(EventVenue.lessonScene);
    her.Tap("_secretDateButton");
    ASSERT_TRUE(her.Arrive(EventVenue.bonusScene));
    her.Picture("event-date-top");
    her.Hammer("_playButton", EventBonus);
    her.Wait(0.5);
    her.LeaveDateResult();
    ASSERT_TRUE(her.Arrive(EventVenue.lessonScene));
    her.RecoverBothWays("event-lesson");

    her.Tap("_historyButton");
    ASSERT_TRUE(her.Arrive(EventVenue.historyScene));
    her.Picture("event-lesson-history");
    // The two lessons share one row, from 59 to 19, and the date has the other.
    EXPECT_EQ(her.game.SceneRoot().GetBelow<List>()->Count(), 2);
    EXPECT_TRUE(her.Sees("59→19"));
}

TEST(LessonJourney, InTheEventLessonsWithAFriendEarnTheDate) {
    Pupil her;
    her.Server().Change([](Visit& visit) {
        // Three lessons' worth. Falling by 20 each time, the stamina is exactly 0 when it runs
        // short, as the loop expects; a recovery that is no multiple of 20 would break that.
        visit.player.stamina.value = 60;
        visit.player.Part<localgame::Lessons>().event_excellent_counts["star_soiree"] = 0;
    });
    her.Enter(EventVenue);

    std::set<bool> outcomes;
    int plays = 0, recoveries = 0;
    while (true) {
        ASSERT_LT(plays, 30);
        if (her.Stamina() < 20) {
            EXPECT_TRUE(her.Sees("0/100"));
            her.Recover("event-lesson-short");
            ++recoveries;
        }
        // Read after the recovery, so that only the lesson lies between these values and the ones
        // compared with them.
        int64_t stamina = her.Stamina(), excellents = her.EventExcellents();
        ASSERT_NO_FATAL_FAILURE(her.PlayWithAFriend());
        ASSERT_EQ(her.Server().Count(EventLesson.execAction), ++plays);
        EXPECT_EQ(her.Stamina(), stamina - 20);

        bool isExcellent = her.EventExcellents() > excellents;
        outcomes.insert(isExcellent);
        EXPECT_TRUE(her.Find(isExcellent ? "_winner" : "_draw"));
        EXPECT_FALSE(her.Find(isExcellent ? "_draw" : "_winner"));
        // Leaves the loop while still on the result scene, since _bonusMinigameButton is tapped
        // there.
        if (her.EventExcellents() == 5) break;
        her.Tap("_minigameButton");
        ASSERT_TRUE(her.Arrive(EventVenue.lessonScene));
    }
    EXPECT_EQ(outcomes.size(), 2u);
    // The first 60 stamina pay for three lessons, too few for five excellent ones, so at least one
    // recovery must have happened.
    EXPECT_GT(recoveries, 0);

    her.Tap("_bonusMinigameButton");
    ASSERT_TRUE(her.Arrive(EventVenue.bonusScene));
    her.Hammer("_playButton", EventBonus);
    her.Wait(0.5);
    EXPECT_EQ(her.Server().Count(EventBonus.execAction), 1);
    EXPECT_EQ(her.EventExcellents(), 0);
    her.LeaveDateResult();
    ASSERT_TRUE(her.Arrive(EventVenue.lessonScene));

    her.Tap("_historyButton");
    ASSERT_TRUE(her.Arrive(EventVenue.historyScene));
    EXPECT_EQ(her.game.SceneRoot().GetBelow<List>()->Count(), plays + 1);
    EXPECT_TRUE(her.Sees("秘密のデート"));
}

TEST(LessonJourney, AShortageThatOnlyTheServerKnows) {
    Pupil her;
    // Changes the server alone. The open scene goes on showing the old stamina, which is the
    // disagreement this test is about.
    auto drain = [&](int64_t left) { her.Server().Change([=](Visit& v) { v.player.stamina.value = left; }); };
    her.Enter(MainVenue);
    drain(0);
    her.Press("_lessonButton");
    her.Press("_cancel");
    // The refused press must not leave the button locked: with stamina back, the same button has
    // to work without the scene being opened anew.
    drain(20);
    UserConfig::MinigameEffectFlg.Set(false);
    her.Tap("_lessonButton");
    // Waits for whatever scene comes next, not for the result, so that an effect scene shown by
    // mistake would be noticed.
    her.Until([&] { return her.Scene() != MainVenue.lessonScene; });
    EXPECT_EQ(her.Scene(), Lesson.resultScene) << "the lock has opened, and the effect is left out";
    her.Settle();

    drain(20);
    her.Enter(EventVenue);
    her.Tap("_lessonButton");
    ASSERT_TRUE(her.Arrive(helperScene));
    // Drained only after the helper scene has opened with enough stamina. The server then refuses
    // the lesson and she is sent back to the top, which shows the true 0.
    drain(0);
    her.Tap("_singleBattleButton");
    ASSERT_TRUE(her.Arrive(EventVenue.lessonScene));
    EXPECT_TRUE(her.LastAsked(EventLesson.execAction)["help_friend_list"].IsNull());
    EXPECT_TRUE(her.Sees("0/100"));
}

TEST(LessonJourney, WhatIsMissingStopsNothing) {
    Pupil her;
    // No effect is known and neither card of the deck exists, yet the lesson must reach its
    // result, only without a voice.
    her.Server().SetData(Endpoint::Master, "minigame/effect", "{}");
    her.Server().Change([](Visit& visit) { visit.player.deck = {"unknown", ""}; });
    her.Open(MainVenue.lessonScene);
    her.Tap("_lessonButton");
    ASSERT_TRUE(her.Arrive(Lesson.resultScene));
    EXPECT_FALSE(Voice::IsPlaying());

    her.Server().SetData(Endpoint::User, "deck/rival", R"({"rivals": []})");
    // The date is opened directly though none is earned; she has to end up at the lessons instead.
    OpenScene(MainVenue.bonusScene);
    ASSERT_TRUE(her.Arrive(MainVenue.lessonScene)) << "no date is due";
    EXPECT_TRUE(her.Find("_absent"));
    her.Press("_lessonButton");
    // Still the one lesson from before: with no rival to play against, the button sends no
    // request.
    EXPECT_EQ(her.Server().Count("minigame/exec"), 1);
}

TEST(LessonJourney, AVoiceHoldsTheNextStepUntilATap) {
    Pupil her;
    her.Enter(MainVenue);
    her.Tap("_lessonButton");
    ASSERT_TRUE(her.Arrive(Lesson.effectScene));
    ASSERT_TRUE(her.Until([] { return Voice::IsPlaying(); }));
    // The voice is held in the middle, so its end cannot move the scene on. After ten seconds only
    // the tap may do that.
    CoreManager::Instance().Sound().Pause(SoundChannelKind::Voice, true);
    her.Wait(10);
    EXPECT_EQ(her.Scene(), Lesson.effectScene);
    her.Tap("_tapButton");
    EXPECT_TRUE(her.ReachScene(Lesson.resultScene, 5));
}

TEST(LessonJourney, ChangingTheRivalPlaysAgainstTheOther) {
    Pupil her;
    her.Server().SetData(Endpoint::User, "deck/rival", R"({"rivals": [
        {"friend_search_code": "654EH3XNW", "nickname": "こはる"},
        {"friend_search_code": "Z27XKU7JN", "nickname": "杏ジャム"}]})");
    her.Enter(MainVenue);
    // Either of the two may be met first, so the test notes which one it was and expects the other
    // from here on.
    bool metKoharu = her.Sees("こはる");
    her.Press("_changeButton");
    EXPECT_TRUE(her.Sees(metKoharu ? "杏ジャム" : "こはる"));
    her.Press("_lessonButton");
    EXPECT_EQ(her.LastAsked(Lesson.execAction).GetAsString("friend_search_code"),
              metKoharu ? "Z27XKU7JN" : "654EH3XNW");
}

TEST(LessonJourney, FriendsWhoCannotHelp) {
    Pupil her({.shape = Play::tallPhone});
    // 5400 seconds are an hour and a half, which the row has to put into words as 1時間30分.
    her.Server().SetData(Endpoint::User, "event/friend/list",
                         R"({"friend_minigame_enable_count": 1, "friend_list": [
        {"friend_search_code": "654EH3XNW", "nickname": "こはる", "next_reset_limit": 5400}]})");
    her.Open(helperScene);
    EXPECT_TRUE(her.Sees("あと1時間30分でさそえます"));

    her.Server().SetData(Endpoint::User, "event/friend/list", "{}");
    // With no friends at all a window comes up on the first of these visits; once closed, it stays
    // away on the second.
    for (bool isFirstVisit : {true, false}) {
        her.Open(helperScene);
        her.Wait(0.5);
        ASSERT_EQ(her.Sees("閉じる"), isFirstVisit);
        if (isFirstVisit) her.Press("閉じる");
    }
    EXPECT_TRUE(her.Find("_makeFriendButton"));
    her.Picture("event-lesson-no-friends");
}

TEST(LessonJourney, TheMissionButtonShowsOnceItsPointsAreEarned) {
    // The last point below the goal and the goal itself, for a base of 100. Each gets its own
    // screen shape, so the two pictures cover both layouts.
    for (int points : {399, 400}) {
        Pupil her({.shape = points == 400 ? Play::tablet : Play::tallPhone});
        her.Server().SetData(Endpoint::User, "user/status",
                             R"({"mission_minigame_p_base": 100,
            "mission_list": [{"type": "parameter", "mission_cd": "sorei_2_lesson"}], "minigame_point": )" +
                                 std::to_string(points) + "}");
        her.Open(MainVenue.lessonScene);
        her.Picture(points == 400 ? "lesson-top-tablet" : "lesson-top-tall");
        EXPECT_EQ(her.Find("_missionButton") != nullptr, points == 400);
    }
}

TEST(LessonJourney, InTheEventTheServerSaysWhenTheMissionIsReached) {
    Pupil her;
    her.Enter(EventVenue);
    EXPECT_FALSE(her.Find("_missionButton"));

    // Borrows the preparation of the mission scene's own sample, without which the button at the
    // end would have nothing to open.
    SceneSample::Of("EventScenarioEventMissionScene").setup.prepare(her.Server());
    her.Server().SetData(Endpoint::User, "event/deck/get", R"({"is_clear_parameter_mission": 1})");
    // Entered a second time because the flag is read when the scene loads.
    her.Enter(EventVenue);
    her.Tap("_missionButton");
    EXPECT_TRUE(her.Arrive("EventScenarioEventMissionScene"));
}

TEST(LessonJourney, GainCardsAreMarkedAndBringMore) {
    Pupil her;
    // The main card comes first, then the sub card. Yorin's counts at the main venue and Eito's in
    // the event, so each venue marks a different place.
    her.Server().Change([](Visit& visit) { visit.player.deck = {"yorin_2", "eito_3"}; });
    auto isMarked = [&](const char* place) { return her.Find("_playerPanel")->Find(place)->IsActive(); };

    her.Enter(MainVenue);
    EXPECT_TRUE(isMarked("_mainGain") && !isMarked("_subGain"));
    EXPECT_TRUE(her.Sees("特効カードで、月光蝶が3匹もらえます。"));
    int64_t butterflies = her.Player().items["nml_016_001"];
    her.Hammer("_lessonButton", Lesson);
    EXPECT_EQ(her.Player().items["nml_016_001"], butterflies + 3);

    her.Enter(EventVenue);
    her.Picture("event-lesson-gain");
    EXPECT_TRUE(!isMarked("_mainGain") && isMarked("_subGain"));
    EXPECT_TRUE(her.Sees("特効カードで、ときめき50%アップ中。"));
    her.Tap("_lessonButton");
    ASSERT_TRUE(her.Arrive(helperScene));
    her.Hammer("_singleBattleButton", EventLesson);
    her.Open(EventVenue.historyScene);
    int64_t points = her.Player().Part<localgame::Lessons>().histories["star_soiree"].at(0).add_points;
    // The points in the history already contain the 50%. A base of 200 becomes 300, of which the
    // bonus is 100, a third of the total.
    EXPECT_TRUE(her.Sees(Format("うちフレンド +0　特効 +{0:#,0}", points / 3)));
}

// In a hundred lessons against one of those who are offered to her.
int64_t ExcellentLessonsWith(int64_t charm) {
    localgame::Caller her;
    her.server.Change([=](Visit& visit) {
        visit.player.wallet.avatar_point = charm;
        // Pays for a hundred lessons in a single request, far above the 100 that the screens show
        // as full.
        visit.player.stamina.value = 100 * 20;
    });
    her.User("user/status");  // her button goes by it
    std::string rival = her.User("deck/rival")["rivals"][size_t{0}].GetAsString("friend_search_code");
    her.User("minigame/exec", {{"friend_search_code", rival}, {"summary_flg", 1}});
    return her.server.GetPlayer().excellent_count;
}

TEST(Lessons, GoBetterWithMoreClothesThoughTheRivalsHaveMoreToo) {
    // The margin is in lessons out of a hundred: with 30 for the plain wardrobe, the rich one
    // needs at least 46. Single lessons are left to chance, so a bare "more" would say little.
    EXPECT_GT(ExcellentLessonsWith(2000), ExcellentLessonsWith(200) + 15);
}

// --- what is spent ---

JourneySetup WithStamina(int64_t stamina, std::map<std::string, int64_t> items = {}) {
    // Captures by value, because the preparation runs long after this function has returned.
    return {.prepare = [=](localgame::Server& server) {
        server.Change([&](Visit& visit) {
            visit.player.stamina.value = stamina;
            visit.player.excellent_count = 0;
            // Replaces everything she owns. With the default she has no item to recover with, so
            // the offer has to be gems.
            visit.player.items = items;
        });
    }};
}

Spending AtTheTop(std::string name, const Venue& venue, JourneySetup setup, std::vector<std::string> taps,
                  std::string button, std::string action) {
    // Holds the venue by reference, so it must outlive the tests; a temporary would not do.
    auto enter = [&venue](Customer& she) { EnterLesson(she, venue); };
    auto seesHerStamina = [enter](Customer& she) {
        enter(she);
        EXPECT_TRUE(she.Sees(Format("{0}/100", she.Player().stamina.value)));
        // Coming back after the kill must only show what is left, not ask for the lesson again.
        EXPECT_EQ(she.Server().Count("minigame/exec") + she.Server().Count("event/minigame/exec"), 0);
    };
    return {.name = name,
            .setup = setup,
            .way = enter,
            .taps = taps,
            .button = button,
            .action = action,
            .afterKill = seesHerStamina};
}

Spending Date(std::string name, const MinigameRules& rules) {
    // A spent date shows in that its scene can no longer be opened and leads back to the lessons.
    auto hasNoDateLeft = [&rules](Customer& she) {
        OpenScene(rules.venue.bonusScene);
        EXPECT_TRUE(she.ReachScene(rules.venue.lessonScene));
    };
    return {.name = name,
            .setup = {.prepare = EarnDates},
            .scene = rules.venue.bonusScene,
            .button = "_playButton",
            .action = rules.execAction,
            .afterKill = hasNoDateLeft};
}

// With 65 stamina a single lesson leaves 45 and a summary of three leaves 5, so the two cannot be
// confused. With 3 no lesson is possible and the same button brings the offer: an item where she
// has some, gems where she has none.
INSTANTIATE_TEST_SUITE_P(
    Lessons, Spends,
    testing::Values(AtTheTop("Lesson", MainVenue, WithStamina(65), {}, "_lessonButton", Lesson.execAction),
                    AtTheTop("Summary", MainVenue, WithStamina(65), {}, "_summaryButton", Lesson.execAction),
                    AtTheTop("EventLesson", EventVenue, WithStamina(65), {"_lessonButton"},
                             "_singleBattleButton", EventLesson.execAction),
                    AtTheTop("EventSummary", EventVenue, WithStamina(65), {"_lessonButton"},
                             "_multipleBattleButton", EventLesson.execAction),
                    AtTheTop("WithAFriend", EventVenue, WithStamina(65), {"_lessonButton", "_checkButton"},
                             "_takeFriendBattleButton", EventLesson.execAction),
                    AtTheTop("StaminaByItem", MainVenue, WithStamina(3, {{"nml_002_001", 2}}),
                             {"_lessonButton"}, "_accept", "item/use"),
                    AtTheTop("StaminaForGems", EventVenue, WithStamina(3), {"_lessonButton"}, "_accept",
                             "shop/buyitem"),
                    Date("Date", Bonus), Date("EventDate", EventBonus)),
    Spending::NameOf);

}  // namespace
}  // namespace rosarium::minigames
