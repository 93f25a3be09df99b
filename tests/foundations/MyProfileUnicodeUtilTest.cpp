/*
 * Measures texts with MyProfileUnicodeUtil and compares width and emoji flag with a table whose
 * rows lie on both sides of the bounds between narrow and wide characters.
 */
#include <gtest/gtest.h>

#include "foundations/MyProfileUnicodeUtil.h"

namespace {

TEST(MyProfileUnicodeUtil, CountsNarrowAndWideCharacters) {
    struct Case {
        const char* text;
        int width;
        bool hasEmoji = false;
    };
    // 😀 has the width of two wide characters and leaves the flag unset, whereas ☀ and U+27BF set
    // it. U+FF60 and U+FF9F are narrow, and their neighbours U+FF5F and U+FFA0 wide.
    const Case cases[] = {
        {"", 0},       {"\n\t", 0},   {"a c", 3},          {"あいう", 6},       {"ｱｲｳ", 3},
        {"\u1FFF", 1}, {"\u2000", 2}, {"\uFF5F", 2},       {"\uFF60\uFF9F", 2}, {"\uFFA0", 2},
        {"😀", 4},     {"\xFF", 2},   {"\u25FF\u27C0", 4}, {"☀a", 3, true},     {"\u27BF", 2, true}};
    for (auto [text, width, hasEmoji] : cases) {
        rosarium::MyProfileUnicodeUtil measure(text);
        EXPECT_EQ(measure.Width(), width) << text;
        EXPECT_EQ(measure.IsIncludingEmoji(), hasEmoji) << text;
    }
}

}  // namespace
