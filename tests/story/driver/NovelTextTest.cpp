/*
 * Covers the text helpers of the story driver without a stage: filling in names, reading a
 * parameter as a number, stepping the text speed and showing letters over time. The steps given to
 * Typematic add up on one object, so their order matters.
 */
#include <gtest/gtest.h>

#include "story/driver/NovelText.h"
#include "story/driver/TextSpeed.h"

namespace rosarium {
namespace {

TEST(NovelString, FillsInNamesAndBreaksLines) {
    // SIGN holds a placeholder of its own, so %SIGN% shows that a filled-in value is not filled in
    // again.
    const BlackBoard board{{"NAME", "ひなた"}, {"SIGN", "%NAME%"}, {"DAY", 7}, {"PART", 0.5f}};
    for (auto& [text, expected] : std::initializer_list<std::pair<const char*, const char*>>{
             {"%NAME%、おはよう", "ひなた、おはよう"},
             {"%SIGN%", "%NAME%"},
             {"Hello %WHO%!", "Hello !"},
             {"%DAY%, %PART%", "7, 0.5"},
             {"100%", "100%"},
             {"%%", "%"},
             {"%A B%", "%A B%"},
             {"%abc", "%abc"},
             {"50% of %NAME%", "50% of ひなた"},
             {R"(a\n\nb\n)", "a\nb"},
             {R"(\na)", "\na"},
             {"<b>", "<b>"},
             {"", ""},
         }) {
        EXPECT_EQ(NovelString(text, board), expected) << text;
    }
}

TEST(ParamValue, IsANumberOnlyAsAWhole) {
    struct Case {
        ParamValue value;
        Option<int> whole;
        Option<float> part;
    };
    // The last value is too large for an int but still reads as a float.
    for (auto& [value, whole, part] : {Case{"-12", -12, -12.0f},
                                       {"0.5", {}, 0.5f},
                                       {"7 days", {}, {}},
                                       {"", {}, {}},
                                       {"3000000000", {}, 3e9f}}) {
        EXPECT_EQ(value.AsInt(), whole) << value.Value;
        EXPECT_EQ(value.AsFloat(), part) << value.Value;
    }
}

TEST(TextSpeed, StaysAmongThoseThatAReaderCanChoose) {
    EXPECT_EQ(Faster(TextSpeed::Normal), TextSpeed::Fast);
    EXPECT_EQ(Faster(TextSpeed::VeryFast), TextSpeed::VeryFast);
    EXPECT_EQ(Slower(TextSpeed::VerySlow), TextSpeed::VerySlow);
}

TEST(Typematic, ShowsLettersInTime) {
    Typematic typing("あいう\nえお");
    // The first long step shows nothing; the later ones add up, 0.12 giving two letters and 0.32
    // four.
    for (auto& [deltaTime, letters] : {std::pair{1.0f, 0}, {0.06f, 0}, {0.06f, 2}, {0.2f, 4}}) {
        typing.Update(deltaTime, 0.1f);
        EXPECT_EQ(typing.NumLetters(), letters);
        EXPECT_TRUE(typing.IsBusy());
    }
    // A negative interval shows all five letters at once, the line break not counted.
    typing.Update(0, -1);
    EXPECT_EQ(typing.NumLetters(), 5);
    EXPECT_FALSE(typing.IsBusy());
}

}  // namespace
}  // namespace rosarium
