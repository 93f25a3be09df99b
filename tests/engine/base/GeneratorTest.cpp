/*
 * Checks that a generator runs only as far as the next value asked for, and that yielding another
 * generator passes on its values in place.
 */
#include <gtest/gtest.h>

#include <vector>

#include "engine/base/Generator.h"

namespace engine {
namespace {

Generator<int> Countdown(int from, int& made) {
    for (; from > 0; --from) {
        ++made;
        co_yield from;
    }
}

Generator<int> Together(int& made) {
    co_yield Countdown(2, made);
    co_yield 0;
    // Counting down from 0 yields nothing, so Next must go straight on to the following generator.
    co_yield Countdown(0, made);
    co_yield Countdown(1, made);
}

TEST(Generator, MakesEachValueWhenItIsAskedFor) {
    int made = 0;
    auto numbers = Together(made);
    EXPECT_EQ(made, 0);
    EXPECT_EQ(numbers.Next(), 2);
    EXPECT_EQ(made, 1);
    std::vector<int> rest;
    while (auto number = numbers.Next()) rest.push_back(*number);
    EXPECT_EQ(rest, (std::vector{1, 0, 1}));
    EXPECT_FALSE(numbers.Next());
}

}  // namespace
}  // namespace engine
