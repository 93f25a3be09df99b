/*
 * Checks how a character and its second season find each other; codes without an answer give 0.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/records/Seasons.h"

using namespace rosarium;
using testing::ElementsAre;

namespace {

TEST_F(Seasons, BelongToTheirOriginal) {
    using namespace CharaMstExtension;
    EXPECT_THAT(GetCharaCdList("1"), ElementsAre("1", "21"));
    EXPECT_THAT(GetCharaCdList("21"), ElementsAre("0"));
    EXPECT_EQ(GetOriginalCharaCd("21"), "1");
    EXPECT_EQ(GetOriginalCharaCd("9"), "0");
    // 1002 says season 2 in its row and still doesn't count as one.
    for (std::string code : {"21", "1", "1002", "9"}) EXPECT_EQ(IsCharaSeason2(code), code == "21") << code;
}

}  // namespace
