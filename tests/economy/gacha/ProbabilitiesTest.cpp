/*
 * Checks the odds of a draw twice: as fixed tables worked out by hand, and against what the local
 * game server hands out. CalcProbability turns the bands (percent by rarity), a lineup and a
 * lowest rarity into groups of items with their percentages. The second test plays a hundred
 * rounds for each of three play types, counts the hits that no guarantee touched and holds them
 * against the same function's table.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "economy/gacha/GachaResult.h"
#include "economy/gacha/Probabilities.h"
#include "foundations/Format.h"
#include "records/AvatarMst.h"
#include "records/CardMst.h"
#include "records/PresentMst.h"
#include "tests/Furnished.h"
#include "tests/localgame/Caller.h"

namespace rosarium::gacha {
namespace {

ItemProbability Card(const char* name, int rarity) {
    return {.rarity = rarity, .name = name, .isCard = true};
}
ItemProbability Dress(const char* name, int rarity) { return {.rarity = rarity, .name = name}; }
// The percentage is a share of all draws, not of the item's rarity: 1.5 in a band of 3 is half of
// that band.
ItemProbability Pickup(ItemProbability item, float percent) {
    item.isPickup = true;
    item.probability = percent;
    return item;
}

std::string Told(const std::vector<Probability>& table) {
    std::string told;
    for (const Probability& group : table)
        for (const ItemProbability& item : group.Items)
            told += Format("{0} {1:f2} ", item.name, item.probability);
    return told;
}

TEST(GachaOdds, FollowTheirSteps) {
    const std::map<int64_t, int64_t> usual{{5, 3}, {4, 12}, {3, 85}};
    const std::vector all{Pickup(Card("A", 5), 1.5),
                          Card("B", 5),
                          Card("C", 5),
                          Dress("D", 5),
                          Card("E", 4),
                          Dress("F", 4),
                          Card("G", 3)};
    // Without a limit A keeps its 1.5 and the other three share the rest of band 5, 1.5 / 3 = 0.5.
    // With limit 4, D goes because its rarity has cards; the weights 1.5, 0.5 and 0.5 are scaled
    // from 2.5 back to 3, so A gets 1.8, and E takes the remaining 97. F stays where its rarity
    // has no card.
    const struct {
        const char* what;
        std::map<int64_t, int64_t> bands;
        std::vector<ItemProbability> lineup;
        int limit;
        const char* table;
    } cases[] = {
        {"any draw", usual, all, 0, "A 1.50 B 0.50 C 0.50 D 0.50 E 6.00 F 6.00 G 85.00 "},
        {"four stars or more", usual, all, 4, "A 1.80 B 0.60 C 0.60 E 97.00 "},
        {"five stars", usual, all, 5, "A 60.00 B 20.00 C 20.00 "},
        {"only pickups", usual, {Pickup(Card("A", 5), 1), Card("G", 3)}, 0, "A 1.00 G 85.00 "},
        {"only avatars", usual, {Card("A", 5), Dress("F", 4)}, 4, "A 3.00 F 97.00 "},
        {"a band of 0", {{5, 0}, {4, 100}}, {Card("A", 5), Card("E", 4)}, 5, "A 0.00 "},
        {"cards of 0", usual, {Pickup(Card("A", 5), 0), Dress("D", 5)}, 5, "A 0.00 "},
        {"a rarity without a band", {{3, 100}}, {Card("A", 5), Card("G", 3)}, 0, "A 0.00 G 100.00 "}};
    for (const auto& c : cases)
        EXPECT_EQ(Told(CalcProbability(c.bands, c.lineup, c.limit, c.limit > 0)), c.table) << c.what;

    Probability best = CalcProbability(usual, all, 5, true).at(0);
    EXPECT_EQ(best.Names(), "<color=\"#BF0202\">A</color>\nB\nC\n");
    EXPECT_EQ(best.Probabilities(), "<color=\"#BF0202\">60.00%</color>\n20.00%\n20.00%\n");
}

// The two are written apart, the table by rows and the draw by bands.
TEST(GachaOdds, AreThoseByWhichTheLocalGameDraws) {
    Furnished game;
    localgame::Caller player({.player = "regular"});
    // The client's tables get the server's own rows, so that both sides reckon with the same
    // cards, avatars and presents.
    Masters::Set<PresentMst>(player.Master("present/mst"));
    Masters::Set<CardMst>(player.Master("card/mst"));
    Masters::Set<AvatarMst>(player.Master("avatar/mst"));
    Gacha gacha = player.User("gacha/list").GetAsArray<Gacha>("gacha_list").at(1);

    for (auto [playType, medal, limit] : {std::tuple{"normal_ten", "gacha_point", 0},
                                          {"over4_ten", "over4_medal", 4},
                                          {"over5_ten", "over5_medal", 5}}) {
        std::map<std::string, double> drawn;
        double draws = 0;
        for (int round = 0; round < 100; ++round) {
            player.server.Change([medal](localgame::Visit& visit) {
                visit.Grant(localgame::Reward::Balance(medal, 10));
                visit.player.presents.clear();
            });
            Json reply = player.User("gacha/exec", {{"gacha_cd", gacha.Code}, {"gacha_play_type", playType}});
            std::vector hits = reply.As<GachaResult>().Get().Presents;
            for (size_t i = 0; i < hits.size(); ++i) {
                // The count goes on from the listed value through all rounds and play types, so
                // gacha must outlive both loops.
                bool isCounted = ++gacha.ExecCount % gacha.countRarity.Count == 0, isTenth = i == 9;
                EXPECT_GE(hits[i].Rarity, isCounted ? 5 : isTenth ? 4 : limit);
                // Hits with a guarantee follow other odds and would spoil the comparison.
                if (!isCounted && !isTenth) ++drawn[hits[i].HitPresentCode], ++draws;
            }
        }
        for (const Probability& group :
             CalcProbability(gacha.RarityProbabilities, LineupOf(gacha), limit, limit > 0)) {
            for (const ItemProbability& item : group.Items) {
                double expected = draws * item.probability / 100;
                // The margin is about four standard deviations plus one: 900 draws at 1 percent
                // expect 9 and may miss by 13. An item that was not drawn is read from the map as
                // 0 and checked too.
                EXPECT_NEAR(drawn[item.presentCd], expected, 4 * std::sqrt(expected) + 1)
                    << playType << item.presentCd;
                drawn.erase(item.presentCd);
            }
        }
        EXPECT_TRUE(drawn.empty()) << playType << " gave what its table does not list";
    }
}

}  // namespace
}  // namespace rosarium::gacha
