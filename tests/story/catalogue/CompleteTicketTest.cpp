/*
 * Checks that the result of a finished ticket can be put aside while a mission interrupts it, and
 * comes back with what the mission changed. A second test maps the JSON of a bonus to a kind, a
 * code and a count.
 */
#include <gtest/gtest.h>

#include "engine/scene/Game.h"
#include "platform/ScriptedPlatform.h"
#include "story/catalogue/CompleteTicket.h"

using namespace rosarium;

namespace {

TEST(CompleteTicketResult, IsKeptWithWhatAMissionHasWrittenIntoIt) {
    Game game;
    game.Keep(std::shared_ptr<Platform>(Platform::Scripted()));
    auto result =
        CompleteTicketResult::Create(Json::Parse(R"({"ticket_order_no": 2, "last_ticket_order_no": 5,
        "total_love_p_a": 30, "total_love_p_b": 10, "still_cd": "s", "mission_list": [{"mission_cd": "m"}, {"mission_cd": "n"}]})"));
    result.RemoveMission("m");
    // The order number now equals the last one, so the restored result has to report the end of
    // the chapter. The key given to Save stays at 2, the ticket that was read.
    result.TicketOrderNo = 5;
    result.CompletedMissionType = MissionType::Parameter;
    result.MissionCompleteRewards = {"gift"};
    result.LovePointA = 31;
    CompleteTicketResult::Save("C", 2, result);

    // Chapter and ticket number together form the key, so ticket 3 of the same chapter finds
    // nothing.
    EXPECT_FALSE(CompleteTicketResult::Restore("C", 3));
    CompleteTicketResult kept = CompleteTicketResult::Restore("C", 2).Get();
    EXPECT_EQ(kept.Missions, std::vector<std::string>{"n"});
    EXPECT_TRUE(kept.IsChapterEnd());
    EXPECT_TRUE(kept.CompletedMissionType == MissionType::Parameter);
    EXPECT_EQ(kept.MissionCompleteRewards, std::vector<std::string>{"gift"});
    EXPECT_EQ(kept.LovePointA, 31);
    EXPECT_EQ(kept.LovePoint.B, 30);
    EXPECT_EQ(kept.StillCode, "s");
    CompleteTicketResult::Remove("C", 2);
    EXPECT_FALSE(CompleteTicketResult::Restore("C", 2));
}

TEST(BonusItem, TakesTheCodeOfItsKind) {
    // A card goes by card_cd and not by item_cd. A missing count becomes 0, and an unknown type
    // still gives a reward, but with an empty code. The card without an item_cd and a count gives
    // nothing at all.
    const std::pair<const char*, Option<Reward>> cases[] = {
        {R"({"type": "card", "item_cd": "i", "card_cd": "c", "item_count": 2})",
         Reward{RewardKind::Card, "c", 2}},
        {R"({"special_story_cd": "S"})", Reward{RewardKind::SpecialStory, "S", 0}},
        {R"({"type": "frame", "item_cd": "i"})", Reward{RewardKind::Unknown, "", 0}},
        {R"({"type": "card", "card_cd": "c"})", {}},
    };
    for (const auto& [json, expected] : cases)
        EXPECT_TRUE(BonusItem::Create(Json::Parse(json)).Map([](Reward reward) { return reward; }) ==
                    expected)
            << json;
}

}  // namespace
