/*
 * Covers the splitting of CSV lines, the table made of them and the texts LanguageManager looks up
 * in such a table. The tables are written inline, with a header line first, and a key without a
 * text is answered with the key itself.
 */
#include <gtest/gtest.h>

#include "foundations/CsvTable.h"
#include "foundations/LanguageManager.h"

namespace rosarium {
namespace {

TEST(CsvTable, SplitsLinesAtTheCommasOutsideOfQuotes) {
    using Fields = std::vector<std::string>;
    // Quotes come off around a field that has something in it, but doubled quotes stay doubled and
    // an empty pair stays. An empty last field is dropped. A quote that is never closed is plain
    // text, so the comma after it splits.
    struct {
        const char* line;
        Fields fields;
    } cases[] = {
        {"A,x", {"A", "x"}},
        {"A,", {"A"}},
        {"A,,x", {"A", "", "x"}},
        {",x", {"", "x"}},
        {"A,\"x,y\",z", {"A", "x,y", "z"}},
        {"\"say \"\"yes\"\"\",z", {"say \"\"yes\"\"", "z"}},
        {"A,\"\"", {"A", "\"\""}},
        {"A,\"x,y", {"A", "\"x", "y"}},
        {"\"A\"b,c", {"A", "b", "c"}},
        {"", {}},
    };
    for (const auto& c : cases) EXPECT_EQ(SplitCsvLine(c.line), c.fields) << c.line;
}

TEST(CsvTable, LeavesOutRowsOfAnotherLength) {
    // The header has two fields, so B with one and C with three are dropped.
    CsvTable table("Key,Japanese\r\nA,x\r\n\r\nB\nC,x,y\nD,z");
    EXPECT_EQ(table.rows, (std::vector<std::vector<std::string>>{{"A", "x"}, {"D", "z"}}));
}

TEST(LanguageManager, PutsTheTextsOfOtherKeysIntoAText) {
    LanguageManager texts(
        "Key,Japanese\nLV,レベル\nLEVEL,%LV%は{0}\\nです\nCHAIN,%LV%と%LV%\nNESTED,%LEVEL%\nPERCENT,100%%"
        "と50%\n");
    // The argument true puts in the text of LV; the written \n becomes a line break with either
    // value.
    EXPECT_EQ(texts.LocalizeText("LEVEL", true), "レベルは{0}\nです");
    EXPECT_EQ(texts.LocalizeText("LEVEL", false), "%LV%は{0}\nです");
    EXPECT_EQ(texts.LocalizeText("CHAIN", true), "レベルとレベル");
    EXPECT_EQ(texts.LocalizeText("NESTED", true), "%LV%は{0}\nです") << "once only";
    // Two signs with no name between them vanish, while the last sign has no partner and stays.
    EXPECT_EQ(texts.LocalizeText("PERCENT", true), "100と50%");
}

TEST(LanguageManager, ShowsTheKeyWhereATextIsMissing) {
    LanguageManager texts("Key,Japanese\nA,%WHO%さん\n");
    EXPECT_EQ(texts.LocalizeText("NOBODY", true), "NOBODY");
    EXPECT_EQ(texts.LocalizeText("A", true), "WHOさん");
}

TEST(LanguageManager, TellsTheKeysOfALayoutFromItsTexts) {
    LanguageManager texts("Key,Japanese\nCLOSE,とじる\n");
    for (auto [given, shown] :
         {std::pair("CLOSE", "とじる"), {"OK", "OK"}, {"", ""}, {"{0}_x", "{0}_x"}, {"NO_TEXT", "NO_TEXT"}})
        EXPECT_EQ(texts.LocalizeLayout(given), shown);
}

TEST(LanguageManager, RefusesATableWithAKeyGivenTwice) {
    LanguageManager texts("Key,Japanese\nA,x\nB,y\nA,z\n");
    // The second A costs the whole table, B included.
    EXPECT_FALSE(texts.Has("A") || texts.Has("B"));
}

}  // namespace
}  // namespace rosarium
