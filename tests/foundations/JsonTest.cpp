/*
 * Parses small documents and reads them through the typed getters of Json, then writes parsed
 * values and JsonValue trees out as text. A getter answers with its fallback, or with none, where
 * the value is of another kind, and broken text parses to null.
 */
#include <gtest/gtest.h>

#include "foundations/Json.h"

namespace rosarium {
namespace {

TEST(Json, ReadersTakeOnlyTheKindTheyAreFor) {
    Json json =
        Json::Parse(R"({"int":12, "wide":4294967297, "whole":3.0, "half":2.5, "digits":"12", "nothing":null,
                               "longs":[1,2], "mixed":[1,2.5], "gap":[1,null], "empty":[], "inner":{"a":{"b":"deep"}}})");
    EXPECT_EQ(json.GetAsInt("int", -1), 12);
    // 4294967297 is 2^32 + 1, so its low 32 bits are 1; the number is cut and the fallback is not
    // used.
    EXPECT_EQ(json.GetAsInt("wide", -1), 1) << "the low half";
    EXPECT_EQ(json.GetAsLong("wide", -1), 4294967297);
    // "whole" is 3.0, and a number written with a point is no integer here, even without a
    // fraction.
    for (const char* key : {"whole", "half", "digits", "nothing", "absent", "longs"}) {
        EXPECT_EQ(json.GetAsInt(key, -1), -1) << key;
        EXPECT_EQ(json.GetAsLong(key, -1), -1) << key;
    }
    EXPECT_EQ(json.GetAsFloat("int", 0), 12.0f);
    EXPECT_EQ(json.GetAsFloat("half", 0), 2.5f);
    EXPECT_EQ(json.GetAsString("digits"), "12");
    EXPECT_EQ(json.GetAsString("int", "none"), "none");
    EXPECT_EQ(json.GetAsArray<int64_t>("longs"), (std::vector<int64_t>{1, 2}));
    // One element of another kind costs the whole array, whereas "empty" below is an array that is
    // there and has no elements.
    for (const char* key : {"mixed", "gap", "inner"})
        EXPECT_TRUE(json.GetAsArrayOption<int64_t>(key).IsEmpty()) << key;
    EXPECT_TRUE(json.GetAsArrayOption<int64_t>("empty").NonEmpty());
    EXPECT_TRUE(json.GetAsArrayOption<Json>("gap").IsEmpty());
    EXPECT_TRUE(json.GetAsDictionaryOption("longs").IsEmpty());
    EXPECT_EQ(json["inner"]["a"]["b"].As<std::string>(), "deep");
    // Indexing into a number gives null, which can be indexed again, so a chain needs no check at
    // each step.
    EXPECT_TRUE(json["int"]["a"]["b"].IsNull());
}

TEST(Json, PositiveIntsEndBeforeTheLargest) {
    // "e" would be 1 if it were cut to 32 bits, so the range has to be judged on the full number.
    Json json = Json::Parse(R"({"a":0, "b":1, "c":2147483646, "d":2147483647, "e":4294967297})");
    EXPECT_EQ(json.GetAsPositiveIntOption("b"), 1);
    EXPECT_EQ(json.GetAsPositiveIntOption("c"), 2147483646);
    for (const char* key : {"a", "d", "e"}) EXPECT_TRUE(json.GetAsPositiveIntOption(key).IsEmpty()) << key;
}

TEST(Json, BrokenTextIsNull) {
    for (const char* text : {"", "{", "[1,]", "{\"a\":1} x", "\"\xff\""})
        EXPECT_TRUE(Json::Parse(text).IsNull()) << text;
}

TEST(Json, ValuesOutliveTheirDocument) {
    // The parsed document is a temporary that ends with this line, so inner must stay usable
    // without it.
    Json inner = Json::Parse(R"({"a":{"b":["x","y"]}})")["a"];
    EXPECT_EQ(inner["b"][1].As<std::string>(), "y");
}

TEST(Json, TextKeepsOrderAndKinds) {
    // z before a shows that keys are not sorted, and 1.0 must not shrink to 1, which would read
    // back as an integer.
    const char* text = R"({"z":1,"a":1.0,"text":"\"宵\\\u0001","list":[true,null,-5,2.5e-09],"none":{}})";
    EXPECT_EQ(Json::Parse(text).Text(), text);
}

TEST(Json, TreesAreWrittenAsBuilt) {
    JsonValue value{{"name", "月"}, {"counts", JsonValue::Array{1, 2}}};
    value["name"] = "夜";
    // Naming a missing key creates it, and Add makes an array of the fresh value. A key set again,
    // as name above, keeps its place.
    value["more"]["deep"].Add(true);
    EXPECT_EQ(value.Text(), R"({"name":"夜","counts":[1,2],"more":{"deep":[true]}})");
}

}  // namespace
}  // namespace rosarium
