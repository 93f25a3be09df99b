/*
 * Compares the dates and phrases made by UnixTime with fixed ones. The fixture puts the process
 * into Japanese time, since the conversion goes by the device's own zone, and keeps a Game for the
 * length of each test.
 */
#include <gtest/gtest.h>

#include "engine/scene/Game.h"
#include "foundations/UnixTime.h"

namespace rosarium {
namespace {

class UnixTimeTest : public testing::Test {
  protected:
    UnixTimeTest() {
        setenv("TZ", "Asia/Tokyo", 1);
        // Without this call the C library may go on using the zone it read before.
        tzset();
    }
    ~UnixTimeTest() override {
        setenv("TZ", "UTC", 1);
        tzset();
    }

    Game _game;
};

TEST_F(UnixTimeTest, IsShownOnTheDevicesClock) {
    DateTime epoch = UnixTime::FromUnixTime(0);
    EXPECT_EQ(epoch.hour, 9);
    // This is 07:00 UTC on 8 March 2018, a Thursday, and Tokyo is nine hours ahead.
    DateTime date = UnixTime::FromUnixTime(1520492400);
    EXPECT_EQ(date.day, 8);
    EXPECT_EQ(date.hour, 16);
    EXPECT_EQ(UnixTime::FromDateTime(date), 1520492400);
    EXPECT_EQ(UnixTime::GetShortenedDayOfWeek(1520492400), "木");
    EXPECT_EQ(UnixTime::GetParameterUpdatedDate(1520492400), "2018/03/08 16:00 更新");
    EXPECT_EQ(UnixTime::GetLastRankingGeneratedDate(0), "");
}

TEST_F(UnixTimeTest, CountsEveryBegunUnitSinceTheLastLogin) {
    constexpr int64_t minute = 60, hour = 3600, day = 86400;
    // Below six minutes the answer is one minute. After that minutes round up to fives, so 25
    // minutes and a second make 30, and hours and days round up to whole ones. A login that seems
    // to lie in the future counts as one minute ago.
    std::pair<int64_t, const char*> cases[] = {
        {-3 * hour, "1分前"},        {0, "1分前"},
        {6 * minute - 1, "1分前"},   {6 * minute, "10分前"},
        {10 * minute, "10分前"},     {25 * minute, "25分前"},
        {25 * minute + 1, "30分前"}, {hour - 1, "60分前"},
        {hour, "1時間前"},           {hour + 1, "2時間前"},
        {day - 1, "24時間前"},       {day, "1日前"},
        {day + 1, "2日前"},
    };
    for (auto [span, text] : cases)
        EXPECT_EQ(UnixTime::GetLastLoginTime(1000000, 1000000 + span), text) << span;
}

}  // namespace
}  // namespace rosarium
