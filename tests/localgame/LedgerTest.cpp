/*
 * Checks the bookkeeping of a player: paying, granting, the present box, stamina, read marks, dice
 * and the other players she is compared with. A small subject, WellWishes, is hooked in beside the
 * real ones; its action test/wish grants and spends whatever the request names, so Pay and Get can
 * try any price or reward through a whole request. The Ledger fixture fixes the time, the data and
 * the purse, which is why exact sums can be expected. Tests that need the player's insides work on
 * the Visit in server.Change.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "localgame/Actions.h"
#include "platform/Folders.h"
#include "tests/localgame/Caller.h"

namespace localgame {
namespace {

using namespace std::chrono_literals;

// A subject as any feature would write one.
struct WellWishes {
    static constexpr auto key = "test_well";
    std::vector<int64_t> throws;
    int64_t goldSpent = 0;
    int64_t sparks = 0;
    // The names given here are the ones ToJson writes, so the tests find throws in the reply under
    // that name.
    void List(FieldList& fields) { fields(NAMED(throws, goldSpent, sparks)); }
};

// The order serves the tests: the dice are thrown and the rewards granted before the price is
// asked, so a price she cannot pay leaves something to undo. The reply is made last and therefore
// holds what the hooks below added to the same part.
JsonValue WishAtWell(Visit& visit) {
    auto& wishes = visit.player.Part<WellWishes>();
    wishes.throws.push_back(visit.player.dice.Below(1'000'000));
    visit.Grant(FromJson<std::vector<Reward>>(visit.asked["rewards"]));
    visit.Spend(FromJson<Price>(visit.asked));
    return ToJson(wishes);
}

// Keeps the hooks silent for players who never made a wish; they are registered for the whole
// program and are called in other tests too.
bool IsAtWell(const Visit& visit) { return visit.player.counts.contains("test/wish"); }

// Constructing these constants is what registers them. Nothing below calls them by name; the tests
// reach them through requests, deeds and rewards.
const UserActions wellActions{{"test/wish", WishAtWell}};
const Addition wellBadge{"user/badge", [](Visit& visit, JsonValue& reply) {
                             if (IsAtWell(visit)) reply["well"] = visit.player.Part<WellWishes>().goldSpent;
                         }};
// For spending, times is the amount: 20 gold and then 5 add up to 25.
const OnCount wellGold{[](Visit& visit, const std::string& deed, int64_t times) {
    if (deed == "spend:gold" && IsAtWell(visit)) visit.player.Part<WellWishes>().goldSpent += times;
}};
// The reward carries the item's target and its whole effect, so three candies of 7 arrive as 21
// sparks.
const OnGrant wellSparks{[](Visit& visit, const Reward& reward) {
    if (reward.code == "test_sparks") visit.player.Part<WellWishes>().sparks += reward.count;
}};

// Being a Caller itself, the fixture lets a test write User or StatusOf directly.
struct Ledger : testing::Test, Caller {
    Ledger() {
        // A fixed moment keeps limits and stamina independent of the day on which the tests run.
        server.SetTime(1'800'000'000);
        server.SetData("item/mst", R"([
            {"item_cd": "purse", "category_cd": "gold", "item_target": "gold", "item_effect": 100},
            {"item_cd": "dew", "category_cd": "nml_002", "item_target": "stamina_p", "item_effect": 30},
            {"item_cd": "medal", "category_cd": "nml_010", "item_target": "gacha_point", "item_effect": 1},
            {"item_cd": "capsule", "category_cd": "nml_010", "item_target": "gacha_point", "item_effect": 5},
            {"item_cd": "brooch", "category_cd": "nml_007", "item_target": "love_p", "item_effect": 60},
            {"item_cd": "candy", "category_cd": "nml_008", "item_target": "test_sparks", "item_effect": 7}])");
        server.SetData("card/mst", R"([{"card_cd": "rose", "item_cd": "card_rose", "rarity": 4}])");
        server.SetData("letter/mst", R"([{"cd": "first"}, {"cd": "second"}])");
        server.SetData("avatar/mst", R"([{"avatar_item_cd": "m_hat", "item_cd": "hat", "charm_value": 12}])");
        server.SetData("present/mst", R"({"dews": {"type": "item", "item_cd": "dew", "item_count": 3},
                                          "rose": {"type": "card", "item_cd": "card_rose", "item_count": 1},
                                          "won_rose": {"type": "card", "item_cd": "card_rose", "item_count": 1},
                                          "gacha_stamps_4": {"type": "item", "item_cd": "candy", "item_count": 15},
                                          "hats": {"type": "avatar", "item_cd": "hat", "item_count": 2}})");
        server.Change([](Visit& visit) {
            // Replaces the whole player. She has 50 gold, 15 gems of which 5 are purchased, and
            // one dew; the limits in the tests are counted from these.
            visit.player =
                Player(Json::Parse(R"({"wallet": {"gold": 50, "point_free": 10, "point_purchased": 5},
                                                  "items": {"dew": 1}})"));
        });
    }
    // Sends a price without rewards, as Get sends rewards without a price, and gives back the
    // status of the reply.
    std::string Pay(const char* code, int count) { return StatusOf("test/wish", ToJson(Price{code, count})); }
    std::string Get(std::vector<Reward> rewards) {
        return StatusOf("test/wish", {{"rewards", ToJson(rewards)}});
    }
    int64_t Status(const char* key) { return User("user/status").GetAsLong(key, -1); }
};

TEST_F(Ledger, RefusesEachLackWithItsStatus) {
    struct {
        const char* code;
        int count;
        // Most amounts are one more than she has: 51 of 50 gold, 16 of 10 + 5 gems, 6 of 5
        // purchased ones. The negative price is refused as a bad request, since paying it would
        // add gold.
        const char* status;
    } cases[] = {{"gold", 51, "1405"},       {"gem", 16, "1412"},   {"purchased_gem", 6, "1412"},
                 {"stamina_p", 101, "1101"}, {"ticket", 6, "0108"}, {"dew", 2, "1203"},
                 {"gold", -1, "0101"}};
    for (auto [code, count, status] : cases) EXPECT_EQ(Pay(code, count), status) << code;
    // Free gems go first: 12 takes all 10 free ones and 2 of the 5 purchased, leaving 3.
    EXPECT_EQ(Pay("gem", 12), "200");
    EXPECT_EQ(Status("point_free"), 0);
    EXPECT_EQ(Status("point_purchased"), 3);
    EXPECT_EQ(Pay("dew", 1), "200");
    EXPECT_EQ(User("item/list")["item_list"].Text(), "[]") << "what is used up is not listed";
}

TEST_F(Ledger, MedalsPayFromTheItemBox) {
    // Two medals of 1 and two capsules of 5 are worth 12 points, so 13 is one too many.
    Get({Reward::Item("medal", 2), Reward::Item("capsule", 2)});
    EXPECT_EQ(Pay("gacha_point", 13), "1203");
    EXPECT_EQ(Pay("gacha_point", 3), "200");
    // Both medals and one capsule are used up, worth 7 for a price of 3. The 4 left over are kept
    // as points, and with the remaining capsule's 5 they make 9.
    EXPECT_EQ(Status("gacha_point"), 9);
    EXPECT_THAT(server.GetPlayer().items,
                testing::ElementsAre(testing::Pair("capsule", 1), testing::Pair("dew", 1)));
}

TEST_F(Ledger, ARefusalUndoesGrantsPartsAndDice) {
    // One wish that succeeds gives her a part with a throw in it, so the stored text compared
    // below has something that a refused wish could spoil.
    Pay("gold", 1);
    std::string before = server.GetPlayer().Stored().Text();
    // The card is granted before the 99 gems turn out to be missing.
    JsonValue greedy =
        With(ToJson(Price{"gem", 99}), {{"rewards", ToJson(std::vector{Reward::Present("rose")})}});
    EXPECT_EQ(StatusOf("test/wish", greedy), "1412");
    // The dew is already hers when the unknown card fails, so this one checks a list of rewards
    // that breaks off halfway.
    EXPECT_EQ(Get({Reward::Item("dew"), {"card", "unknown"}}), "0101");
    EXPECT_EQ(server.GetPlayer().Stored().Text(), before);
}

TEST_F(Ledger, PutsEachRewardWhereItBelongs) {
    EXPECT_EQ(Get({Reward::Item("purse", 2),
                   Reward::Present("dews"),
                   Reward::Present("rose"),
                   {"card", "rose"},
                   Reward::Present("hats"),
                   {"letter", "first"},
                   {"letter", "first"}}),
              "200");
    // Two purses of 100 on top of her 50. The two hats below count 12 charm each, and the three
    // dews join the one she had.
    EXPECT_EQ(Status("gold"), 250);
    EXPECT_EQ(Status("avatar_point"), 24);
    EXPECT_EQ(Status("avatar_count"), 2);
    EXPECT_EQ(User("item/list")["item_list"].Text(), R"([{"item_cd":"dew","item_count":4}])");
    // The card came as a present and directly, and the first letter came twice, but she keeps one
    // of each.
    EXPECT_EQ(User("card/list")["cards"].Size(), 1u);
    EXPECT_EQ(User("letter/list")["letter_list"].Size(), 1u);
    server.Change([](Visit& visit) {
        // Equal avatars are separate possessions and need ids of their own.
        EXPECT_NE(visit.player.avatars[0].user_item_id, visit.player.avatars[1].user_item_id);
        // Grant tells whether the reward brought something new: she has this card already, but not
        // the second letter.
        EXPECT_FALSE(visit.Grant(Reward::Present("rose")));
        EXPECT_TRUE(visit.Grant(Reward{"letter", "second"}));
        for (int gift = 0; gift < 3; ++gift) visit.Apply("brooch");
        visit.Apply("candy", 3);
        // A brooch is worth 60, so 120 is exactly two of them.
        EXPECT_EQ(visit.player.love.b, 120) << "the second one counts whole, the third is too much";
        EXPECT_EQ(visit.player.Part<WellWishes>().sparks, 21);
    });
}

TEST_F(Ledger, StaminaComesBackWithTimeAndLosesNoneOfIt) {
    server.PassTime(10h);  // time spent full does not count
    Pay("stamina_p", 10);
    server.PassTime(7min);
    // Paying 10 leaves 90, and a point returns every three minutes: seven minutes give two points
    // and one minute towards the next.
    EXPECT_EQ(Status("stamina_point"), 92);
    // The 8 missing points need 24 minutes, of which one has already passed.
    EXPECT_EQ(Ask("user", "user/badge")["header"].GetAsLong("stamina_max_schedule", 0), 23 * 60);
    server.PassTime(2min);
    // Two minutes are enough for the third point only because the odd minute was kept when 92 was
    // reported.
    EXPECT_EQ(Status("stamina_point"), 93);
    server.PassTime(100h);
    EXPECT_EQ(Status("stamina_point"), 100);
    server.Change([](Visit& visit) { visit.Apply("dew"); });
    server.PassTime(1h);
    // A dew lifts her to 130, above the full 100. Time neither adds to that nor takes it back.
    EXPECT_EQ(Status("stamina_point"), 130) << "a gift is not cut off";
}

TEST_F(Ledger, APresentWaitsUntilItsLimit) {
    server.Change([](Visit& visit) {
        visit.SendToBox("dews", 2);
        visit.SendToBox("rose");
        // Caught inside the change, so the two presents sent before it stay in the box.
        EXPECT_THROW(visit.SendToBox("unknown"), Refusal);
    });
    // The dews were sent with a count of 2 and are still one present; the rose is the other.
    EXPECT_EQ(User("user/badge").GetAsInt("present", 0), 2);
    server.PassTime(49h);
    Json left = User("present/list")["present_list"];
    EXPECT_EQ(left.Size(), 1u);
    EXPECT_EQ(left[0].GetAsString("present_item_cd"), "rose");
}

TEST_F(Ledger, ACardThatComesTwiceComesAsStamps) {
    // SendToBox returns the code of what it really sent, which shows where stamps took the card's
    // place.
    server.Change([](Visit& visit) {
        EXPECT_EQ(visit.SendToBox("rose", 2), "rose");
        EXPECT_EQ(visit.SendToBox("won_rose"), "gacha_stamps_4") << "the first still waits";
        // The rose outlasts 49 hours in the test above but not these 72, so its card counts as not
        // owned again.
        visit.now += 3 * secondsADay;
        EXPECT_EQ(visit.SendToBox("won_rose"), "won_rose") << "the first waits no more";
        EXPECT_TRUE(visit.Grant(Reward{"card", "rose"}));
        EXPECT_FALSE(visit.Grant(Reward::Present("won_rose")));
        EXPECT_EQ(visit.player.cards.size(), 1u);
        EXPECT_EQ(std::ranges::count(visit.player.presents, "gacha_stamps_4", &BoxedPresent::present_item_cd),
                  2);
    });
}

TEST_F(Ledger, SubjectsHearOfDeedsAndAddToReplies) {
    // Not paid in gold, so it adds nothing to the sum, but test/wish is now counted and the well
    // listens when gold is spent.
    Pay("gem", 1);
    Pay("gold", 20);
    Pay("gold", 5);
    EXPECT_EQ(User("user/badge").GetAsInt("well", 0), 25);
    EXPECT_EQ(server.GetPlayer().counts["test/wish"], 3);
}

TEST_F(Ledger, MarksAreKeptInEveryFormOfRequest) {
    Get({{"card", "rose"}, {"letter", "first"}, {"letter", "second"}});
    EXPECT_EQ(User("card/list")["cards"][0].GetAsInt("read_flg", -1), 0);
    // The forms differ by request: a single code here, then the id of a letter, a list of names,
    // and a list of objects.
    User("card/read", {{"card_cd", "rose"}});
    EXPECT_EQ(User("card/list")["cards"][0].GetAsInt("read_flg", -1), 1);

    // Marks the second letter, so that marking by position or marking them all would show in the
    // first.
    User("letter/read", {{"user_letter_id", User("letter/list")["letter_list"][1]["user_letter_id"]}});
    Json letters = User("letter/list")["letter_list"];
    EXPECT_EQ(letters[0].GetAsInt("read_flg", -1), 0);
    EXPECT_EQ(letters[1].GetAsInt("read_flg", -1), 1);

    User("tutorial/savefirstuse", {{"key_name", JsonValue::Array{"friendFlg"}}});
    EXPECT_EQ(User("tutorial/getfirstuse")["key_name_list"].Text(), R"(["friendFlg"])");
    User("specialvoice/read",
         {{"special_voice_list", JsonValue::Array{JsonValue{{"special_voice_cd", "v"}}}}});
    EXPECT_TRUE(server.GetPlayer().HasSeen("specialvoice/read", "v"));
}

TEST(PlayerDice, FollowTheSeedAlsoAcrossARestart) {
    // The Caller ends with this function, so calling it twice with the same folder is a restart.
    // Without a folder each call begins with a new player.
    auto wish = [](Options options, int times) {
        Caller caller(options);
        Json reply;
        while (times-- > 0) reply = caller.User("test/wish");
        caller.User("user/status");  // saves her without opening the subject's part
        return reply.GetAsArray<int64_t>("throws");
    };
    engine::TemporaryFolder folder;
    wish({.folder = folder.Path(), .seed = 7}, 2);
    // The seed 8 must not matter, because the player is already in the folder: her third throw
    // goes on from seed 7 after the two that were kept.
    std::vector<int64_t> throws = wish({.folder = folder.Path(), .seed = 8}, 1);
    ASSERT_EQ(throws.size(), 3u);
    EXPECT_NE(throws[0], throws[1]);
    EXPECT_EQ(throws, wish({.seed = 7}, 3));
    EXPECT_NE(throws, wish({.seed = 8}, 3));
}

TEST(PlayerDice, FallByTheWeights) {
    Dice dice{3};
    constexpr double weights[] = {0, 90, 0, 9.5, 0.5, 0};
    int hits[6] = {};
    for (int i = 0; i < 20000; ++i) ++hits[dice.Weighted(weights)];
    // The weights add up to 100, so each point of weight stands for 200 of the 20000 throws: 0.5
    // expects 100 hits, give or take 40. For a weight of 0 the tolerance is 0 too, so a single hit
    // fails, also at either end of the list.
    for (int i = 0; i < 6; ++i) EXPECT_NEAR(hits[i], weights[i] * 200, 4 * std::sqrt(weights[i] * 200)) << i;
}

TEST(OtherPlayers, WhoAreFarStrongerAreNoRivalsOfANewcomer) {
    Caller newcomer;
    int64_t hers = newcomer.User("deck/get").GetAsLong("deck_p", 0);
    // Her strength is the deck and her charm together, to match the sum of avatar_p and deck_p
    // taken for the rivals.
    newcomer.server.Change([&](Visit& visit) { hers += visit.Charm(); });
    Json rivals = newcomer.User("deck/rival")["rivals"];
    EXPECT_GT(rivals.Size(), 1u);
    for (const Json& rival : rivals.Elements())
        EXPECT_LT(rival.GetAsLong("avatar_p", 0) + rival.GetAsLong("deck_p", 0), 3 * hers);
}

TEST(OtherPlayers, StandInARankingWithHer) {
    Server server({.player = "regular"});
    server.Change([](Visit& visit) {
        std::set<std::string> codes;
        for (const Profile& other : visit.others) codes.insert(other.friend_search_code);
        EXPECT_EQ(codes.size(), 30u);
        EXPECT_THROW(FindOther(visit, "NOBODY"), Refusal);
        // A code is found in lower case as well, and the profile keeps its own spelling.
        EXPECT_EQ(FindOther(visit, "z27xku7jn").friend_search_code, "Z27XKU7JN");
        // With 30 others, a score of 1 puts her behind them all at 31, while 0 gives -1, which
        // means no rank at all.
        for (auto [score, rank] : {std::pair(101, 1), {100, 1}, {99, 2}, {1, 31}, {0, -1}})
            EXPECT_EQ(MyRank(Ranking(visit, score, &Profile::zeal)), rank) << score;
    });
}

}  // namespace
}  // namespace localgame
