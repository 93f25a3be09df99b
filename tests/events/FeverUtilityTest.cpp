/*
 * Checks which fevers count as running, how often they are announced and how the ribbons show
 * them. SetFevers puts one event into the masters of both families, and StatusAt builds a user
 * status whose time is just the number passed in. Announce plays one visit: it asks the service
 * and logs what it was given. The log outlasts the service object, so calls with rising times show
 * when a fever is repeated.
 */
#include <gtest/gtest.h>

#include "events/state/CollectEventMainPart.h"
#include "events/state/EventManager.h"
#include "events/state/FeverUtility.h"
#include "tests/Furnished.h"

namespace rosarium {
namespace {

using FeverCodes = std::vector<std::string>;

struct EventFevers : testing::Test, Furnished {
    // One event "E" that runs from 0 on, read by both families.
    static void SetFevers(const std::string& fevers, int64_t eventEnd = 9000000000) {
        Json master = Json::Parse(
            fmt::format(R"({{"event_list": [{{"event_cd": "E", "ended_at": {}, "fever_list": [{}]}}]}})",
                        eventEnd, fevers));
        Masters::Set<ScenarioEvent>(master);
        Masters::Set<CollectEvent>(master);
    }
    static std::string Listed(std::string code, std::string type, int64_t end, std::string whose = "all") {
        // The doubled braces become single ones in the result. The coefficient 2.5 appears as 2倍
        // in the ribbon test.
        return fmt::format(R"({{"fever_cd": "{}", "type": "{}", "ended_at": {}, "fever_type": "{}",
            "coefficient_story": 2.5}})",
                           code, type, end, whose);
    }
    // The same row under both lists.
    static UserStatus StatusAt(int64_t now, const std::string& members = R"("entry_at": 1)") {
        // The members follow a comma, so they must not be empty; cases without a fever of her own
        // pass a filler such as "x": 0.
        std::string row = R"([{"event_cd": "E", )" + members + "}]";
        return {Json(), Json::Parse(R"({"scenario": )" + row + R"(, "collect": )" + row + "}"), now};
    }
    static FeverCodes Announce(EventFamily family, const UserStatus& status) {
        FeverUtility::CheckFeverService service(family, status);
        FeverCodes codes;
        for (const Fever& fever : service.Check()) {
            service.SaveShowModalLog(fever);
            codes.push_back(fever.fever_cd);
        }
        return codes;
    }
};

TEST_F(EventFevers, OnlyTheFirstThatRunsCountsAndThenHerOwn) {
    const std::string own = Listed("own", "story", 0, "private");
    const std::string hers = R"("story_fever_cd": "own", "story_fever_ended_at": 10)";
    // The first running row for everybody decides, and one of another type hides those behind it.
    // Her own counts only when no such row gives a story fever, and needs a row in the master. At
    // time 100 an end of 100 still runs and 99 is over.
    struct {
        const char* what;
        std::string fevers, status, story;
    } cases[] = {
        {"of its type", Listed("s", "story", 100) + "," + own, hers, "s"},
        {"behind another", Listed("m", "minigame", 100) + "," + Listed("s", "story", 100), R"("x": 0)", ""},
        {"behind one that is over", Listed("m", "minigame", 99) + "," + Listed("s", "story", 100), hers, "s"},
        {"both is neither", Listed("b", "both", 100), R"("x": 0)", ""},
        {"hers, even after its end", Listed("b", "both", 100) + "," + own, hers, "own"},
        {"hers, which the master lacks", "", hers, ""}};
    for (auto& [what, fevers, status, story] : cases) {
        SetFevers(fevers);
        auto fever = FeverUtility::FindActiveFever(FeverType::Story, Masters::Row<CollectEvent>("E"),
                                                   StatusAt(100, status));
        EXPECT_EQ(fever.Map(&Fever::fever_cd).GetOrElse(""), story) << what;
        EXPECT_EQ(fever.Exists(&Fever::is_user_fever), story == "own") << what;
    }
}

TEST_F(EventFevers, AreAnnouncedOnceInSixHours) {
    constexpr int64_t late = 2147480000;  // six hours on are beyond 32 bits
    SetFevers(Listed("f", "story", 9000000000));
    for (EventFamily family : {EventFamily::Scenario, EventFamily::Collect}) {
        // Without an entry nothing is announced and nothing is logged, or the next line would stay
        // silent at the same second.
        EXPECT_EQ(Announce(family, StatusAt(late, R"("entry_at": -1)")), FeverCodes{});
        EXPECT_EQ(Announce(family, StatusAt(late)), FeverCodes{"f"});
        EXPECT_EQ(Announce(family, StatusAt(late + 21599)), FeverCodes{});
        // Six hours are 21600 seconds, and one second less is too early. The sum 2147501600 is
        // above 2147483647, the most that a signed 32-bit number holds.
        EXPECT_EQ(Announce(family, StatusAt(late + 21600)), FeverCodes{"f"});
    }
}

TEST_F(EventFevers, HerOwnIsAnnouncedOnlyWhileItAndItsEventLast) {
    struct {
        const char* code;
        int64_t feverEnd, eventEnd;
        size_t running;
    } cases[] = {{"own", 100, 100, 1}, {"own", 99, 100, 0}, {"own", 100, 99, 0}, {"unknown", 100, 100, 0}};
    for (auto [code, feverEnd, eventEnd, running] : cases) {
        SetFevers(Listed("own", "story", 0, "private"), eventEnd);
        // The end is given under two sets of names, because the same row serves both families.
        UserStatus status = StatusAt(100, fmt::format(R"("event_fever_cd": "{0}", "fever_ended_at": {1},
            "story_fever_cd": "{0}", "story_fever_ended_at": {1})",
                                                      code, feverEnd));
        for (EventFamily family : {EventFamily::Scenario, EventFamily::Collect}) {
            EXPECT_EQ(FeverUtility::CheckFeverService(family, status).Running().size(), running)
                << code << " " << feverEnd << " " << eventEnd;
        }
    }
}

TEST_F(EventFevers, OneBeyondTheSlotsComesAtEveryVisitUntilASlotIsFree) {
    // The log holds two codes. At 100 "all" and "m" take the slots, so "s" comes again at 101. At
    // 201 "all" is over, "s" comes once more and gets the free slot, and at 202 nothing is left to
    // announce.
    SetFevers(Listed("all", "story", 200) + "," + Listed("m", "minigame", 0, "") + "," +
              Listed("s", "story", 0, ""));
    const std::string both = R"("minigame_fever_cd": "m", "minigame_fever_ended_at": 900,
        "story_fever_cd": "s", "story_fever_ended_at": 900)";
    EXPECT_EQ(Announce(EventFamily::Collect, StatusAt(100, both)), (FeverCodes{"all", "m", "s"}));
    EXPECT_EQ(Announce(EventFamily::Collect, StatusAt(101, both)), FeverCodes{"s"});
    EXPECT_EQ(Announce(EventFamily::Collect, StatusAt(201, both)), FeverCodes{"s"});
    EXPECT_EQ(Announce(EventFamily::Collect, StatusAt(202, both)), FeverCodes{});
}

TEST_F(EventFevers, AnElectionShowsItsStoryRibbonOnlyWhereThatIsAskedFor) {
    // The end at 5500 seen from 100 leaves 5400 seconds, the 1時間30分 on the ribbon.
    SetFevers(Listed("s", "story", 5500));
    Node& screen = Show(R"(Node { + CollectEventMainPartSceneComponent { story: _story  minigame: _lesson }
        FeverRemainingTimeView { id: _story }  FeverRemainingTimeView { id: _lesson } })");
    auto& ribbons = *screen.Get<CollectEventMainPartSceneComponent>();
    // A copy, so that setting election_flg below leaves the master's row as it is.
    CollectEvent event = Masters::Row<CollectEvent>("E");
    ribbons.LoadMasterData(event, StatusAt(100), false);
    Frame();
    EXPECT_EQ(VisibleTexts(), FeverCodes{"フィーバー 2倍　あと1時間30分"});

    event.election_flg = 1;
    for (bool isRibonActive : {false, true}) {
        ribbons.LoadMasterData(event, StatusAt(100), isRibonActive);
        EXPECT_EQ(screen.Find("_story")->IsActive(), isRibonActive);
    }
}

}  // namespace
}  // namespace rosarium
