#pragma once

#include <algorithm>
#include <iterator>
#include <random>
#include <vector>

#include "engine/scene/Game.h"
#include "foundations/Option.h"

// The one source of chance of a game. A test that wants the same course each time gives it a seed:
// Random().seed(7).
namespace rosarium {

struct RandomSource : std::mt19937 {
    RandomSource() : std::mt19937(std::random_device()()) {}
};
inline std::mt19937& Random() { return Game::Current().Keep<RandomSource>(); }

// Both ends count.
struct Range {
    float Min = 0;
    float Max = 0;

    float Sample() const { return std::uniform_real_distribution(Min, Max)(Random()); }
};

// One element of the list, or none of an empty one.
template <class T>
Option<const T&> Sample(const std::vector<T>& list) {
    if (list.empty()) return {};
    return list[std::uniform_int_distribution<size_t>(0, list.size() - 1)(Random())];
}

// At most `count` different elements in random order.
template <class T>
std::vector<T> Sample(std::vector<T> list, size_t count) {
    std::ranges::shuffle(list, Random());
    if (count < list.size()) list.erase(list.begin() + count, list.end());
    return list;
}

}  // namespace rosarium
