#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "records/Chara.h"
#include "records/StrategyChara.h"
#include "tests/Play.h"

using namespace rosarium;
using testing::ElementsAre;

namespace {

class Seasons : public testing::Test {
  protected:
    static constexpr int64_t secondSeason = 5'000'000'000;  // beyond 32 bits

    Seasons() {
        Masters::Set<CharaMst>(Json::Parse(R"([
            {"chara_cd": "21", "original_chara_cd": "1", "season": 2, "story_start": 5000000000},
            {"chara_cd": "1", "original_chara_cd": "1", "season": 1, "select": {"voice_list": [{"voice_cd": "v"}]}},
            {"chara_cd": "1002", "original_chara_cd": "1001", "season": 2}])"));
    }
    static const CharaMst& Row(const char* code) { return Masters::Row<CharaMst>(code); }

    Play play;
};

TEST_F(Seasons, BelongToTheirOriginal) {
    using namespace CharaMstExtension;
    EXPECT_THAT(GetCharaCdList("1"), ElementsAre("1", "21"));
    EXPECT_THAT(GetCharaCdList("21"), ElementsAre("0"));
    EXPECT_EQ(GetOriginalCharaCd("21"), "1");
    EXPECT_EQ(GetOriginalCharaCd("9"), "0");
    for (std::string code : {"21", "1", "1002", "9"}) EXPECT_EQ(IsCharaSeason2(code), code == "21") << code;
}

TEST_F(Seasons, APartnerHasNoProgressBeforeHisStoryIsOut) {
    CharaStoryStatus status{.clear_a_flg = 1, .clear_b_flg = 2, .current = {3, 1}};
    for (bool isOut : {false, true}) {
        std::vector all{Chara(Row("1"), {}, 0), Chara(Row("21"), status, secondSeason - !isOut)};
        all[0].SetSeasonChara(all);
        EXPECT_EQ(all[1].hasInterruptionData(), isOut);
        EXPECT_EQ(all[1].isClear, isOut);
        EXPECT_EQ(all[0].IsStoryReleaseSeasonChara(), isOut);
        EXPECT_EQ(all[1].OutlineImageName(), "only_a_cleared.png");
        for (int index : {-1, 0, 1}) EXPECT_EQ(all[0].getVoiceInfo(index).NonEmpty(), index == 0);
    }
}

TEST_F(Seasons, ARouteCanBeReadAgainOnlyAfterItsStart) {
    using enum StrategyChara::Type;
    EXPECT_EQ(StrategyChara(Row("21"), {"21"}, 0).ShowType, Selected);
    for (bool isOut : {false, true}) {
        int64_t now = secondSeason + isOut;
        std::vector all{StrategyChara(Row("1"), {}, now), StrategyChara(Row("21"), {}, now)};
        all[0].SetSeasonChara(all);
        EXPECT_EQ(all[1].ShowType, isOut ? NotSelected : NotDerivered);
        EXPECT_EQ(all[0].HasSeason, isOut);
        EXPECT_EQ(all[0].CheckSeasonCharaShowType(NotSelected), isOut);
    }
}

}  // namespace
