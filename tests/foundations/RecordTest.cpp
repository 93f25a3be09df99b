/*
 * Tests how JSON objects become structs. As<T>() lets the struct's Read name its fields: a
 * Required one that is absent or of another kind makes the record none, while an Optional one then
 * leaves the member's default. Within sets the limits for the numbers read by the call chained to
 * it. Nested structs, lists and tables are filled through the Read of their own elements.
 */
#include <gtest/gtest.h>

#include "foundations/Record.h"

namespace rosarium {
namespace {

// Sent as a number, where 2 is Route::B, so the order of these names is part of the format.
enum class Route { Common, A, B };

struct Letter {
    // Sent as a number; a JSON true is turned down, and as the field is required, that costs the
    // letter.
    bool visible = false;
    int32_t need_param = -1;
    std::string code = "none";

    void Read(Fields& fields) {
        fields.Required(NAMED(visible, need_param));
        // The JSON name differs from the member's, so it is given by hand, where NAMED would use
        // the member's name.
        fields.Optional("letter_cd", code);
    }
};

struct Chapter {
    std::string chapter_cd;
    int64_t start = 0;
    float rate = 1;
    Route route = Route::Common;
    Letter letter;
    Option<Letter> secret;
    std::vector<Letter> letters;
    std::map<std::string, int32_t> counts;
    Json raw;

    void Read(Fields& fields) {
        fields.Required(NAMED(chapter_cd, letter));
        fields.Optional(NAMED(start, rate, route, secret, letters, counts, raw));
    }
};

TEST(Record, IsFilledFromItsFieldsInAnyOrder) {
    // The fields stand in another order than Read asks for them, and "unknown" contains a start of
    // 9 that must not reach chapter.start.
    Chapter chapter =
        Json::Parse(
            R"({"route":2, "raw":{"b":[1]}, "counts":{"x":3,"y":"?"}, "rate":2, "unknown":[{"start":9}],
        "letters":[{"visible":0,"need_param":5},{"visible":1},{"need_param":7,"visible":2,"letter_cd":"l7"}],
        "letter":{"visible":1,"need_param":4}, "start":1500000000000, "chapter_cd":"c1"})")
            .As<Chapter>()
            .Get();
    EXPECT_EQ(chapter.chapter_cd, "c1");
    EXPECT_EQ(chapter.start, 1500000000000);
    EXPECT_EQ(chapter.rate, 2.0f);
    EXPECT_EQ(chapter.route, Route::B);
    EXPECT_EQ(chapter.letter.need_param, 4);
    EXPECT_EQ(chapter.letter.code, "none") << "the struct's own default";
    EXPECT_TRUE(chapter.secret.IsEmpty());
    ASSERT_EQ(chapter.letters.size(), 2u) << "the one without need_param is left out";
    EXPECT_EQ(chapter.letters[1].code, "l7");
    // "y" holds a text instead of a number, which costs only that entry and not the map.
    EXPECT_EQ(chapter.counts, (std::map<std::string, int32_t>{{"x", 3}}));
    EXPECT_EQ(chapter.raw.Text(), R"({"b":[1]})");
}

TEST(Record, NeedsItsRequiredFields) {
    // A letter that lacks a required field makes the chapter fail too, since the letter is itself
    // required there.
    for (const char* text : {R"([])", R"({})", R"({"chapter_cd":"c"})",
                             R"({"chapter_cd":7,"letter":{"visible":1,"need_param":4}})",
                             R"({"chapter_cd":"c","letter":{"visible":1}})",
                             R"({"chapter_cd":"c","letter":{"visible":true,"need_param":4}})"})
        EXPECT_TRUE(Json::Parse(text).As<Chapter>().IsEmpty()) << text;
}

struct Tremor {
    int32_t count = -1;
    float seconds = 1;

    void Read(Fields& fields) {
        // The limits apply to what is read and not to the default: a count of another kind leaves
        // -1, although that lies outside of 0 to 99.
        fields.Within(0, 99).Optional(NAMED(count));
        fields.Within(0, 60).Required(NAMED(seconds));
    }
};

TEST(Record, KeepsNumbersWithinTheirRange) {
    // Numbers are limited before they are narrowed. 4294967297 becomes 99, where cutting it to 32
    // bits first would give 1, and 1e300 becomes 60.
    const std::tuple<const char*, int32_t, float> cases[] = {
        {R"({"count":99, "seconds":0.5})", 99, 0.5f},
        {R"({"count":-2147483648, "seconds":-1})", 0, 0},
        {R"({"count":4294967297, "seconds":1e300})", 99, 60},
        {R"({"count":"7", "seconds":2})", -1, 2}};
    for (auto [text, count, seconds] : cases) {
        Tremor tremor = Json::Parse(text).As<Tremor>().Get();
        EXPECT_EQ(tremor.count, count) << text;
        EXPECT_EQ(tremor.seconds, seconds) << text;
    }
    // A range does not excuse the absence of a required field.
    EXPECT_TRUE(Json::Parse(R"({"count":1})").As<Tremor>().IsEmpty());
}

TEST(Record, AListWithSomethingElseInItIsEmpty) {
    Json json = Json::Parse(R"({"list":[{"visible":1,"need_param":4},null]})");
    // The null is no object and empties the whole list, whereas an object that merely lacks a
    // field is left out alone.
    EXPECT_TRUE(json.GetAsArray<Letter>("list").empty());
}

TEST(Table, FindsTheFirstRowWithACode) {
    Json json = Json::Parse(
        R"([{"visible":1,"need_param":1,"letter_cd":"b"},{"visible":1,"need_param":2,"letter_cd":"a"},
                                {"visible":1,"need_param":3,"letter_cd":"b"}])");
    // The member pointer names the column Find compares. Rows keeps order and duplicates, so the
    // second "b" is still there at index 2.
    auto letters = json.As<Table<&Letter::code>>().Get();
    EXPECT_EQ(letters.Find("b")->need_param, 1);
    EXPECT_EQ(letters.Find("a")->need_param, 2);
    EXPECT_TRUE(letters.Find("c").IsEmpty());
    EXPECT_EQ(letters.Rows()[2].need_param, 3);
}

}  // namespace
}  // namespace rosarium
