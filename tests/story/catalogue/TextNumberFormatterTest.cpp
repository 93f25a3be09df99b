/*
 * Shows a number in a label through TextNumberFormatter and checks what becomes of it after one
 * frame.
 */
#include <gtest/gtest.h>

#include "tests/Furnished.h"

namespace {

TEST(TextNumberFormatter, KeepsANumberWithinItsRoom) {
    Furnished play;
    // Too large a number becomes the largest that fits: with maxLength 3, 1234 turns into 999.
    // Separators do not count towards the length, since 99,999 passes by default. Text that is not
    // a plain number stays as it is.
    struct {
        const char *text, *properties, *shown;
    } cases[] = {{"1234", "", "1,234"},
                 {"99999", "", "99,999"},
                 {"123456", "", "99,999"},
                 {"123456", "separate: false", "99999"},
                 {"1234", "maxLength: 3", "999"},
                 {"1,234,567", "", "1,234,567"},  // no number any more
                 {"many", "", "many"}};
    for (auto [text, properties, shown] : cases) {
        engine::Node& chip = play.Show(std::string("StatusChip { value.text: \"") + text +
                                       "\"  + TextNumberFormatter { " + properties + " } }");
        play.Frame();
        EXPECT_EQ(chip.GetBelow<engine::Label>()->Text(), shown);
    }
}

}  // namespace
