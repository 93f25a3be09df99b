/*
 * Checks the home screen's records and calculations directly: small replies are written as JSON
 * text, or records filled by hand, and the values that come out are compared. Times are passed in
 * as arguments, so no result depends on the day the tests run. One helper makes the moments in
 * time, and another takes a single member out of each record, so that one comparison covers both
 * which records are left and their order.
 */
#include <gmock/gmock.h>

#include "cards/CardView.h"
#include "foundations/UnixTime.h"
#include "home/EventTopRows.h"
#include "home/HomeCards.h"
#include "home/LoginStamp.h"
#include "home/News.h"
#include "records/MonthlyRankingStatus.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;
using testing::ElementsAre;

namespace {

// 2028 is a leap year, so day 29 exists and is the month's last, which the monthly ranking test
// relies on.
int64_t InFebruary(int day, int hour, int minute = 0) {
    return UnixTime::FromDateTime({2028, 2, day, hour, minute});
}

// std::invoke accepts a pointer to a data member as well as one to a member function. The decay is
// needed because a data member of a const record comes out as a const reference, which a vector
// cannot hold.
template <class Record, class Member>
auto Each(const std::vector<Record>& records, Member member) {
    std::vector<std::decay_t<std::invoke_result_t<Member, const Record&>>> values;
    for (const Record& record : records) values.push_back(std::invoke(member, record));
    return values;
}

TEST(HomeRecords, AStampSheetKnowsItsDay) {
    // Only the flag value 1 stamps, and then the day is the next one: count 1 gives day 2. After
    // the last of the three panels, count 3 goes round to day 1 if the sheet loops, and otherwise
    // stays at 3 without a stamp. With flag 0 or 2 the count itself is the day.
    struct {
        int count, isEnabled, loops, day;
        bool stamps;
    } cases[] = {{0, 0, 1, 0, false}, {1, 1, 0, 2, true},  {3, 1, 0, 3, false},
                 {3, 1, 1, 1, true},  {3, 0, 1, 3, false}, {1, 2, 1, 1, false}};
    for (auto [count, isEnabled, loops, day, stamps] : cases) {
        std::string text = fmt::format(R"({{"login_count": {}, "is_enable_login": {}, "loop_flg": {},
                                           "panels": [{{"no": 1}}, {{"no": 2.5}}, {{"no": 3.5}}]}})",
                                       count, isEnabled, loops);
        auto sheet = *Json::Parse(text).As<home::LoginStamp>();
        EXPECT_EQ(sheet.Day(), day) << text;
        EXPECT_EQ(sheet.EnableLogin, stamps) << text;
        // The halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
        EXPECT_THAT(Each(sheet.Panels, &home::LoginStamp::Panel::No), ElementsAre(1, 2, 4));
    }
}

TEST(HomeRecords, NewsPopUpForADay) {
    // Seen from 100000, a day of 86400 seconds reaches back to 13600. Post 1 is one second inside
    // and post 2 just outside. Post 3 drops out as read and post 4 as passive, while the value 2
    // in post 1 does not count as read.
    std::string posts = R"({"meta": {"unread_number": 3}, "posts": [
        {"id": 1, "started_at": 13601, "readed": 2}, {"id": 2, "started_at": 13600},
        {"id": 3, "started_at": 99999, "readed": 1}, {"id": 4, "started_at": 99999, "is_passive": 1}]})";
    // The same reply must be understood both bare and wrapped in "data".
    for (const std::string& reply : {posts, R"({"data": )" + posts + "}"}) {
        home::News news(Json::Parse(reply));
        EXPECT_EQ(news.UnreadNumber, 3);
        EXPECT_THAT(Each(news.Appeals(100000), &home::News::Post::ID), ElementsAre(1));
    }
}

TEST(HomeRecords, BannersRunAndAreOrdered) {
    // The moment is 50, and both ends count: a start or an end of 50 still runs, an end of 49 is
    // over and a start of 51 is to come. The order 4294967296 is 2^32, which would turn into 0 and
    // come first if it were cut to 32 bits.
    std::string rows =
        R"([{"banner_cd": "far", "order": 4294967296}, {"banner_cd": "b", "order": 1, "start": 50},
        {"banner_cd": "a", "order": 1, "end": 50}, {"banner_cd": "over", "end": 49}, {"banner_cd": "soon", "start": 51}])";
    Json lists =
        Json::Parse(fmt::format(R"({{"banner_list": {{"mypage_upper": {0}, "event_top": {0}}}}})", rows));
    EXPECT_THAT(Each(Banner::Make(lists, Banner::HomeList, 50), &Banner::Code), ElementsAre("b", "a", "far"));
    // Both rows have order 1, yet the tie falls differently: the home list has b first, as in the
    // reply, and the event list has a first.
    EXPECT_THAT(Each(Banner::Make(lists, Banner::EventList, 50), &Banner::Code),
                ElementsAre("a", "b", "far"));
}

TEST(HomeRecords, TheRoundStandsFifthAndTheOutsidePageLast) {
    Journey texts(JourneySetup{});
    // Places count from 0. Among 7 banners the round one stands at 4, and with only 3 it follows
    // them at 3. The browser row is last, after the banners and the round one, hence at banners +
    // 1.
    for (auto [banners, place] : {std::pair{7, 4}, {3, 3}}) {
        auto rows = home::MakeEventTopRows(std::vector<Banner>(banners), BvRoundBannerResult{.imageURL = "r"},
                                           BvRoundWebBrowserBannerResult{.imageURL = "w"});
        EXPECT_EQ(rows.at(place).Scene.Name, "round");
        EXPECT_EQ(rows.at(banners + 1).Scene.Name, "browser");
    }
}

TEST(HomeRecords, ACardSpeaksByTheHour) {
    CardMst card;
    // "normal" is put in last, so its first place in the results cannot come from the card's own
    // order.
    for (auto situation : {"birthday", "night", "evening", "afternoon", "morning", "normal"})
        card.messages.push_back({.situation_type = situation, .message_text = "a<br/>b"});
    auto situations = [&](int day, int hour) {
        return Each(home::CalcMessageList(card, InFebruary(day, hour), "0203"),
                    &CardMst::Message::situation_type);
    };
    // The hours on both sides of each change: 5, 10, 16 and 22 each begin a new part of the day.
    std::pair<int, const char*> hours[] = {{4, "night"},      {5, "morning"},    {9, "morning"},
                                           {10, "afternoon"}, {15, "afternoon"}, {16, "evening"},
                                           {21, "evening"},   {22, "night"}};
    for (auto [hour, situation] : hours) EXPECT_THAT(situations(2, hour), ElementsAre("normal", situation));
    // "0203" is month and day, so the birthday message joins on the 3rd and is absent on the 2nd.
    EXPECT_THAT(situations(3, 0), ElementsAre("normal", "night", "birthday"));
    EXPECT_EQ(home::CalcMessageList(card, 0, "").at(0).message_text, "a\nb");
}

TEST(HomeRecords, AFigureIsKnownByThreeParts) {
    EXPECT_TRUE(IsSameFigure("1_sorei_court_front", "1_sorei_court_side"));
    EXPECT_TRUE(IsSameFigure("1_sorei", "1_sorei"));
    EXPECT_FALSE(IsSameFigure("1_sorei_court_front", "1_sorei_evening_front"));
    // A code of three parts is not the same figure as one of four, even though the first three
    // agree.
    EXPECT_FALSE(IsSameFigure("1_sorei_court", "1_sorei_court_front"));
    EXPECT_FALSE(IsSameFigure("1", ""));
}

TEST(HomeRecords, TheMonthlyRankingFollowsTheCalendar) {
    using enum UpdateAttentionMessage;
    // The first day counts as aggregation until 5:00. The last pair shows that the end belongs to
    // the month's last day: the 28th at 23:55 is still an ordinary ten-minute time, the 29th at
    // 23:50 is not.
    std::pair<int64_t, UpdateAttentionMessage> times[] = {
        {InFebruary(1, 4, 59), Aggregation},      {InFebruary(1, 5), AM5Update},
        {InFebruary(22, 23, 59), AM5Update},      {InFebruary(23, 0), Every10Minutes},
        {InFebruary(28, 23, 55), Every10Minutes}, {InFebruary(29, 23, 50), BeforeTheEnd}};
    for (auto [time, category] : times)
        EXPECT_EQ(GetDateCategory(time, {.ranking_tally_flg = 1}), category) << time;
    // Without the tally flag even the middle of the month is aggregation.
    EXPECT_EQ(GetDateCategory(InFebruary(10, 12), {}), Aggregation);
}

}  // namespace
