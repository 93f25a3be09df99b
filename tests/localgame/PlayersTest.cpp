/*
 * Puts players through trouble and checks that they come out whole: requests sent twice, refused
 * moves to another device, unreadable files, a disk that cannot be written, and clocks set wrong.
 * A Caller made with Kept() saves to players.json in the fixture's folder, so ending one and
 * making another is a restart. Clock tests move the server forwards and back by the same span and
 * ask in between, because it is the asking that lets a wrong date leave its traces.
 */
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "platform/Folders.h"
#include "tests/localgame/Caller.h"

// What becomes of the players when a line, a disk or a clock fails.
namespace localgame {
namespace {

const JsonValue aTicket{{"shop_item_cd", "shop_nml_001_001"}, {"buy_count", 1}, {"buy_type", 1}};

struct KeptPlayers : testing::Test {
    Options Kept() const { return {.folder = folder.Path() / "server", .player = "regular"}; }

    engine::TemporaryFolder folder;
    // Needs folder to be built first, so it has to stay declared after it.
    std::filesystem::path file = folder.Path() / "server/players.json";
};

// What a device has to ask with to get this player.
JsonValue RegisterForTakeOver(Caller& caller) {
    // The id is reserved first and then saved together with a password; the returned account holds
    // both.
    std::string id = caller.User("takeover/reserve").GetAsString("take_over_id");
    JsonValue account{{"take_over_id", id}, {"password", "rose1234"}, {"password_confirm", "rose1234"}};
    EXPECT_EQ(caller.User("takeover/save", account).GetAsInt("flg", 0), 1);
    return account;
}

TEST_F(KeptPlayers, PayOnceForARequestThatComesTwice) {
    auto gemsAfterBuying = [](Caller& caller, const char* request) {
        // The request id is what marks a repetition. The purchase itself is the same each time.
        caller.requestId = request;
        return caller.User("shop/buyitem", aTicket).GetAsLong("point", -1);
    };
    int64_t first = 0;
    {
        Caller caller(Kept());
        first = gemsAfterBuying(caller, "one");
        EXPECT_EQ(gemsAfterBuying(caller, "one"), first);
    }
    Caller restarted(Kept());
    EXPECT_EQ(gemsAfterBuying(restarted, "one"), first);
    // The reply could merely repeat the old number, so the wallet is looked at as well.
    EXPECT_EQ(restarted.server.GetPlayer().wallet.Gems(), first);
    EXPECT_LT(gemsAfterBuying(restarted, "two"), first);
}

TEST_F(KeptPlayers, StayOnTheirDeviceWhenATakeOverIsRefused) {
    // One server for both phones; changing uuid is changing the device.
    Caller caller;
    caller.uuid = "old-phone";
    const JsonValue account = RegisterForTakeOver(caller);
    const std::string code = caller.server.GetPlayer().friend_search_code;

    caller.uuid = "new-phone";
    JsonValue move{{"action", "takeover/exec"}, {"data", account}};
    // The move is followed by an action that does not exist. One failure refuses the whole
    // request, so the move before it has to be undone.
    Json reply = caller.Ask("user", JsonValue::Array{move, JsonValue{{"action", "no/such"}}});
    EXPECT_EQ(reply["header"].GetAsString("status"), "0101");
    EXPECT_EQ(caller.User("takeover/confirm", account).GetAsInt("flg", 0), 1) << "she is still there";
    EXPECT_EQ(caller.User("takeover/exec", account).GetAsInt("flg", 0), 1);
    EXPECT_EQ(caller.server.GetPlayer().friend_search_code, code);

    caller.uuid = "old-phone";
    // The order counts: the old phone has no player after the move, is refused with 0802, and gets
    // a new one by starting the game.
    for (auto [action, status] :
         {std::pair{"user/badge", "0802"}, {"user/gamestart", "200"}, {"user/badge", "200"}})
        EXPECT_EQ(caller.StatusOf(action), status) << action;
}

TEST_F(KeptPlayers, AreForgottenUnlessTheyCanBeTakenOver) {
    JsonValue account;
    {
        Caller caller(Kept());
        account = RegisterForTakeOver(caller);
        // This second player never reserves a takeover, so she is the one to be forgotten.
        caller.uuid = "second-device";
        caller.User("user/gamestart");
    }
    ForgetPlayers(file.parent_path());
    Caller caller(Kept());
    // The file holds one member for each device, and just the registered player is left.
    EXPECT_EQ(Json::Parse(*engine::ReadFile(file)).Members().size(), 1u);
    caller.uuid = "new-phone";
    EXPECT_EQ(caller.User("takeover/exec", account).GetAsInt("flg", 0), 1);
}

TEST_F(KeptPlayers, AreNotOverwrittenWhenTheirFileCannotBeRead) {
    std::filesystem::create_directories(file);  // nobody can read that as a file
    // Starting with no players here would sooner or later write over the ones that could not be
    // read.
    EXPECT_THROW(Server{Kept()}, std::runtime_error);
    std::filesystem::remove(file);
    for (std::string damaged : {"first", "second"}) {
        engine::WriteFileSafely(file, damaged);
        Caller(Kept()).User("user/status");
    }
    // Each damaged file is set aside under a name of its own, so the second does not replace the
    // first.
    EXPECT_EQ(engine::ReadFile(file.string() + ".damaged"), "first");
    EXPECT_EQ(engine::ReadFile(file.string() + ".damaged-2"), "second");
}

// Their file is text, and one stray byte makes it unreadable for all of them.
TEST_F(KeptPlayers, SurviveADamagedDevice) {
    std::string code;
    {
        Caller caller(Kept());
        caller.User("user/gamestart");
        code = caller.server.GetPlayer().friend_search_code;
        // The first byte announces a two-byte character in UTF-8, but the bracket cannot be its
        // second byte. In a request id this does no harm to the answer.
        caller.requestId = "\xC3(";
        EXPECT_EQ(caller.StatusOf("user/status"), "200");
        // The byte FF never occurs in UTF-8. A device's id becomes a name in the file, so this
        // request is refused.
        caller.uuid = "9F\xFFxxxxx-7A3B-4C21-9D10-0123456789AB";
        EXPECT_EQ(caller.StatusOf("user/gamestart"), "0002");
    }
    Caller restarted(Kept());
    EXPECT_EQ(restarted.User("user/status").GetAsString("friend_search_code"), code);
    EXPECT_FALSE(std::filesystem::exists(file.string() + ".damaged"));
}

TEST_F(KeptPlayers, LoseNothingToADiskThatTakesNothing) {
    engine::WriteFileSafely(folder.Path() / "server", "a file where the folder belongs");
    EXPECT_THROW(Server{Kept()}, std::runtime_error);
    std::filesystem::remove(folder.Path() / "server");

    Caller caller(Kept());
    caller.User("user/status");
    int64_t gems = caller.server.GetPlayer().wallet.Gems();
    std::filesystem::remove(file);
    // A folder with something in it now stands where the file has to be written, so saving fails.
    std::filesystem::create_directories(file / "in the way");
    EXPECT_TRUE(caller.Ask("user", "shop/buyitem", aTicket).IsNull()) << "neither an answer nor a refusal";
    std::filesystem::remove_all(file);
    // The purchase is taken back in memory too, or she would have paid without getting an answer.
    EXPECT_EQ(caller.server.GetPlayer().wallet.Gems(), gems);
}

TEST_F(KeptPlayers, GoOnAfterAClockThatWasAhead) {
    Caller caller;
    auto stamps = [&] {
        caller.User("loginstamp/save", {{"loginstamp_cd", "weekly"}});
        return caller.User("loginstamp/get")["loginstamp_mst_list"][0].GetAsInt("login_count", -1);
    };
    caller.server.PassTime(std::chrono::days(400));
    int before = stamps();
    caller.server.PassTime(-std::chrono::days(400));
    // Her last stamp now lies 400 days in the future, which must not keep her from today's.
    EXPECT_EQ(stamps(), before + 1);
    EXPECT_EQ(stamps(), before + 1) << "once a day";
}

TEST_F(KeptPlayers, KeepAMonthsPointsThroughAClockThatWasAhead) {
    Caller caller(Kept());
    auto points = [&] {
        return caller.User("monthlyranking/status")["this_monthly_list"].GetAsLong("monthly_point", -1);
    };
    ASSERT_EQ(points(), 2360);
    size_t presents = caller.server.GetPlayer().presents.size();
    // The 100 points are granted at the end of each round, so the first round finds none of them
    // and the second finds 100.
    for (int earned : {0, 100}) {
        // No month is longer than 31 days, so this always lands in a later one, where she has no
        // points yet.
        caller.server.PassTime(std::chrono::days(31));
        EXPECT_EQ(points(), 0);
        caller.server.PassTime(-std::chrono::days(31));
        EXPECT_EQ(points(), 2360 + earned);
        caller.server.Change([](Visit& visit) { visit.Grant(Reward::Balance("minigame_p", 100)); });
        // The month ends twice before this clock, once in each round, but its prize is sent in the
        // first round only.
        EXPECT_EQ(caller.server.GetPlayer().presents.size(), presents + 1) << "a month is paid once";
    }
}

TEST_F(KeptPlayers, GetTheirPrizeForAMonthThatAFalseClockHadEnded) {
    Caller caller;
    // Asks once while the clock is ahead, when the month seems over, and once more after it is set
    // back.
    auto presentsInAMonth = [&] {
        caller.server.PassTime(std::chrono::days(31));
        caller.User("monthlyranking/status");
        caller.server.PassTime(-std::chrono::days(31));
        caller.User("monthlyranking/status");
        return caller.server.GetPlayer().presents.size();
    };
    caller.User("monthlyranking/status");
    // Taken after one false month, so whatever that brought is already counted and the rise below
    // comes from her new points.
    const size_t before = presentsInAMonth();
    caller.server.Change([](Visit& visit) { visit.Grant(Reward::Balance("minigame_p", 1'000'000)); });
    const size_t paid = presentsInAMonth();
    EXPECT_GT(paid, before) << "she is the first now";
    EXPECT_EQ(presentsInAMonth(), paid) << "a month is paid once";
}

TEST_F(KeptPlayers, OfFormerDaysFindTheirMonthsPoints) {
    int64_t now = std::time(nullptr);
    engine::WriteFileSafely(
        file, fmt::format(R"({{"first-device": {{"wallet": {{"minigame_point": 5000}}, "rankings":
        {{"month": {}, "points_before_month": 3000, "former_month": {}, "former_month_points": 900}}}}}})",
                          MonthNumber(now), MonthNumber(now, -1)));
    Caller caller(Kept());
    Json status = caller.User("monthlyranking/status");
    EXPECT_EQ(status["this_monthly_list"].GetAsLong("monthly_point", 0), 2000);
    EXPECT_GT(status["last_monthly_list"].GetAsLong("rank", 0), 0);
}

TEST_F(KeptPlayers, AreAnsweredWithinTheHourAfterAClockThatWasAhead) {
    Caller caller(Kept());
    auto greet = [&] { return caller.StatusOf("friend/greet", {{"friend_search_code", "654EH3XNW"}}); };
    auto letters = [&] { return caller.User("friendmessage/list")["message_list"].Size(); };
    size_t before = letters();
    caller.server.PassTime(std::chrono::days(30));
    // Greeted with the clock ahead, so the answer to this greeting is due 30 days from now.
    EXPECT_EQ(greet(), "200");
    caller.server.PassTime(-std::chrono::days(30));
    EXPECT_EQ(greet(), "200");
    EXPECT_EQ(letters(), before);
    caller.server.PassTime(std::chrono::hours(1));
    // One letter more and not two, although she greeted twice.
    EXPECT_EQ(letters(), before + 1);
}

TEST_F(KeptPlayers, KeepTheDatesOfTheirLettersThroughAClockThatWasBehind) {
    Caller caller(Kept());
    auto letters = [&] {
        return caller.User("friendmessage/list", {{"message_key", 1}})["message_list"].Text();
    };
    const std::string before = letters();
    caller.server.PassTime(-std::chrono::days(400));
    // Asked just for its effect: the list is made once while the clock is 400 days behind. The
    // whole text is compared afterwards, so a changed date would show.
    letters();
    caller.server.PassTime(std::chrono::days(400));
    EXPECT_EQ(letters(), before);
}

}  // namespace
}  // namespace localgame
