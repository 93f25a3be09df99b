/*
 * Checks two record rules on data parsed on the spot: received voices are joined to a table of
 * masters, and a reward page is judged by its times and its address.
 */
#include "core/services/SharedRecords.h"

using namespace rosarium;

namespace {

TEST(SharedRecords, JoinReceivedVoicesWithTheirMaster) {
    Json master =
        Json::Parse(R"([{"special_voice_cd": "v1", "message_text_origin": "おやすみ", "chara_cd": "3"}])");
    Json received = Json::Parse(R"([{"special_voice_cd": "unknown"},
                                    {"special_voice_cd": "v1", "read_flg": 2, "get_date": 7}])");
    // The table is keyed by the voice code; the received code unknown finds nothing there and is
    // left out.
    auto voices = JoinSpecialVoices(
        *received.As<std::vector<SpecialvoiceList>>(),
        Table<&SpecialvoiceMst::SpecialVoiceCd>(*master.As<std::vector<SpecialvoiceMst>>()));
    ASSERT_EQ(voices.size(), 1);
    EXPECT_EQ(voices[0].master.MessageTextOrigin, "おやすみ");
    EXPECT_EQ(voices[0].getDate, 7);
    EXPECT_TRUE(voices[0].isNew) << "only 1 means heard";
}

TEST(SharedRecords, ARewardPageHasItsTime) {
    // The start is included and the end is not: 5 is enabled, 9 isn't. Without ended_at the page
    // stays enabled; without webview_url it isn't, even after its start.
    const std::tuple<const char*, int64_t, bool> cases[] = {
        {R"({"reward_cd": "r", "webview_url": "u", "started_at": 5, "ended_at": 9})", 5, true},
        {R"({"reward_cd": "r", "webview_url": "u", "started_at": 5, "ended_at": 9})", 9, false},
        {R"({"reward_cd": "r", "webview_url": "u", "started_at": 5})", 1000, true},
        {R"({"reward_cd": "r", "started_at": 5})", 6, false},
    };
    for (auto& [json, now, isEnabled] : cases) {
        EXPECT_EQ(Json::Parse(json).As<RewardInfo>()->IsEnable(now), isEnabled) << json << now;
    }
}

}  // namespace
