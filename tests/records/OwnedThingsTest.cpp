/*
 * Joins what a player owns with the master rows and checks the resulting flags and texts. The join
 * goes by code: a letter with an unknown code keeps its own data and has empty texts, while such a
 * voice is dropped.
 */
#include <gtest/gtest.h>

#include "records/Card.h"
#include "records/Letter.h"
#include "records/SpecialvoiceMst.h"
#include "records/Still.h"
#include "tests/Play.h"

using namespace rosarium;

namespace {

TEST(OwnedThings, ACardIsShownFromOneCopyOn) {
    // A copy of another card doesn't count, nor do 0 copies. A read_flg of 2 is enough to clear
    // the unread mark here, unlike for the voices below.
    const std::tuple<OwnedCard, bool, bool> cases[] = {
        {{.card_cd = "other", .count = 1}, false, false},
        {{.card_cd = "c", .count = 0}, false, false},
        {{.card_cd = "c", .count = 1}, true, true},
        {{.card_cd = "c", .count = 1, .read_flg = 2}, true, false},
    };
    for (auto& [owned, isShown, isUnread] : cases) {
        Card card({.card_cd = "c"}, {owned});
        EXPECT_EQ(card.ShowCardFlag, isShown);
        EXPECT_EQ(card.UnreadFlag, isUnread);
    }
}

TEST(OwnedThings, AStillTakesItsEventFlagAsAnyNumber) {
    Still still(*Json::Parse(R"({"still_cd": "s", "event_flg": 1.0, "deadline_at": 5})").As<StillMst>(),
                {{"s", 0}});
    EXPECT_TRUE(still.EventFlag() && still.ShowStillFlag && still.UnreadFlag);
    // A time equal to the deadline of 5 isn't past it yet; 6 is.
    EXPECT_FALSE(still.ShortDeadline(5));
    EXPECT_TRUE(still.ShortDeadline(6));
}

TEST(OwnedThings, ALetterTakesTheLastRowOfItsCode) {
    Play play;
    Masters::Set<LetterMst>(
        Json::Parse(R"([{"cd": "l", "title": "old"}, {"cd": "l", "title": "new", "chara_cd": "1"}])"));
    Masters::Set<CharaMst>(
        Json::Parse(R"([{"chara_cd": "1", "chara_name": "A"}, {"chara_cd": "1", "chara_name": "B"}])"));
    Letter letter({.user_letter_id = 4, .letter_cd = "l", .read_flg = 1});
    // Both masters hold their code twice and the last row wins in each: new from the letters, B
    // from the characters.
    EXPECT_EQ(letter.title + letter.CharaName, "newB");
    EXPECT_TRUE(letter.ReadFlag);

    Letter unknown({.user_letter_id = 5, .letter_cd = "x"});
    // Joining the three texts shows at once that title and name are empty.
    EXPECT_EQ(unknown.cd + unknown.title + unknown.CharaName, "x");
    EXPECT_EQ(unknown.UserLetterID, 5);
}

TEST(OwnedThings, VoicesThatTheMasterLacksAreLeftOut) {
    Play play;
    Masters::Set<SpecialvoiceMst>(
        Json::Parse(R"([{"special_voice_cd": "v1", "message_text_origin": "おやすみ"}])"));
    auto voices = JoinSpecialVoices({{"unknown"}, {.special_voice_cd = "v1", .read_flg = 2, .get_date = 7}});
    ASSERT_EQ(voices.size(), 1);
    EXPECT_EQ(voices[0].master.message_text_origin, "おやすみ");
    EXPECT_EQ(voices[0].getDate, 7);
    EXPECT_TRUE(voices[0].isNew) << "only 1 means heard";
}

}  // namespace
