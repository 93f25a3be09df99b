/*
 * Builds missions and results from JSON and checks that malformed entries are dropped or left
 * unset without spoiling the rest.
 */
#include <gtest/gtest.h>

#include "records/CompleteMissionResult.h"

using namespace rosarium;

namespace {

TEST(MissionMaster, GivesEachKindItsCondition) {
    // The number 3 and the object in place of a list yield no mission, which leaves three. Case
    // matters in the keys: Route gives an Avatar mission, route doesn't.
    std::vector<Mission> missions = Mission::CreateList(Json::Parse(R"({
        "route": [{"mission_cd": "r", "start": 5, "end": 9, "conditions": {"b_parameter": 40}}, 3],
        "parameter": {"mission_cd": "no list"},
        "Route": [{"conditions": {"premiere_item_cd": "dress"}}],
        "letterannouncement": [{"start": 5}]})"));
    ASSERT_EQ(missions.size(), 3u);
    EXPECT_EQ(missions[0].ConditionAs<RouteSelectCondition>().RequiredBParameter, 40);
    EXPECT_EQ(missions[1].Type, MissionType::Avatar);
    EXPECT_EQ(missions[1].ConditionAs<AvatarCondition>().PremiumItemCode, "dress");
    EXPECT_TRUE(std::holds_alternative<LetterCondition>(missions[2].Condition));

    // Both ends are excluded: between 5 and 9, the times 6 and 8 pass.
    for (int64_t now : {5, 6, 8, 9}) EXPECT_EQ(missions[0].IsAvailable(now), now == 6 || now == 8) << now;
    // Without an end the mission stays open, even at a time beyond 32 bits.
    EXPECT_TRUE(missions[2].IsAvailable(5'000'000'000));
    EXPECT_EQ(Mission::StringFromType(missions[0].Type), "route");
    EXPECT_EQ(Mission::StringFromType(MissionType::AvatarInScenarioEvent), "");
}

TEST(MissionMaster, AResultHasOnlyWhatWasSentProperly) {
    // One entry that is no string empties the whole present list, an empty ticket code counts as
    // none, and P isn't taken as a clear type.
    auto result = CompleteMissionResult::Create(Json::Parse(R"({
        "type": "parameter", "present_list": ["p", 1], "bonus_story_ticket_cd": "",
        "bonus_story_chapter_cd": "c", "avatar_mission_clear_type": "P"})"));
    EXPECT_EQ(result.Type, MissionType::Parameter);
    EXPECT_TRUE(result.Presents.empty());
    EXPECT_FALSE(result.BonusStoryTicketCode);
    EXPECT_EQ(result.BonusStoryChapterCode.GetOrElse(""), "c");
    EXPECT_EQ(result.AvatarMissionClearType, MissionClearType::None);
}

}  // namespace
