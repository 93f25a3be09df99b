/*
 * Checks, without opening a scene, how the event records read their JSON and how the rules built
 * on them answer. RecordOf turns a text into a record; many tests then run a table of inputs and
 * expected answers through it and print the case that fails. Several tests give the same text to
 * more than one event family, because the families differ in which flags, groups and limits they
 * accept. Odd, missing and surplus values are fed in on purpose, to fix what the records make of
 * them.
 */
#include <gtest/gtest.h>

#include "events/shell/BonusPages.h"
#include "events/shell/EventFeverScheduleModal.h"
#include "events/state/BannerList.h"
#include "events/state/CollectEvent.h"
#include "events/state/CollectStatus.h"
#include "events/state/ElectSceneDatabase.h"
#include "events/state/EventStyle.h"
#include "events/state/Formatter.h"
#include "events/state/ScenarioRules.h"
#include "foundations/UnixTime.h"
#include "records/CharaMst.h"
#include "tests/Furnished.h"

namespace rosarium {
namespace {

template <class T>
T RecordOf(std::string_view json) {
    // Takes the value outright with no fallback, so it suits only JSON that the test expects to
    // fit T.
    return Json::Parse(json).As<T>().Get();
}

struct EventRecords : testing::Test, Furnished {};

TEST_F(EventRecords, PeriodsHoldBothOfTheirEnds) {
    auto scenario = RecordOf<ScenarioEvent>(R"({"started_at": 100, "ended_at": 5000000000,
        "ranking_started_at": 100, "ranking_ended_at": 5000000000,
        "fever_list": [{"fever_started_at": 100, "fever_ended_at": 5000000000}]})");
    auto collect = RecordOf<CollectEvent>(R"({"fever_list": [{"started_at": 100, "ended_at": 5000000000}]})");
    // Both ends belong to the period: 100 and 5000000000 are inside, 99 and 5000000001 are not.
    // The end is larger than 32 bits can hold, so a narrower time would fail here too.
    const std::pair<int64_t, bool> cases[] = {
        {99, false}, {100, true}, {5000000000, true}, {5000000001, false}};
    for (auto [now, isInside] : cases) {
        SCOPED_TRACE(now);
        EXPECT_EQ(scenario.isActive(now), isInside);
        EXPECT_EQ(scenario.fever_list[0].isActive(now), isInside);
        EXPECT_EQ(collect.fever_list[0].isActive(now), isInside);
    }
}

TEST_F(EventRecords, SomeFlagsAreTrueForOneOnly) {
    // The value 2 tells the families apart: the scenario event takes only 1 as true for these
    // flags, while the collect event accepts 2 for its own.
    constexpr auto twos = R"({"vote_flg": 2, "revival_flg": 2, "scratch_flg": 2, "vote_chara_list": [{}],
        "bgm_list": [{"scene": "Top:Default", "restart_flg": 2}]})";
    auto scenario = RecordOf<ScenarioEvent>(twos);
    EXPECT_FALSE(scenario.vote_flg || scenario.revival_flg || scenario.bgm_list[0].restart_flg);
    EXPECT_TRUE(scenario.vote_chara_list.empty());
    // The scene is matched as two halves around the colon, so the entry answers to Top with
    // Default but not to Top with StoryList.
    EXPECT_TRUE(scenario.FindBgm("Top", "Default"));
    EXPECT_FALSE(scenario.FindBgm("Top", "StoryList"));
    auto collect = RecordOf<CollectEvent>(twos);
    EXPECT_TRUE(collect.revival_flg && collect.scratch_flg);

    constexpr auto bonus = R"({"present_list": [{"new_disp_flg": 1}, {"new_disp_flg": 2}],
        "letter_list": [{"new_disp_flg": 1}, {"new_disp_flg": 2}]})";
    auto marks = [](const RewardLists& rewards) {
        std::string found;
        for (const RewardLists::Entry& reward : rewards.All()) found += reward.isNew ? 'N' : '-';
        return found;
    };
    // Each list holds a 1 and a 2. In the scenario family one of the lists counts the 2 as new as
    // well, hence the NN at the end; in BonusList neither does.
    EXPECT_EQ(marks(RecordOf<ScenarioEvent::Bonus>(bonus).rewards), "N-NN");
    EXPECT_EQ(marks(RecordOf<BonusList::Bonus>(bonus).rewards), "N-N-");
}

TEST_F(EventRecords, BonusesComeOutOfTheirWrappersAndEachFamilyKnowsItsOwnGroups) {
    // A bonus sits in an object under a key that does not matter. The first two wrappers hold no
    // bonus and are left out, so one of three remains.
    constexpr auto row = R"({"bonus_list": {
        "bonus": [{"x": 5}, {}, {"any": {"bonus_cd": "b", "bonus_group_type": "vote_chara"}}],
        "ranking_bonus": [{"vote_chara_cd": "3"}, {"vote_chara_cd": "1"}, {}, {"vote_chara_cd": "2x"}]}})";
    BonusList votes = RecordOf<ElectEvent>(row).bonus_list;
    ASSERT_EQ(votes.bonus.size(), 1u);
    EXPECT_TRUE(votes.FindBonus("b")->IsCharaVoteBonus());
    // The group type vote_chara belongs to the votes; the same text read as a collect event gives
    // Unknown.
    EXPECT_EQ(RecordOf<CollectEvent>(row).bonus_list.bonus[0].bonus_group_type, BonusGroupType::Unknown);
    std::vector<int64_t> keys;
    for (auto& bonus : votes.ranking_bonus) keys.push_back(votes.RankingBonusOrderKey(bonus));
    // Codes that are numbers serve as their own keys, 3 and 1. The missing code and "2x" are no
    // numbers and get 4 and 6, which puts them behind.
    EXPECT_EQ(keys, (std::vector<int64_t>{3, 1, 4, 6}));
}

TEST_F(EventRecords, AClearedRouteIsRewardedBeforeAllRoutesAndApartFromTheRest) {
    auto event = RecordOf<CollectEvent>(R"({"bonus_list": {"bonus": [
        {"1": {"bonus_cd": "a", "title": "all routes", "bonus_group_type": "touch_all_chara_clear", "order_no": 1,
               "letter_list": [{"letter_cd": "1"}]}},
        {"2": {"bonus_cd": "b", "title": "one route", "bonus_group_type": "touch_chara_clear", "order_no": 2,
               "letter_list": [{"letter_cd": "1"}]}},
        {"3": {"bonus_cd": "c", "title": "early", "bonus_group_type": "early_gold", "order_no": 3,
               "letter_list": [{"letter_cd": "1"}]}}]}})");
    // The cleared bonuses are spread over two lists of the answer, and both have to be searched: a
    // and c come in one, b in the other.
    Json itemUse = Json::Parse(R"({"collect_modal": {
        "bonus_list": [{"bonus_cd": "a"}, {"bonus_cd": "c"}], "touch_bonus": [{"bonus_cd": "b"}]}})");
    std::string titles;
    for (const EventBonusItem& bonus : GetNormalBonuses(event, itemUse)) titles += bonus.Title + "; ";
    for (const EventBonusItem& bonus : GetClearBonuses(event, itemUse))
        titles += bonus.Title + (bonus.IsShareable ? ", shareable; " : "; ");
    // By order_no alone "all routes" would come first. The early bonus is kept apart as a normal
    // one, and among the clear bonuses the single route goes before all routes, which alone can be
    // shared.
    EXPECT_EQ(titles, "early; one route; all routes, shareable; ");
}

TEST_F(EventRecords, TheLastTenMinutesHaveANoticeOfTheirOwn) {
    // The two notices sit in separate entries of the list and have to end up in one record.
    auto wording = RecordOf<ElectEvent>(R"({"event_wording": [
        {"ranking_notice": "usual"}, {"ranking_notice_last10min": "hurry"}]})")
                       .event_wording;
    // Ten minutes are 600 seconds, so with an end at 1000 the hurried notice runs from 400 to 999.
    // At the end itself the usual one is back.
    const std::pair<int64_t, const char*> cases[] = {
        {399, "usual"}, {400, "hurry"}, {999, "hurry"}, {1000, "usual"}};
    for (auto [now, notice] : cases) EXPECT_EQ(wording.GetRankingNotice(now, 1000), notice) << now;
}

TEST_F(EventRecords, PatternsFollowTouchesAndVotes) {
    auto stage = RecordOf<CollectEvent::Stage>(R"({"chara_base": {"face_type": "rest"}, "pattern_list": [
        {"touch_count": 1, "face_type": "smile"}, {"touch_count": 2, "face_type": "shy"}, {"touch_count": 9}]})");
    // Three patterns with one touch remaining mean that two are done, so the pattern with
    // touch_count 2 answers. With none remaining three are done, no pattern has that count, and
    // chara_base steps in.
    EXPECT_EQ(stage.GetCharaPatternByRemainCount(1).face_type, "shy");
    EXPECT_EQ(stage.GetCharaPatternByRemainCount(0).face_type, "rest");

    auto vote = RecordOf<ElectEvent>(R"({"mypage_list": [{"vote_chara_cd": "1", "pattern_list": [
        {"from": 5, "to": 6, "base_no": "a"}, {"from": 20, "base_no": "b"}, {"from": 5, "base_no": "c"}]}]})");
    // The look goes by "from" alone: 19 is past the first pattern's "to" of 6 and still gets "a",
    // which also wins over "c" with the same start. No votes at all fall back to "a" too.
    const std::pair<int, const char*> looks[] = {{0, "a"}, {19, "a"}, {20, "b"}};
    for (auto [votes, look] : looks) EXPECT_EQ(vote.FindMypagePattern("1", votes)->base_no, look) << votes;
    // Unlike the look, the voices take in both patterns that start at 5.
    EXPECT_EQ(vote.GetMypageVoiceInfoList("1", 5).size(), 2u);
    EXPECT_FALSE(vote.FindMypagePattern("2", 5));
}

constexpr auto twoRoutes = R"({"story_list": [
    {"event_route_cd": "R", "chapter_list": [{"story_num": 1, "title": "one"}, {"story_num": 2, "title": "two"},
        {"story_num": 3, "route_type": "b", "title": "dawn"}, {"story_num": 3, "route_type": "c"}]},
    {"event_route_cd": "S", "chapter_list": [{"story_num": 1}]}]})";

TEST_F(EventRecords, TheSecretEndNeedsBothOthersOfItsOwnRoute) {
    struct {
        std::string route, a, b;
        bool isOpen;
    } cases[] = {{"R", "R", "R", true}, {"R", "R", "S", false}, {"S", "S", "S", false}, {"", "", "", false}};
    auto event = RecordOf<ScenarioEvent>(twoRoutes);
    for (auto& [route, a, b, isOpen] : cases) {
        scenario::UserStatus status;
        status.event_route_cd = route;
        scenario::StoryList stories;
        stories.clear_chara_list = {{"", a, "a"}, {"", b, "b"}};
        EXPECT_EQ(scenario::IsOpenRouteEndC(event, status, stories), isOpen) << route << a << b;
    }
}

TEST_F(EventRecords, TheCurrentChapterFollowsTheStatus) {
    struct {
        const char *routeType, *storyStatus, *title;
    } cases[] = {{"0", "0", "one"}, {"0", "2", "two"}, {"b", "1", "dawn"}, {"a", "3", ""}, {"0", "x", ""}};
    auto event = RecordOf<ScenarioEvent>(twoRoutes);
    for (auto [routeType, storyStatus, title] : cases) {
        scenario::UserStatus status;
        status.event_route_cd = "R";
        status.route_type = routeType;
        status.story_status = storyStatus;
        auto chapter = scenario::CurrentStoryChapter(event, status);
        EXPECT_EQ(chapter.Map(&ScenarioEvent::Chapter::title).GetOrElse(""), title)
            << routeType << storyStatus;
    }
}

TEST_F(EventRecords, ACompletedTicketIsKeptForItsRouteAndMission) {
    using Ticket = scenario::StoryCompleteticket;
    RecordOf<Ticket>(R"({"mission_cd": "m", "route_end": 1, "route_clear_bonus": ["x", "y"]})").Save("R");
    // The ticket was saved for route R and mission m; a different route or a different mission has
    // to find nothing.
    EXPECT_FALSE(Ticket::Load("S", "m"));
    EXPECT_FALSE(Ticket::Load("R", "n"));
    Ticket kept = Ticket::Load("R", "m").Get();
    // The flag missing from the JSON comes back as false after saving and loading.
    EXPECT_TRUE(kept.route_end && !kept.first_chara_clear_flg);
    EXPECT_EQ(kept.route_clear_bonus, (std::vector<std::string>{"x", "y"}));
}

TEST_F(EventRecords, RanksSayWhyThereIsNone) {
    struct {
        const char *status, *usual, *inVotes;
    } cases[] = {{R"({"ranking": 1234, "rankin_flg": 1, "ranking_tally_flg": 1})", "1,234位", "1,234位"},
                 {R"({"ranking": 5, "rankin_flg": 2, "ranking_tally_flg": 1})", "圏外", "圏外"},
                 {R"({"ranking": 0, "rankin_flg": 1})", "集計中", "集計中"},
                 {R"({"ranking": 5, "rankin_flg": 1})", "5位", "集計中"}};
    for (auto [status, usual, inVotes] : cases) {
        EXPECT_EQ(RecordOf<scenario::UserStatus>(status).DisplayRank(), usual) << status;
        EXPECT_EQ(RecordOf<collect::UserStatus>(status).DisplayRank(), usual) << status;
        EXPECT_EQ(RecordOf<elect::UserStatus>(status).DisplayRank(), inVotes) << status;
    }
}

TEST_F(EventRecords, BannersLiveInTheirPeriodAndTellTheirLimit) {
    // The time is 50, and both ends count: the banner starting at 50 and the one ending at 50
    // stay, those starting at 51 or ending at 49 go. A missing start or end sets no bound.
    BannerList list(Json::Parse(R"({"banner_list": [{"order": 1, "start": 51}, {"order": 2, "start": 50},
        {"order": 3, "end": 49}, {"order": 4, "end": 50}]})"),
                    50);
    ASSERT_EQ(list.banner_list.size(), 2u);
    EXPECT_EQ(list.banner_list[0].order, 2);
    EXPECT_EQ(list.banner_list[1].order, 4);

    constexpr auto over = "受付は終了しました";
    struct {
        const char *banner, *inScenario, *inOthers;
    } cases[] = {{R"({"is_limit_flg": 1, "limit_time": 7385})", "あと02時間03分", "あと02時間03分"},
                 {R"({"limit_time": 360000, "get_flg": 1})", "", "あと100時間00分"},
                 {R"({"is_limit_flg": 1, "limit_time": 60, "get_flg": 1})", over, over},
                 {R"({"is_limit_flg": 1, "limit_time": -1})", "", over},
                 {R"({"is_limit_flg": 1, "is_bonus_expired": 1})", over, "あと00時間00分"},
                 {R"({"limit_time": -1})", "", ""}};
    for (auto [json, inScenario, inOthers] : cases) {
        auto banner = RecordOf<BannerList::Banner>(json);
        // With the limit flag set, an expired bonus closes a scenario banner but a negative time
        // leaves it empty. For the votes it is the other way round: the negative time closes the
        // banner, and the expired one shows its missing time as zero.
        EXPECT_EQ(banner.LimitText(EventFamily::Scenario), inScenario) << json;
        EXPECT_EQ(banner.LimitText(EventFamily::Elect), inOthers) << json;
    }
}

TEST_F(EventRecords, ASpecialPageNeedsAnAddress) {
    // The params are an object in single quotes with an encoded address, which has to come out
    // decoded. Empty, missing or differently shaped params give no address.
    const std::pair<std::string, const char*> cases[] = {
        {R"({"name": "n", "params": "{'url':'https%3A%2F%2Fa.example%2F','title':'T'}"})",
         "https://a.example/"},
        {R"({"name": "n", "params": ""})", ""},
        {R"({"name": "n", "params": "['no object']"})", ""},
        {R"({"name": "n"})", ""}};
    for (auto& [scene, url] : cases) {
        auto page =
            RecordOf<elect::UserStatus>("{\"vote_specialpage_scene\": " + scene + "}").vote_specialpage_scene;
        EXPECT_EQ(page.Map(&elect::VoteSpecialPageScene::url).GetOrElse(""), url) << scene;
        // The first character is zero only for an empty expected address, and then there must be
        // no page at all.
        EXPECT_EQ(page.NonEmpty(), *url != 0);
    }
}

TEST_F(EventRecords, TheVotesTableForgivesWhatTheMasterLacks) {
    // Only character 1 is known here, so the first route gets his name and the last has to make do
    // with an empty one.
    MasterTable<CharaMst> characters(Json::Parse(R"([{"chara_cd": "1", "chara_name": "ソレイ"}])"));
    auto event = std::make_shared<ElectEvent>(RecordOf<ElectEvent>(R"({"vote_chara_list": [
        {"vote_chara_cd": "a", "chara_cd": "1", "vote_group_cd": "g"}, {"vote_chara_cd": "b", "vote_group_cd": "g"},
        {"vote_chara_cd": "c", "vote_group_cd": "h"}]})"));
    auto votes = VariableElectSceneDatabase::CreateVariableElectSceneDatabase(
        event, characters, Json::Parse(R"({"ranking_tally_flg": 1, "vote_chara_list": [
        {"vote_chara_cd": "a", "vote_count": 7}, {"vote_chara_cd": "b", "vote_count": 3},
        {"vote_chara_cd": "c"}, {"vote_chara_cd": "stranger"}]})"));
    const ElectEventRouteTable& table = votes.GetElectEventRouteTable();
    EXPECT_EQ(table.Records().front().RouteName, "ソレイ");
    EXPECT_EQ(table.Records().back().RouteName, "");
    EXPECT_TRUE(table.GetChangePartnerModalContentRandomCellRecord().SelectFlg) << "she has chosen nobody";

    const elect::UserStatus& status = votes.GetElectEventUserStatus();
    // The votes of a group are added up: 7 + 3 reaches 10 but not 11. In group h the only member
    // has no count, so not even a goal of 0 is met.
    EXPECT_TRUE(status.IsGroupVoteNormaCleared(*event, "g", 10));
    EXPECT_FALSE(status.IsGroupVoteNormaCleared(*event, "g", 11));
    EXPECT_FALSE(status.IsGroupVoteNormaCleared(*event, "h", 0)) << "a member has no vote";
}

TEST_F(EventRecords, AStyleTakesTheLowBytesOfIntegersOnly) {
    EventStyle style(
        Json::Parse(R"({"chara": null, "banner": {"font_color": {"r": 300, "g": -1, "b": 1.0}}})"));
    // 300 keeps its low byte, 300 - 256 = 44, and -1 becomes 255, which is 1 as a share. 1.0 is
    // not written as an integer and the fourth part is missing, so both are 0.
    EXPECT_EQ(style.banner.font_color, (Color{44 / 255.0f, 1, 0, 0}));
    EXPECT_TRUE(style.isResourceOpt);
    EXPECT_FALSE(style.chara.use_chara);
}

TEST_F(EventRecords, TheScheduleMarksOnlyWhatItHasAMarkFor) {
    struct {
        EventFamily family;
        const char *fever, *mark;
    } cases[] = {
        {EventFamily::Scenario, R"({"fever_grant_gold": 3, "fever_grant_parameter": 3})",
         "ときめき・ゴールド 3倍"},
        {EventFamily::Scenario, R"({"fever_grant_gold": 2, "fever_grant_parameter": 3})", ""},
        {EventFamily::Collect, R"({"type": "story", "coefficient_story": 2.9, "coefficient_minigame": 5})",
         "物語 2倍"},
        {EventFamily::Elect, R"({"type": "both", "coefficient_story": 2, "coefficient_minigame": 2})", ""}};
    for (auto [family, fever, mark] : cases)
        EXPECT_EQ(FeverMark(family, RecordOf<Fever>(fever)), mark) << fever;
    // Month and day have no leading zeros, while hour and minute keep two digits, so 0 and 7
    // become 00:07.
    EXPECT_EQ(Formatter::FormatSimpleDatetime(UnixTime::FromDateTime({2021, 3, 5, 0, 7})), "3/5(金)00:07");
}

}  // namespace
}  // namespace rosarium
