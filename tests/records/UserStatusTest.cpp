/*
 * Builds a user status from JSON and checks how balances of odd number types are read, when an
 * event counts as entered and which updates take effect. The first argument holds the balances,
 * the second the event lists, the third the timestamp.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "records/UserStatus.h"

using namespace rosarium;

namespace {

UserStatus InEvents(const char* eventData) { return UserStatus({}, Json::Parse(eventData), 0); }

TEST(UserStatus, ReadsWideAndFractionalBalances) {
    // 5000000000 needs more than 32 bits, 99.5 is cut to 99, and 1e300 fits no 64-bit integer but
    // must still come out positive.
    UserStatus status(Json::Parse(R"({"gold": 5000000000, "stamina_point": 99.5, "love_p_a": 1e300,
                                      "card_list": {"center": "c"}, "story_status": 2})"),
                      {}, 7);
    EXPECT_EQ(status.gold, 5'000'000'000);
    EXPECT_EQ(status.stamina_point, 99) << "not full yet";
    EXPECT_GT(status.love_p_a, 0);
    EXPECT_THAT(status.CardCdList(), testing::ElementsAre("", "c", ""));
    EXPECT_TRUE(status.IsStoryInProgress());
    EXPECT_EQ(status.Timestamp, 7);
}

TEST(UserStatus, KnowsWhetherAnEventIsEntered) {
    // An entry_at of -1 means not entered, a missing one entered. The second collect entry is
    // enough although the first is -1, but a 0 among the scenario entries spoils the valid one
    // beside it.
    const std::tuple<const char*, bool, bool> cases[] = {
        {"{}", false, false},
        {R"({"scenario": [{"entry_at": -1}], "collect": [{"entry_at": -1}, {"entry_at": 5}]})", false, true},
        {R"({"scenario": [{}]})", true, false},
        {R"({"scenario": [{"entry_at": 5}, 0]})", false, false},
    };
    for (auto& [json, scenario, collect] : cases) {
        EXPECT_EQ(InEvents(json).IsEntryScenarioEvent(), scenario) << json;
        EXPECT_EQ(InEvents(json).IsEntryCollectEvent(), collect) << json;
    }
}

TEST(UserStatus, UpdatesOnlyWhatTheServerHasChanged) {
    // Of two entries with the same code the first counts. An unknown code, a value of -1 and an
    // empty object all leave its 30 as it is.
    UserStatus status = InEvents(R"({"scenario": [{"event_cd": "e", "event_parameter": 30},
                                                  {"event_cd": "e", "event_parameter": 40}]})");
    status.SetScenarioEventParameter("e");
    status.SetScenarioEventParameter("other");
    status.UpdateScenarioEventParameter("e", -1);
    status.UpdateScenarioEventParameter("other", 5);
    status.UpdateEventData(Json::Parse("{}"));
    EXPECT_EQ(status.ScenarioEventParameter, 30);

    // 0 is a real value, unlike -1, and goes into the first matching entry as well.
    status.UpdateScenarioEventParameter("e", 0);
    EXPECT_EQ(status.ScenarioEventParameter, 0);
    EXPECT_EQ(status.scenarioStatus.at(0).event_parameter, 0);
    EXPECT_EQ(status.scenarioStatus.at(1).event_parameter, 40);

    // Event data with collect alone replaces both lists, so the scenarios are emptied.
    status.UpdateEventData(Json::Parse(R"({"collect": [{"story_fever_cd": "f"}]})"));
    EXPECT_TRUE(status.scenarioStatus.empty());
    EXPECT_TRUE(status.collectStatus.at(0).IsStoryFever());
    EXPECT_FALSE(status.collectStatus.at(0).IsMinigameFever());
}

}  // namespace
