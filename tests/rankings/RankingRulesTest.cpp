/*
 * Feeds small JSON events to the ranking code and checks which bonuses appear, in which order and
 * tab, with which texts, and which notice holds at a given time. The bonus tests compare the whole
 * list of headlines first, so single rows are looked into only when their number is right.
 */
#include <gtest/gtest.h>

#include "rankings/bonuses/BonusRows.h"
#include "rankings/events/EventRanking.h"
#include "tests/journeys/Journey.h"

namespace rosarium::rankings {
namespace {

template <class T>
T Parsed(const char* json) {
    return Json::Parse(json).As<T>().Get();
}

// Marks earned rows with 済, so that one comparison covers order, wording and state.
std::vector<std::string> Headlines(const std::vector<BonusRow>& rows) {
    std::vector<std::string> headlines;
    for (const BonusRow& row : rows) headlines.push_back(row.headline + (row.isEarned ? "済" : ""));
    return headlines;
}

// Counts are divided by the 5 items of a use: 100 gives 20回, 105 gives 21回. At 100 the card comes
// before the letter although it is written later. The overflow row comes last whatever its count
// of 10 says: every 50 / 5 = 10 uses, from (100 + 50) / 5 = 30 on.
TEST(RankingRules, ACollectionGoesByCountThenKindAndRepeatsLast) {
    Journey journey(JourneySetup{});
    auto event = Parsed<CollectEvent>(R"({"use_unit": "回", "use_unit_count": 5,
        "collect_item_overflow_count": 100, "collect_item_coefficient": 50, "bonus_list": {"collection_bonus": [
        {"collect_item_count": 10, "over_flow_flg": 1, "present_list": [{"type": "item"}]},
        {"collect_item_count": 100, "letter_list": [{"letter_cd": "L"}]},
        {"collect_item_count": 105, "present_list": [{"type": "item"}]},
        {"collect_item_count": 100, "present_list": [{"type": "card"}]}]}})");
    auto status = Parsed<collect::UserStatus>(R"({"total_collect_count": 100})");

    auto rows = BonusesOf(event, status, {}).second;
    ASSERT_EQ(Headlines(rows), (std::vector<std::string>{"20回済", "20回済", "21回", "30回から\n10回ごと"}));
    EXPECT_EQ(rows[0].lines[0].reward.kind, RewardKind::Card);

    EventRanking ranking = RankingOf(event, status);
    EXPECT_EQ(ranking.own.score, 20);
    EXPECT_EQ(ranking.sharedScore, 100) << "the picture counts items, the screen their uses";
}

// The eb row shows up in neither tab. order_no puts gold (1) before all (2), against their order
// in the JSON.
TEST(RankingRules, ScenarioBonusesAreSortedIntoTheirTabs) {
    Journey journey(JourneySetup{});
    auto event = Parsed<ScenarioEvent>(R"({"bonus_list": [
        {"bonus_name": "all", "bonus_type": "eab", "order_no": 2},
        {"bonus_name": "hidden", "bonus_type": "eb", "order_no": 0},
        {"bonus_name": "gold", "bonus_type": "egb", "order_no": 1},
        {"bonus_name": "top", "bonus_type": "lrb", "order_no": 3, "from": 1, "to": 10,
         "detail_word": "%START%-%END% %START%", "special_story_list": [{"special_story_cd": "S"}]}]})");

    auto [clear, ranking] = BonusesOf(event, {}, {});
    ASSERT_EQ(Headlines(clear), (std::vector<std::string>{"gold", "all"}));
    EXPECT_EQ(clear[0].countdown, "彼を選ぶとはじまります");
    EXPECT_EQ(clear[1].countdown, "終了しました");
    ASSERT_EQ(ranking.size(), 1u);
    EXPECT_EQ(ranking[0].description, "1-10 1");
    EXPECT_TRUE(ranking[0].lines.empty());
}

// The hurried notice starts at 10000 - 600 = 9400, that second included, and is gone at the end
// itself.
TEST(RankingRules, TheLastTenMinutesHaveANoticeOfTheirOwn) {
    Journey journey(JourneySetup{});
    auto event = Parsed<ScenarioEvent>(
        R"({"ended_at": 10000, "event_wording": {"ranking_notice": "calm", "ranking_notice_last10min": "hurry"}})");
    // The first element spells out std::pair because the type of the list can't be deduced from
    // bare braces.
    for (auto [now, notice] : {std::pair(9399, "calm"), {9400, "hurry"}, {10000, "calm"}})
        EXPECT_EQ(CharaRankingOf(event, {}, now).notice, notice) << now;
}

}  // namespace
}  // namespace rosarium::rankings
