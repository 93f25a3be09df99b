/*
 * Exercises Option, which holds a value or none, and the helpers around it. SelectSome and Compact
 * drop the empty results of a list, while GetOption and FirstOption look into containers and refer
 * to the element found instead of copying it. An empty Option answers Exists, All and Fold without
 * calling the function given.
 */
#include <gtest/gtest.h>

#include <map>
#include <sstream>
#include <string>

#include "foundations/Option.h"

namespace rosarium {
namespace {

TEST(Option, AlternativesAreMadeOnlyWhenNeeded) {
    int made = 0;
    // Counts its own calls, so that made shows whether an alternative was asked for without need.
    auto make = [&] { return ++made; };
    EXPECT_EQ(Option<int>(7).GetOrElse(make), 7);
    EXPECT_EQ(made, 0);
    EXPECT_EQ(Option<int>().GetOrElse(make), 1);
    EXPECT_EQ(Option<int>().OrElse(Option<int>(3)), 3);
    EXPECT_THROW(Option<int>().Get(), std::logic_error);
}

TEST(Option, ChainsStopAtTheFirstEmptyResult) {
    auto half = [](int value) { return value % 2 ? Option<int>() : Option<int>(value / 2); };
    // 12 becomes 6 and then 3. Starting from 6, the second step meets the odd 3 and gives none.
    EXPECT_EQ(Option<int>(12).FlatMap(half).FlatMap(half), 3);
    EXPECT_TRUE(Option<int>(6).FlatMap(half).FlatMap(half).IsEmpty());
    EXPECT_EQ(SelectSome(std::vector{1, 2, 3, 4}, half), (std::vector{1, 2}));
}

TEST(Option, AnswersForNoneWithoutAskingTheFunction) {
    auto isEven = [](int value) { return value % 2 == 0; };
    // For none, Exists is false but All is true, since there is no value that breaks the
    // condition.
    struct {
        Option<int> option;
        bool exists, all;
        std::string folded, shown;
    } cases[] = {{4, true, true, "4", "[Some: get={4}]"},
                 {5, false, false, "5", "[Some: get={5}]"},
                 {{}, false, true, "none", "None"}};
    for (auto& [option, exists, all, folded, shown] : cases) {
        EXPECT_EQ(option.Exists(isEven), exists) << option;
        EXPECT_EQ(option.All(isEven), all) << option;
        EXPECT_EQ(option.Fold(std::string("none"), [](int value) { return std::to_string(value); }), folded);
        int seen = 0, visited = 0;
        // Tap runs for none as well, because it hands over the Option itself and not the value.
        option.Tap([&](const Option<int>& self) { seen += self == option; });
        // Iterating visits the one value or nothing, so the sum is the value or 0.
        for (int value : option) visited += value;
        EXPECT_EQ(seen, 1);
        EXPECT_EQ(visited, option.GetOrElse(0));
        EXPECT_EQ((std::stringstream() << option).str(), shown);
    }
    EXPECT_EQ(Compact(std::vector<Option<int>>{1, {}, 3}), (std::vector{1, 3}));
}

TEST(Option, LookUpsReferToTheElementInPlace) {
    std::map<std::string, std::string> names{{"a", "Luca"}};
    // Equal addresses show that the Option refers into the map, so it is good only as long as the
    // element is.
    EXPECT_EQ(&GetOption(names, "a").Get(), &names["a"]);
    // Moving the text out of the reference here would take the name from the map.
    EXPECT_EQ(GetOption(names, "a").GetOrElse(""), "Luca");
    EXPECT_EQ(names["a"], "Luca") << "only copied";
    EXPECT_EQ(GetOption(names, "b").Map(&std::string::size).GetOrElse(0), 0u);

    std::vector<int> numbers{1, 5, 6};
    EXPECT_EQ(&*FirstOption(numbers, [](int n) { return n > 4; }), &numbers[1]);
    EXPECT_TRUE(FirstOption(numbers, [](int n) { return n > 9; }).IsEmpty());
}

}  // namespace
}  // namespace rosarium
