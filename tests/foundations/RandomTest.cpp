/*
 * Draws samples from small lists with a seeded generator and checks that elements are neither
 * missed nor repeated.
 */
#include <gtest/gtest.h>

#include <set>

#include "foundations/Random.h"

namespace rosarium {
namespace {

TEST(Random, PicksEveryElementAndNoneTwice) {
    Game game;
    Random().seed(7);
    std::vector<int> list{1, 2, 3, 4};
    std::set<int> seen;
    // With a hundred draws, missing one of four elements is very unlikely.
    for (int i = 0; i < 100; ++i) seen.insert(*Sample(list));
    EXPECT_EQ(seen.size(), 4u);

    // Asking for 9 of 4 elements is no error and brings all four.
    std::vector<int> some = Sample(list, 3), all = Sample(list, 9);
    EXPECT_EQ(std::set<int>(some.begin(), some.end()).size(), 3u);
    EXPECT_EQ(std::set<int>(all.begin(), all.end()).size(), 4u);
    EXPECT_TRUE(Sample(std::vector<int>()).IsEmpty());
    EXPECT_EQ((Range{2, 2}.Sample()), 2.0f);
}

}  // namespace
}  // namespace rosarium
