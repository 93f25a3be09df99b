/*
 * Plays through the events as a device would see them: earning items, the toasts that tell of
 * them, using items for bonuses and rank, invitations, fevers, helpers, and what is left after the
 * end. Deeds are put in through server.Change, which hands over the Visit, and their effects are
 * mostly read back through requests. Many checks compare with a value taken beforehand, because
 * the regular player begins with a history of her own. A test that needs somebody without one
 * makes a second Caller.
 */
#include <gtest/gtest.h>

#include "localgame/Events.h"
#include "localgame/Friends.h"
#include "tests/localgame/Caller.h"

namespace localgame {
namespace {

using namespace std::string_literals;

struct LocalEvents : testing::Test {
    // Builds the data of a request about one event; further fields are merged in from the second
    // argument.
    static JsonValue Of(const char* event, const JsonValue::Object& more = {}) {
        return With({{"event_cd", event}}, more);
    }
    // What she has left is the difference of two totals, so tests can compare it before and after
    // a deed without knowing where she began.
    static int64_t Held(Caller& player, const char* event) {
        Json status = player.User("collect/user/status", Of(event));
        return status.GetAsLong("total_get_collect_count", 0) - status.GetAsLong("total_collect_count", 0);
    }
    Caller regular{{.player = "regular"}};
};

TEST_F(LocalEvents, ReadingBringsItemsThatAFeverDoublesAndAToastTellsOnce) {
    int64_t butterflies = Held(regular, "rose_tea"), ballots = Held(regular, "moon_vote");
    regular.server.Change([](Visit& visit) { visit.Count("read"); });
    // Each request takes one waiting toast, so two events need two requests, and the empty code of
    // the third shows that nothing is told again.
    for (const char* told : {"rose_tea", "moon_vote", ""})
        EXPECT_EQ(regular.User("collect/item/info").GetAsString("event_cd"), told);
    // The tea event has a fever, so its 3 items for a reading become 6; the vote has none and
    // brings its plain 2.
    EXPECT_EQ(Held(regular, "rose_tea"), butterflies + 2 * 3);
    EXPECT_EQ(Held(regular, "moon_vote"), ballots + 2);
    Json newest = regular.User("collect/item/history", Of("rose_tea"))["history"][size_t{0}];
    EXPECT_EQ(newest.GetAsString("history_text"), "物語を読みました");
    // The history row names the balance before the gain, not after it.
    EXPECT_EQ(newest.GetAsLong("history_from", 0), butterflies);
}

TEST_F(LocalEvents, AStorysFeverDoublesItsMissionsAndWhatSheSeesInTheEventIsNoNews) {
    int64_t butterflies = Held(regular, "rose_tea"), ballots = Held(regular, "moon_vote");
    regular.server.Change([](Visit& visit) { visit.Count("mission"); });
    EXPECT_EQ(Held(regular, "rose_tea"), butterflies + 2 * 5);
    // The tea event gained items as well, but its toast is left out, so the first one told is
    // already the vote's.
    EXPECT_EQ(regular.User("collect/item/info").GetAsString("event_cd"), "moon_vote");
    EXPECT_EQ(Held(regular, "moon_vote"), ballots + 3);
}

TEST_F(LocalEvents, AToastSumsWhatOneKindOfDeedHasBrought) {
    // Takes the toasts that are waiting from before, or they would come first or be summed with
    // the two readings below.
    while (!regular.User("collect/item/info").GetAsString("event_cd").empty()) {
    }
    for (int i = 0; i < 2; ++i) regular.server.Change([](Visit& visit) { visit.Count("read"); });
    Json gains = regular.User("collect/item/info")["acquisition_list"];
    ASSERT_EQ(gains.Size(), 1u);
    // Two readings at 6 items each make one line of 12.
    EXPECT_EQ(gains[size_t{0}].GetAsString("acquisition_text"), "物語を読みました　+12匹");
}

TEST_F(LocalEvents, UsingItemsWinsEachBonusOnceAndRaisesHerRank) {
    auto use = [&](int count) {
        return regular.User("collect/item/use", Of("rose_tea", {{"item_count", count}}))["collect_modal"];
    };
    auto rank = [&] { return regular.User("collect/user/status", Of("rose_tea")).GetAsInt("ranking", 0); };
    int rankBefore = rank();
    // Taken before the two refused requests, so a present sent by either of them would upset the
    // count below.
    size_t presents = regular.server.GetPlayer().presents.size();
    EXPECT_EQ(regular.StatusOf("collect/item/use", Of("rose_tea", {{"item_count", 25}})), "3103");
    EXPECT_EQ(regular.StatusOf("collect/item/use", Of("rose_tea", {{"item_count", 0}})), "3104");
    // The first 12 items reach two bonuses; the thirteenth reaches none, and those already won do
    // not come again.
    EXPECT_EQ(use(12)["collection_bonus_list"].Size(), 2u);
    EXPECT_EQ(use(1)["collection_bonus_list"].Size(), 0u);
    EXPECT_EQ(regular.server.GetPlayer().presents.size(), presents + 2);

    regular.server.Change([](Visit& visit) { visit.Grant(Reward::Item("nml_016_002", 30)); });
    presents = regular.server.GetPlayer().presents.size();
    Json won = use(284);
    // Four bonuses that come once, and the repeating one, which is listed a single time although
    // it is won twice.
    EXPECT_EQ(won["collection_bonus_list"].Size(), 4u + 1);
    // Four presents for the single bonuses, two for the repeating one, and two more, as many as
    // bonus_list holds.
    EXPECT_EQ(regular.server.GetPlayer().presents.size(), presents + 4 + 2 + 2)
        << "the repeating one comes at 250 and at 300, and is named once";
    EXPECT_EQ(won["bonus_list"].Size(), 2u);
    // A smaller number is a better rank.
    EXPECT_LT(rank(), rankBefore);
}

TEST_F(LocalEvents, AVoiceThatAWonBonusHasGotSinceComesAtTheNextStart) {
    // Marks the bonus as won without giving anything for it, which leaves her as if it had held no
    // voice when she won it.
    regular.server.Change([](Visit& visit) {
        for (Event& event : Event::Running(visit, Event::Family::Items))
            if (event.IsVote()) event.hers.bonuses.insert("vote_group_rose");
    });
    Player before = regular.server.GetPlayer();
    // Both rounds compare with the player from before the first start: the first adds the two
    // voices, and the second must not add them again.
    for (int start : {1, 2}) {
        regular.User("user/gamestart");
        Player after = regular.server.GetPlayer();
        EXPECT_EQ(after.voices.size(), before.voices.size() + 2) << start;
        EXPECT_EQ(after.presents.size(), before.presents.size()) << "the rest she has";
    }
}

TEST_F(LocalEvents, TheRankingHasHerWithTheTimeOfHerStanding) {
    int64_t since =
        regular.User("collect/user/status", Of("rose_tea")).GetAsLong("parameter_updated_date", 0);
    for (const Json& row : regular.User("collect/ranking/list", Of("rose_tea"))["ranking_list"].Elements()) {
        bool isHers = row.GetAsString("friend_search_code") == regular.server.GetPlayer().friend_search_code;
        // Compares two truths, so it fails both when her row has another time and when somebody
        // else's row has hers.
        EXPECT_EQ(row.GetAsLong("parameter_updated_date", 0) == since, isHers) << row.Text();
    }
}

TEST_F(LocalEvents, AStoryIsNewUntilSheOpensItWhereverThatIs) {
    regular.server.Change([](Visit& visit) { visit.Grant(Reward{"story", "tea_1"}); });
    auto isRead = [&] {
        // The story just granted is expected as the last row. The default of -1 keeps a missing
        // flag from passing as unread.
        return regular.User("story/listspecial")["story_list"].Elements().back().GetAsInt("read_flg", -1);
    };
    EXPECT_EQ(isRead(), 0);
    // She opens it through the master endpoint, while the list that must show it as read comes
    // from the user endpoint.
    regular.Master("story/ticket", {{"ticket_cd", "tea_1"}});
    EXPECT_EQ(isRead(), 1);
}

TEST_F(LocalEvents, ANewcomerIsInvitedOnceAndEnters) {
    Caller newcomer;
    EXPECT_EQ(newcomer.User("collect/appeal/get")["appeal_list"].Size(), 2u);
    newcomer.User("collect/appeal/save", Of("rose_tea"));
    // Saving the answer for one event takes away that invitation and leaves the other.
    EXPECT_EQ(newcomer.User("collect/appeal/get")["appeal_list"].Size(), 1u);

    EXPECT_EQ(newcomer.User("user/eventstatus")["scenario"][size_t{0}].GetAsLong("entry_at", 0), -1);
    newcomer.User("event/user/entry", Of("star_soiree"));
    EXPECT_EQ(newcomer.User("event/user/status", Of("star_soiree")).GetAsInt("entry_flg", 0), 1);
}

TEST_F(LocalEvents, NobodyIsInvitedOnHerFirstDay) {
    Caller newcomer;
    newcomer.User("user/gamestart");
    auto hearsOfOtherGames = [&] {
        return newcomer.User("banner/list")["banner_list"].GetAsInt("enable_plimmet_flg", -1);
    };
    EXPECT_EQ(newcomer.User("collect/appeal/get")["appeal_list"].Size(), 0u);
    EXPECT_EQ(hearsOfOtherGames(), 0);
    // One second before today's midnight is yesterday, so her first day is over without moving the
    // server's clock.
    newcomer.server.Change([](Visit& visit) { visit.player.created_at = Midnight(visit.now) - 1; });
    EXPECT_EQ(newcomer.User("collect/appeal/get")["appeal_list"].Size(), 2u);
    EXPECT_EQ(hearsOfOtherGames(), 1);
}

TEST_F(LocalEvents, EachFeverItemBeginsHerOwnFeverInTheNextEventWithoutOne) {
    auto ownFevers = [&](const char* key) {
        Json events = regular.User("user/eventstatus")["collect"];
        // Reads the same key from the first two events, so each check shows which event got the
        // fever and that the other did not change.
        return std::pair(events[size_t{0}].GetAsString(key), events[1].GetAsString(key));
    };
    regular.server.Change(
        [](Visit& visit) { visit.Grant({Reward::Item("cfvm_001_001", 2), Reward::Item("cfvs_001_001")}); });
    auto use = [&](const char* item) {
        Json used = regular.User("item/use", {{"item_cd", item}, {"item_count", 1}});
        EXPECT_GT(used.GetAsLong("fever_ended_at", 0), 0);
    };
    use("cfvm_001_001");
    EXPECT_EQ(ownFevers("minigame_fever_cd"), std::pair("tea_own_lesson"s, ""s));
    use("cfvm_001_001");
    // The first event already has her fever, so the second item of the same kind goes to the next
    // one.
    EXPECT_EQ(ownFevers("minigame_fever_cd"), std::pair("tea_own_lesson"s, "vote_own_lesson"s));
    use("cfvs_001_001");
    // The first event is passed over here too, because a story fever for everybody is already
    // running there.
    EXPECT_EQ(ownFevers("story_fever_cd"), std::pair(""s, "vote_own_story"s)) << "today's is for everybody";
    regular.server.PassTime(std::chrono::hours(2));
    EXPECT_EQ(ownFevers("minigame_fever_cd"), std::pair(""s, ""s));
}

TEST_F(LocalEvents, OnceTheDaysHelpersAreTakenEveryFriendSaysWhenSheHelpsAgain) {
    regular.server.Change([](Visit& visit) {
        // The reference matters, since a copy would leave the player unchanged. Helping is set to
        // now for as many friends as may help in a day, which uses up today's helpers.
        auto& ties = visit.player.Part<Friends>().events["star_soiree"].ties;
        for (int i = 0; i < Friends::helpersADay; ++i) ties.at(i).helped_at = visit.now;
    });
    Json list = regular.User("event/friend/list", Of("star_soiree", {{"friend_key", 1}}));
    EXPECT_EQ(list.GetAsLong("friend_minigame_enable_count", -1), 0);
    EXPECT_EQ(list["friend_list"].Size(), 4u);
    // Holds for the whole list, also for friends who have not helped today.
    for (const Json& row : list["friend_list"].Elements()) EXPECT_GT(row.GetAsLong("next_reset_limit", 0), 0);
}

TEST_F(LocalEvents, AfterTheirEndOnlyLookingBackIsAnswered) {
    EXPECT_EQ(regular.User("user/badge").GetAsInt("event", 0), 1);
    regular.server.PassTime(std::chrono::days(30));
    // Taking part is refused with a status of the event's own kind, while her standing and her
    // history, asked for below, are still answered.
    EXPECT_EQ(regular.StatusOf("event/banner/list", Of("star_soiree")), "3001");
    EXPECT_EQ(regular.StatusOf("collect/item/use", Of("moon_vote", {{"item_count", 1}})), "3101");
    EXPECT_EQ(regular.StatusOf("event/user/status", Of("star_soiree")), "200");
    EXPECT_EQ(regular.StatusOf("collect/item/history", Of("rose_tea")), "200");
    EXPECT_EQ(regular.User("user/eventstatus")["collect"].Size(), 0u);
    // The default is -1 here, so a badge that is missing altogether does not pass for 0.
    EXPECT_EQ(regular.User("user/badge").GetAsInt("event", -1), 0);
}

}  // namespace
}  // namespace localgame
