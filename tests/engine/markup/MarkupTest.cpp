/*
 * Checks the parser of the layout language, both the tree it builds and the problems it lists.
 * Write turns a tree back into one compact line, calling itself through values that hold blocks,
 * and Report turns problems into lines of file, line, column and message; so both sides are
 * compared as plain strings. The parser goes on after a mistake, which is why the tests for faulty
 * input look at the tree as well as the messages. The last test checks no result in detail, just
 * that odd input is survived.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <random>

#include "engine/markup/Markup.h"

namespace engine::markup {
namespace {

// One line a block, its properties in brackets, so that a whole tree can be compared at a glance.
std::string Write(const Block& block);

std::string Write(const Value& value) {
    switch (value.kind) {
        case Value::Kind::Number: return fmt::format("{}", value.number);
        case Value::Kind::Text: return fmt::format("\"{}\"", value.text);
        case Value::Kind::Flag: return value.flag ? "yes" : "no";
        case Value::Kind::Name: return std::string(value.text);
        case Value::Kind::Color:
            // Colours are kept from 0 to 1 and written from 0 to 255, so the alpha byte 40 of
            // #FF800040 reads 64.
            return fmt::format("#{:.0f},{:.0f},{:.0f},{:.0f}", value.color.r * 255, value.color.g * 255,
                               value.color.b * 255, value.color.a * 255);
        case Value::Kind::Block: return Write(*value.block);
        // A call leaves the switch and is written below, with a semicolon after each argument:
        // Open("gold";3;_list;).
        case Value::Kind::Call: break;
    }
    std::string text = std::string(value.text) + "(";
    for (const Value& argument : value.arguments) text += Write(argument) + ";";
    return text + ")";
}

// Writes properties first, then components, then children, whatever their order in the file: the
// Button that opens the Image block below comes out behind its frames.
std::string Write(const Block& block) {
    std::string text = std::string(block.name) + "{";
    for (const Property& property : block.properties) {
        text += fmt::format("{}:", property.name);
        for (const Value& value : property.values) text += " " + Write(value);
        text += ";";
    }
    for (const Block& component : block.components) text += "+" + Write(component);
    for (const Block& child : block.children) text += Write(child);
    return text + "}";
}

std::string Problems(std::string text) { return Report("a.ui", Parse(std::move(text)).problems); }

TEST(Markup, ReadsAScreen) {
    Document document = Parse(R"(// The history of presents.
PresentBoxHistoryScene {
    List  { id: _list   stretch: 0 160 0 -120.5   spacing: 4   row: Templates/PresentRow }
    Label { id: _empty  text: "まだ\n\"ない\" \u3042"  color: #FF800040  active: false }  // until something came
    Image {
        + Button { on.click: Open("gold", 3, _list) Close }
        title.text: "BUY"
        menu: Node { at: 1 2 }, Node { Label { } }
        frames: "a",
                "b"
    }
}
)");
    EXPECT_EQ(Report("", std::move(document.problems)), "");
    EXPECT_EQ(Write(document.root),
              "PresentBoxHistoryScene{"
              "List{id: _list;stretch: 0 160 0 -120.5;spacing: 4;row: Templates/PresentRow;}"
              "Label{id: _empty;text: \"まだ\n\"ない\" あ\";color: #255,128,0,64;active: no;}"
              "Image{title.text: \"BUY\";menu: Node{at: 1 2;} Node{Label{}};frames: \"a\" \"b\";"
              "+Button{on.click: Open(\"gold\";3;_list;) Close;}}}");
    // Four kana stand before this property, with three bytes each; counted in bytes the column
    // would be 60.
    EXPECT_EQ(document.root.children[1].Find("color")->place, (Place{4, 52}));  // counted in characters
}

TEST(Markup, NamesEveryFaultOfAFileAndReadsOn) {
    Document document = Parse(R"(Scene {
    Label { text "A"  size: }
    Image id: _icon  at: 12px 4 }
    List { color: #12345  ; width: 5  width: 6 }
    "stray" Button { on.click: Open("a" }
    alone
    Text { text: "no end
    }
    { a: }
    Last { title: "x\q" }
)");
    // What could be understood is kept: 12px is read as 12, a bad colour becomes white, a missing
    // colon or bracket is taken as present and a doubled property stays twice. The block without a
    // name is dropped.
    EXPECT_EQ(
        Write(document.root),
        "Scene{Label{text: \"A\";}Image{id: _icon;at: 12 4;}List{color: #255,255,255,255;width: 5;width: 6;}"
        "Button{on.click: Open(\"a\";);}Text{text: \"no end\";}Last{title: \"x\";}}");
    // The list goes by place, not by the moment of discovery: that the first bracket is never
    // closed shows only at the end of the file, yet it comes first.
    EXPECT_EQ(Report("a.ui", std::move(document.problems)),
              "a.ui:1:7: the '{' of 'Scene' is never closed\n"
              "a.ui:2:13: ':' is missing after 'text'\n"
              "a.ui:2:23: 'size' has no value\n"
              "a.ui:3:5: '{' is missing after 'Image'\n"
              "a.ui:3:26: '12px' is not a number\n"
              "a.ui:4:19: '#12345' is not a colour: write #RRGGBB or #RRGGBBAA\n"
              "a.ui:4:27: ';' has no meaning here\n"
              "a.ui:4:39: 'width' stands twice in 'List'\n"
              "a.ui:5:5: a property or a block should begin here, not a text\n"
              "a.ui:5:32: the '(' of 'Open' is never closed\n"
              "a.ui:6:5: 'alone' stands alone: a property goes on with ':', a block with '{'\n"
              "a.ui:7:18: this text has no closing '\"' on its line\n"
              "a.ui:9:5: a property or a block should begin here, not '{'\n"
              "a.ui:9:7: 'a' has no value\n"
              "a.ui:10:19: this text holds an unknown escape: there are \\n \\t \\\" \\\\ and \\u0000");
}

TEST(Markup, NamesFaultsOfTheWholeFile) {
    EXPECT_EQ(Problems(" // nothing"), "a.ui:1:2: a file holds one block: Name { … }");
    EXPECT_EQ(Problems("text: 5\nScene { }"), "a.ui:1:1: a file begins with its one block: Name { … }");
    // The early end is told once, at the first thing behind it; the spare bracket in the third
    // line adds no message. What stands in between is still checked.
    EXPECT_EQ(Problems("Scene { A { } }\n B { x }\n }"),
              "a.ui:2:2: 'Scene' is closed before this: is there a '}' too many?\n"
              "a.ui:2:6: 'x' stands alone: a property goes on with ':', a block with '{'");
    // The byte FF occurs nowhere in UTF-8. The place is that of the opening quote, not of the
    // byte.
    EXPECT_EQ(Problems("A { t: \"\xFF\" }"), "a.ui:1:8: this text is not UTF-8");
}

TEST(Markup, TakesNoNumberForInfinite) {
    // A number of 40 digits is too large for a float but fits a double; one of 400 digits is too
    // large for both. Either way the value becomes 0 and a problem is told.
    for (int digits : {40, 400}) {
        const std::string number(digits, '9');
        Document document = Parse("A { at: -" + number + " }");
        EXPECT_EQ(Write(document.root), "A{at: 0;}");
        EXPECT_EQ(Report("a.ui", std::move(document.problems)),
                  "a.ui:1:9: '-" + number + "' is not a number");
    }
}

TEST(Markup, SurvivesAnyInput) {
    std::string deep = "A ";
    // Opens 200,000 blocks inside each other, each as the value of a property; a parser that
    // called itself without a limit would run out of stack.
    for (int i = 0; i < 200'000; ++i) deep += "{ a: B ";
    EXPECT_FALSE(Parse(deep).problems.empty());

    // The fixed seed gives the same texts on each run, so a failure can be repeated.
    std::mt19937 random(7);
    // Among the pieces are the first two bytes of a three-byte letter, a wide space and a zero
    // byte, which needs the count of 1 because a plain literal would end before it.
    const std::string pieces[] = {
        "{",  "}", ":", ",",   "(",  ")",  "+",        "\"", "\\",     "#",
        "\n", " ", "A", "b.c", "-1", "//", "\xE3\x81", "あ", "\u3000", std::string(1, '\0')};
    for (int round = 0; round < 20'000; ++round) {
        // Every other text starts inside an open block, so that properties and values are reached
        // and not just the rules for the start of a file.
        std::string text = round % 2 ? "A {" : "";
        for (int i = random() % 30; i > 0; --i) text += pieces[random() % std::size(pieces)];
        // Lines count from 1, so a place below that would mean a problem told without one.
        for (const Problem& problem : Parse(text).problems) ASSERT_GE(problem.place.line, 1) << text;
    }
}

}  // namespace
}  // namespace engine::markup
