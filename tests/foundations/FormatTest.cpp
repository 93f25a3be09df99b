/*
 * Drives Format with patterns in the .NET manner and InPeriod with its end rules, mostly from
 * tables whose rows give an input and the result expected. A pattern that cannot be filled comes
 * back as written. A period includes its start, while its end depends on the rule.
 */
#include <gtest/gtest.h>

#include "foundations/Format.h"
#include "foundations/Period.h"

namespace rosarium {
namespace {

TEST(Format, WritesNumbersAsThePlaceAsks) {
    // D pads the digits without counting the sign, so -7 in D2 is -07. The three sections of
    // "+#,0;-#,0;" serve positive, negative and zero, and the empty last one writes nothing. The
    // double 2.675 lies slightly below its decimal text, so rounding the binary value would give
    // 2.67 instead of 2.68.
    struct {
        const char* pattern;
        double number;
        const char* text;
    } cases[] = {
        {"{0}", 1234567, "1234567"},
        {"{0}", 2.5, "2.5"},
        {"{0:#,0}", 0, "0"},
        {"{0:#,0}", 999, "999"},
        {"{0:#,0}", -1234567, "-1,234,567"},
        {"{0:N0}", 1000, "1,000"},
        {"{0:D3}", 7, "007"},
        {"{0:D2}", -7, "-07"},
        {"{0:00}", 123, "123"},
        {"{0:f2}", 1.005e3, "1005.00"},
        {"{0:f2}", 2.675, "2.68"},
        {"{0:+#,0;-#,0;}", 1500, "+1,500"},
        {"{0:+#,0;-#,0;}", -1500, "-1,500"},
        {"{0:+#,0;-#,0;}", 0, ""},
        {"{0,5}|{0,-3}|", 12, "   12|12 |"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Format(c.pattern, c.number), c.text) << c.pattern << " " << c.number;
    // Widened to double, 1.2f would show as 1.2000000476837158.
    EXPECT_EQ(Format("{0}", 1.2f), "1.2");
    // A detour through double would round this up to a number ending in 808.
    EXPECT_EQ(Format("{0:#,0}", INT64_MAX), "9,223,372,036,854,775,807");
}

TEST(Format, PutsArgumentsWhereTheirNumbersAre) {
    // Doubled braces stand for one, so {{{1}}} is a brace, argument 1 and a brace.
    EXPECT_EQ(Format("{1}さんは{0:#,0}枚 {{{1}}}", 1200, std::string("月")), "月さんは1,200枚 {月}");
}

TEST(Format, LeavesWhatItCannotFill) {
    for (const char* pattern :
         {"{1}", "{", "}", "{x}", "{0", "{}", "{0,x}", "{-1}", "{99999999999999999999}", "50% {0 of"})
        EXPECT_EQ(Format(pattern, 5), pattern);
    // A slot without an argument stays, and does not keep the others from being filled.
    EXPECT_EQ(Format("{0} {1} {0}", 5), "5 {1} 5");
}

TEST(InPeriod, EndsAsTheRuleSays) {
    struct {
        PeriodEnd rule;
        bool atEnd, withoutEnd;
    } cases[] = {{PeriodEnd::Inside, true, false},
                 {PeriodEnd::Outside, false, false},
                 {PeriodEnd::InsideOrNone, true, true},
                 {PeriodEnd::OutsideOrNone, false, true}};
    for (auto [rule, atEnd, withoutEnd] : cases) {
        EXPECT_FALSE(InPeriod(9, 10, 20, rule));
        EXPECT_TRUE(InPeriod(10, 10, 20, rule));
        EXPECT_EQ(InPeriod(20, 10, 20, rule), atEnd);
        EXPECT_FALSE(InPeriod(21, 10, 20, rule));
        // An end of 0 means that there is none.
        EXPECT_EQ(InPeriod(20, 10, 0, rule), withoutEnd);
        EXPECT_FALSE(InPeriod(9, 10, 0, rule));
    }
}

}  // namespace
}  // namespace rosarium
