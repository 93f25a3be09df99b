/*
 * Checks how text is broken into lines, measured, placed, marked up and mapped between source
 * offsets and positions. Most cases use Mincho at size 10, where a full square is 10 wide, so
 * expected numbers can be worked out by counting letters. Break() turns a layout back into the
 * source text of its lines, and the other tests read lines, runs and carets directly. Colour
 * parsing and the choice of a font for a missing letter are covered as well.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/base/ParseColor.h"
#include "engine/text/TextLayout.h"

namespace engine {
namespace {

class TextLayoutTest : public testing::Test {
  protected:
    // The lines, divided by '|'.
    std::string Break(std::string_view text, float width, TextStyle style) {
        TextLayout layout(_fonts, text, style, {width, 0});
        std::string lines;
        for (const TextLayout::Line& line : layout.Lines()) {
            if (!lines.empty()) lines += '|';
            // The offsets are bytes in the UTF-8 source. A line break belongs to neither line, and
            // one at the very end opens an empty last line, which shows as a closing bar.
            lines += text.substr(line.source, line.sourceEnd - line.source);
        }
        return lines;
    }

    Fonts _fonts;
    TextStyle _ten{.family = FontFamily::Mincho, .size = 10};
};

TEST_F(TextLayoutTest, BreaksWhereJapaneseMay) {
    struct Case {
        std::string_view text;
        float letters;  // room on a line
        std::string_view lines;
    };
    // Room for 3 letters is a width of 30. At 3.9999 the width is 39.999, and four letters of 10
    // still fit, so a rounding error does not break a line. At width 0 each line still takes one
    // letter.
    const Case cases[] = {
        {"薔薇の門をくぐる", 3, "薔薇の|門をく|ぐる"},
        {"薔薇の門、くぐる。", 4, "薔薇の門、|くぐる。"},  // hangs
        {"「薔薇の門。」と", 5, "「薔薇の|門。」と"},      // 。 cannot hang when 」 has to follow it
        {"薔薇の門「くぐる」", 5, "薔薇の門|「くぐる」"},  // 「 does not end a line; 」 needs half a square
        {"薔薇のキャット", 4, "薔薇の|キャット"},          // nor does ャ begin one
        {"薔薇のローズ", 4, "薔薇の|ローズ"},
        {"えっ……そう", 3, "えっ|……そ|う"},
        {"月はmoonです", 5, "月はmoon|です"},
        {"月はmoon 12.50です", 5, "月はmoon |12.50です"},         // a space hangs too
        {"incomprehensibilities", 5, "incompre|hensibiliti|es"},  // too long for any line
        {"あ\n\nい\n", 4, "あ||い|"},
        {"", 4, ""},
        {"薔薇の門", 3.9999f, "薔薇の門"},
        {"あい", 0, "あ|い"},
    };
    for (const Case& c : cases) EXPECT_EQ(Break(c.text, c.letters * 10, _ten), c.lines) << c.text;
}

// Filling lines greedily would set eight letters as seven and one; centred text is split four and
// four instead. Each paragraph is balanced by itself, and one that fits, as eight letters in 80,
// stays whole.
TEST_F(TextLayoutTest, LeavesNoShortLineInTheMiddle) {
    TextStyle centred = _ten;
    centred.align = TextAlign::Centre;
    EXPECT_EQ(Break("薔薇の門をくぐる", 70, centred), "薔薇の門|をくぐる");
    EXPECT_EQ(Break("薔薇の門、月をくぐる", 80, centred), "薔薇の門、|月をくぐる");
    EXPECT_EQ(Break("月\n薔薇の門をくぐる", 80, centred), "月|薔薇の門をくぐる");
    EXPECT_EQ(Break("月\n薔薇の門をくぐる", 70, centred), "月|薔薇の門|をくぐる");
}

TEST_F(TextLayoutTest, EndsLinesWithPhrasesWhereThereIsRoom) {
    TextStyle phrases = _ten;
    phrases.phrases = true;
    // Eight letters would fit, but the line ends after the fourth, at the full stop.
    EXPECT_EQ(Break("月の門。薔薇をくぐる", 80, phrases), "月の門。|薔薇をくぐる");
    EXPECT_EQ(Break("月の門。薔薇の下をくぐる", 70, phrases), "月の門。薔薇の|下をくぐる");
    // Here the line is filled with its seven letters, although that splits a word.
    EXPECT_EQ(Break("薔薇の門をくぐる", 70, phrases), "薔薇の門をくぐ|る");
}

TEST_F(TextLayoutTest, MeasuresWhatItSets) {
    EXPECT_FLOAT_EQ(TextWidth(_fonts, "薔薇の門", _ten), 40);
    // The width is that of the widest line, three letters here.
    EXPECT_FLOAT_EQ(TextWidth(_fonts, "薔\n薇の門", _ten), 30);
    EXPECT_FLOAT_EQ(TextWidth(_fonts, "門」「門", _ten), 35);  // the blanks of two brackets are one
    EXPECT_FLOAT_EQ(TextWidth(_fonts, "「門", _ten), 15);      // and a line does not begin with one
    EXPECT_GT(TextWidth(_fonts, "m m", _ten), TextWidth(_fonts, "mm", _ten));
    TextStyle spaced = _ten;
    spaced.letterSpacing = 2;
    // Spacing goes between letters and not after the last: 4 * 10 + 3 * 2 = 46.
    EXPECT_FLOAT_EQ(TextWidth(_fonts, "薔薇の門", spaced), 46);
    spaced.lineHeight = 20;
    // Three letters with their spacing are 34 wide and just fit, leaving one for a second line. At
    // 33 only two fit, which again makes two lines of 20.
    EXPECT_FLOAT_EQ(TextHeight(_fonts, "薔薇の門", spaced, 34), 40);
    EXPECT_FLOAT_EQ(TextHeight(_fonts, "薔薇の門", spaced, 33), 40);
}

TEST_F(TextLayoutTest, StandsInItsBox) {
    TextStyle style = _ten;
    style.lineHeight = 20;
    style.align = TextAlign::Right;
    style.verticalAlign = TextVerticalAlign::Middle;
    TextLayout layout(_fonts, "薔薇の門、くぐる", style, {40, 100});
    ASSERT_EQ(layout.Lines().size(), 2u);
    EXPECT_FLOAT_EQ(layout.Lines()[0].x, 0);  // the comma hangs, the rest fills the line
    // Three letters in a box of 40, set to the right, leave 10 in front.
    EXPECT_FLOAT_EQ(layout.Lines()[1].x, 10);
    // Two lines of 20 in a box of 100 leave 30 above and below, so with y pointing up their
    // middles are at 60 and 40. The baseline is 3.8 under the middle.
    EXPECT_NEAR(layout.Lines()[0].baseline, 60 - 3.8, 1e-3);
    EXPECT_NEAR(layout.Lines()[1].baseline, 40 - 3.8, 1e-3);

    style.cut = true;
    // The height of 30 has room for one whole line of 20; the second is dropped.
    EXPECT_EQ(TextLayout(_fonts, "薔薇の門、くぐる", style, {40, 30}).Lines().size(), 1u);
}

TEST(ParseColor, KnowsLongAndShortForms) {
    // Short forms double each digit: f80 is FF8800, and an alpha of 3 is 33, or 51 / 255 = 0.2. A
    // wrong length, a wrong digit or a missing # gives no colour.
    std::pair<const char*, std::optional<Color>> texts[] = {{"#FF8000", Color::Hex(0xFF8000)},
                                                            {"#ff800033", Color::Hex(0xFF8000, 0.2f)},
                                                            {"#f80", Color::Hex(0xFF8800)},
                                                            {"#F803", Color::Hex(0xFF8800, 0.2f)},
                                                            {"#12345", {}},
                                                            {"#ff800g", {}},
                                                            {"ff8000", {}},
                                                            {"#", {}}};
    for (auto& [text, color] : texts) EXPECT_EQ(ParseColor(text), color) << text;
}

TEST_F(TextLayoutTest, FollowsMarkupAndForgivesItsFaults) {
    TextStyle style = _ten;
    style.markup = true;
    auto describe = [&](std::string_view text) {
        TextLayout layout(_fonts, text, style, {1000, 0});
        std::string runs;
        uint32_t begin = 0;
        for (const TextLayout::Run& run : layout.Runs()) {
            // A run stores only its end, so its length is counted from the end of the one before.
            // The letters after the size stand for bold, italic and a colour other than the
            // style's.
            runs += fmt::format("{}x{}{}{}{} ", run.end - begin, run.look.size, run.look.bold ? "b" : "",
                                run.look.italic ? "i" : "", run.look.color == style.color ? "" : "c");
            begin = run.end;
        }
        return runs;
    };
    EXPECT_EQ(describe("a<color=#FF0000><b>bc</b>d</color>e"), "1x10 2x10bc 1x10c 1x10 ");
    // The tag at the very start leaves an empty run before it. Closing the size does not close the
    // italics inside it, so the c is 10 high and still slanted.
    EXPECT_EQ(describe("<size=20>a<i>b</size>c"), "0x10 1x20 1x20i 1x10i ");
    // A stray closing tag and a bad colour vanish but still begin a new run. The unknown tag and
    // the lone bracket stay as text: c, three for the tag, d and the bracket make 6.
    EXPECT_EQ(describe("a</b>b<color=oops>c<u>d<"), "1x10 1x10 6x10 ");
    style.markup = false;
    EXPECT_EQ(describe("<b>a</b>"), "8x10 ");
}

TEST_F(TextLayoutTest, FindsTheCaret) {
    // Each of these letters takes three bytes: the line break is at 6 and the second line runs
    // from 7 to 10.
    TextLayout layout(_fonts, "薔薇\n門", _ten, {100, 29});
    EXPECT_FLOAT_EQ(layout.CaretAt(3).x, 10);
    EXPECT_FLOAT_EQ(layout.CaretAt(6).x, 20);  // before the line break
    EXPECT_FLOAT_EQ(layout.CaretAt(7).x, 0);
    EXPECT_LT(layout.CaretAt(7).y, layout.CaretAt(6).y);
    // x = 12 is nearer to the caret at 10 than to the one at 20. Points outside the text go to the
    // nearest end: right of a line to its end, above and left of everything to 0.
    EXPECT_EQ(layout.SourceAt({12, 25}), 3u);
    EXPECT_EQ(layout.SourceAt({90, 25}), 6u);
    EXPECT_EQ(layout.SourceAt({90, 5}), 10u);
    EXPECT_EQ(layout.SourceAt({-5, 90}), 0u);
}

TEST_F(TextLayoutTest, TakesMissingLettersFromTheOtherFamily) {
    EXPECT_EQ(_fonts.Find(FontFace::GothicBold, U'あ').face, FontFace::GothicBold);
    // The substitute comes from the other family but keeps the weight. A letter that neither has
    // gives None.
    EXPECT_EQ(_fonts.Find(FontFace::MinchoBold, U'｡').face, FontFace::GothicBold);
    EXPECT_EQ(_fonts.Find(FontFace::Gothic, U'\U0001F339').face, FontFace::None);
}

}  // namespace
}  // namespace engine
