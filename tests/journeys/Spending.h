#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <ostream>
#include <string>
#include <vector>

#include "tests/journeys/Customer.h"

// A place where the player pays. Each is played twice: with two quick taps and many more on a slow line, and
// killed when the server has taken the payment and its reply is still on the way. A feature lists its
// places in its own test file:
//
//     INSTANTIATE_TEST_SUITE_P(Gacha, Spends, testing::Values(
//         Spending{.name = "TenDraws", .scene = "GachaScene", .taps = {"_playTenButton"},
//                  .button = "_yes", .action = "gacha/exec", .balance = "gem"}), Spending::NameOf);
struct Spending {
    std::string name;
    JourneySetup setup{};

    // The way to the button: as much of it as is needed, in this order.
    std::string scene{};
    std::function<rosarium::SceneArgument()> argument{};
    std::function<void(Customer&)> way{};
    std::vector<std::string> taps{};

    std::string button;  // its name or text
    std::string action;  // what it sends

    // After the kill, one of the two. A balance, as Visit::Holds names it: the payment has changed it, and
    // she sees what the server holds of it when she goes the same way again.
    std::string balance{};
    // Or what she does and finds in the restarted game, from a blank page on.
    std::function<void(Customer&)> afterKill{};

    static std::string NameOf(const testing::TestParamInfo<Spending>& place) { return place.param.name; }
    friend void PrintTo(const Spending& place, std::ostream* out) { *out << place.name; }
};

class Spends : public testing::TestWithParam<Spending> {};
