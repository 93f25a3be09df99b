/*
 * Checks how the server's data files become answers and how those follow the calendar: date marks
 * in the text, a file joined with its parts, one name on two endpoints, and days that begin while
 * the program runs. The first two tests call WithDates and Data directly on fixed input. The
 * others set data on a server or an Api and read it back through requests, so that storing, date
 * filling and answering are checked together.
 */
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "foundations/UnixTime.h"
#include "localgame/Api.h"
#include "localgame/Calendar.h"
#include "localgame/Files.h"
#include "platform/Folders.h"
#include "tests/localgame/Caller.h"

namespace localgame {
namespace {

int64_t LocalMoment(int year, int month, int day, int hour = 0, int minute = 0) {
    return rosarium::UnixTime::FromDateTime({year, month, day, hour, minute});
}

TEST(ServerData, DatesCountFromToday) {
    int64_t now = LocalMoment(2031, 1, 2, 13, 30);
    // Counted from 13:30 on 2 January 2031: day+1+15h-1m starts at midnight, goes on to 3 January
    // 00:00, then 15:00, then back to 14:59. Going back from January must also change the year, so
    // month-1 is 203012 and not 203100.
    std::pair<const char*, int64_t> cases[] = {{"day", LocalMoment(2031, 1, 2)},
                                               {"day-3", LocalMoment(2030, 12, 30)},
                                               {"day+1+15h-1m", LocalMoment(2031, 1, 3, 14, 59)},
                                               {"now-20m", LocalMoment(2031, 1, 2, 13, 10)},
                                               {"month", 203101},
                                               {"month-1", 203012}};
    // The mark stands twice in the text, so replacing just the first one would fail.
    for (auto [date, expected] : cases)
        EXPECT_EQ(WithDates(fmt::format(R"(["{{{0}}}","{{{0}}}"])", date), now),
                  fmt::format("[{0},{0}]", expected));
    // Braces around something that is no date stay as they are, but a date with an unreadable
    // offset throws.
    EXPECT_EQ(WithDates(R"(["{server}web/","{0}"])", now), R"(["{server}web/","{0}"])");
    EXPECT_THROW(WithDates(R"("{day+x}")", now), std::invalid_argument);
}

TEST(ServerData, AFileIsJoinedWithItsParts) {
    engine::TemporaryFolder folder;
    engine::WriteFileSafely(folder.Path() / "shop/mst.json", R"({"rows": [1], "by": {"a": 1}})");
    engine::WriteFileSafely(folder.Path() / "shop/mst/second.json", R"({"rows": [3]})");
    // Written after second.json, yet its row 2 comes before row 3: parts are joined by name, after
    // the main file.
    engine::WriteFileSafely(folder.Path() / "shop/mst/first.json", R"({"rows": [2], "by": {"b": 2}})");
    engine::WriteFileSafely(folder.Path() / "shop/item.json", "[]");
    Data data(folder.Path());
    EXPECT_EQ(data.Find("shop/mst").Text(), R"({"rows":[1,2,3],"by":{"a":1,"b":2}})");
    // The two are shop/mst, with its parts counted in, and shop/item.
    EXPECT_EQ(data.All().size(), 2u);
}

TEST(ServerData, OneNameCanHaveAnAnswerOnEachEndpoint) {
    Caller caller;
    caller.server.SetData(Endpoint::User, "story/list", R"({"ticket": 3})");
    caller.server.SetData(Endpoint::Master, "story/list", "[1]");
    EXPECT_EQ(caller.User("story/list").Text(), R"({"ticket":3})");
    EXPECT_EQ(caller.Master("story/list").Text(), "[1]");
}

TEST(ServerData, AProgramThatStaysOpenBeginsEachDayLikeAnother) {
    std::filesystem::path data = BesideTheProgram();
    int64_t today = std::time(nullptr);
    Files files(data);
    Api api(data, {.player = "regular"}, files, today);
    api.Set(Endpoint::Master, "test/mst", "[1]");
    for (int day : {1, 30}) {
        // The day is begun at its midnight but asked about one hour before the next, so its events
        // and rankings have to last until the evening.
        int64_t lastHour = Midnight(today, day + 1) - secondsAnHour;
        auto user = [&](const char* action) {
            Envelope asked{"a-device", {{action, Json::Parse("{}")}}};
            return Json(Json::Parse(api.AnswerUser(asked, lastHour))["response"][size_t{0}]["data"]);
        };
        api.BeginDay(Midnight(today, day));
        EXPECT_EQ(user("user/eventstatus")["collect"].Size(), 2u) << day;
        EXPECT_GT(user("ranking/list")["daily"].Size(), 20u) << day;
        Envelope master{"a-device", {{"test/mst", Json::Parse("{}")}}};
        EXPECT_NE(api.AnswerMaster(master, lastHour).find("[1]"), std::string::npos) << day;
    }
}

TEST(ServerData, TimePassesWhileTheMastersStay) {
    Caller caller;
    // The date is fixed when the data is set. Were it worked out again after the eight days, the
    // end would still be ahead and hasEnded would stay false.
    caller.server.SetData("test/mst", R"({"end": "{day+7}"})");
    auto hasEnded = [&] {
        int64_t now = caller.Ask("user", "user/statusmin")["header"].GetAsLong("timestamp", 0);
        return now >= caller.Master("test/mst").GetAsLong("end", 0);
    };
    EXPECT_FALSE(hasEnded());
    caller.server.PassTime(std::chrono::days(8));
    EXPECT_TRUE(hasEnded());
}

}  // namespace
}  // namespace localgame
