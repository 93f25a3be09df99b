/*
 * Runs one table of texts through ColorUtil::GetColorFromHex and compares each result with the
 * colour expected, the text itself naming a failing row.
 */
#include <gtest/gtest.h>

#include "foundations/ColorUtil.h"

namespace rosarium {
namespace {

TEST(ColorUtil, ReadsColoursOfEveryLength) {
    constexpr Color none{0, 0, 0, 0};
    // A fourth or eighth digit carries alpha, and a short digit counts twice: 8 reads as 0x88, and
    // 136/255 is 8/15.
    std::pair<const char*, Color> cases[] = {
        {"#fff", {1, 1, 1, 1}},
        {"#F008", {1, 0, 0, 8 / 15.0f}},
        {"#00ff00", {0, 1, 0, 1}},
        {"#00000080", {0, 0, 0, 128 / 255.0f}},
        {"#", none},
        {"", none},
        {"xyz", none},
        {"#ff", none},
        {"#12345", none},
        {"#12345g", none},
        {"#1234567890", none},
    };
    for (auto [text, color] : cases) EXPECT_EQ(ColorUtil::GetColorFromHex(text), color) << text;
}

}  // namespace
}  // namespace rosarium
