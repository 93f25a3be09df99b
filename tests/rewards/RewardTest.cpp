/*
 * Checks how a reward is found and worded. Presents and bonus lists are resolved through the
 * masters to a Reward; RewardLine then turns it into a name, a description and a charm value in
 * the style of an event family. The cutting of long texts is also tested on its own, at the end.
 */
#include <gtest/gtest.h>

#include "foundations/ShortMessage.h"
#include "records/AvatarMst.h"
#include "records/CardMst.h"
#include "records/CharaMst.h"
#include "records/ItemMst.h"
#include "records/LetterMst.h"
#include "records/PresentMst.h"
#include "records/SpecialvoiceMst.h"
#include "rewards/RewardLine.h"
#include "rewards/RewardLists.h"
#include "tests/Furnished.h"

using namespace rosarium;

namespace {

class RewardCatalogue : public testing::Test {
  protected:
    using enum RewardKind;

    RewardCatalogue() {
        // Presents name cards and clothes by item code: i_card leads to the CardMst row whose own
        // code is card. The present "by its own code" carries card itself, which is no item code
        // of that table.
        Masters::Set<PresentMst>(Json::Parse(R"({
            "dews": {"type": "item", "item_cd": "dew", "item_count": 3},
            "a card": {"type": "card", "item_cd": "i_card", "item_count": 1},
            "a dress": {"type": "avatar", "item_cd": "i_dress", "item_count": 1},
            "by its own code": {"type": "card", "item_cd": "card", "item_count": 1},
            "a letter": {"type": "letter", "item_cd": "dew", "item_count": 1}})"));
        Masters::Set<ItemMst>(
            Json::Parse(R"([{"item_cd": "dew", "item_name": "しずく"}, {"item_cd": "i_card"}])"));
        Masters::Set<CardMst>(Json::Parse(
            R"([{"card_cd": "card", "item_cd": "i_card", "name": "誓い", "rarity": 4, "parameter": 1200}])"));
        Masters::Set<AvatarMst>(
            Json::Parse(R"([{"avatar_item_cd": "dress", "item_cd": "i_dress", "item_name": "服"}])"));
        Masters::Set<LetterMst>(Json::Parse(R"([{"cd": "letter", "title": "通達", "chara_cd": "3"}])"));
        Masters::Set<CharaMst>(Json::Parse(R"([{"chara_cd": "3", "chara_name": "ライゴ"}])"));
        Masters::Set<SpecialvoiceMst>(Json::Parse(
            R"([{"special_voice_cd": "voice", "message_text": "abcdefghijklmnopqrstuvwxyz", "get_situation": "投票"}])"));
    }

    Furnished play;
};

TEST_F(RewardCatalogue, APresentFindsCardsAndClothesByTheirItemCode) {
    // The item code is kept as the fourth value, next to the code it led to. A card code in place
    // of an item code, a letter and an unknown present all give an empty Reward.
    const std::pair<const char*, Reward> cases[] = {
        {"dews", {Item, "dew", 3}},
        {"a card", {Card, "card", 1, "i_card"}},
        {"a dress", {Avatar, "dress", 1, "i_dress"}},
        {"by its own code", {}},
        {"a letter", {}},
        {"none", {}},
    };
    for (auto& [present, reward] : cases) EXPECT_EQ(Reward::OfPresent(present), reward) << present;
}

TEST_F(RewardCatalogue, ABonusListsAllThatItGives) {
    auto lists =
        Json::Parse(R"({"letter_list": [{"letter_cd": "letter", "new_disp_flg": 1}], "present_list": [
        {"type": "item", "present_cd": "dews", "item_cd": "dew"},
        {"type": "card", "present_cd": "none", "item_cd": "i_card", "card_cd": "card"}]})")
            .As<RewardLists>();
    // The present none is not in the master, so its entry is built from its own type and codes.
    // Its count is the one given to All, here 0, or 1 by default, while dews takes its 3 from the
    // master. Letters follow the presents although they are written first.
    auto all = lists->All(ScenarioEventRewards.countOfUnknownPresent);
    ASSERT_EQ(all.size(), 3u);
    EXPECT_EQ(all[0], (Reward{Item, "dew", 3}));
    EXPECT_EQ(all[1], (Reward{Card, "card", 0, "i_card"}));
    EXPECT_EQ(lists->All()[1].count, 1);
    EXPECT_TRUE(all[2].isNew && all[2].kind == Letter);
}

TEST_F(RewardCatalogue, EachFamilyOfEventsHasItsWords) {
    // A count of 0 is not written. The voice has 26 letters: ScenarioEventRewards keeps 25 and
    // adds …, while a length of 26 leaves it whole. The unknown story and RewardKind(5) give an
    // empty name.
    const std::tuple<Reward, RewardStyle, const char*> cases[] = {
        {{Item, "dew", 3}, ScenarioEventRewards, "しずく × 3"},
        {{Item, "dew", 3}, CollectEventRewards, "しずく×3"},
        {{Item, "dew", 0}, ElectEventRewards, "しずく"},
        {{Card, "card"}, {}, "誓い\n★4"},
        {{Avatar, "dress"}, {}, "服"},
        {{Letter, "letter"}, ScenarioEventRewards, "通達"},
        {{Letter, "letter"}, ElectEventRewards, "ライゴからの手紙"},
        {{SpecialVoice, "voice"}, ScenarioEventRewards, "abcdefghijklmnopqrstuvwxy…"},
        {{SpecialVoice, "voice"}, CollectEventRewards.WithVoiceLength(26), "abcdefghijklmnopqrstuvwxyz"},
        {{SpecialStory, "none"}, {}, ""},
        {{RewardKind(5), "dew"}, {}, ""},
    };
    for (auto& [reward, style, name] : cases)
        EXPECT_EQ(RewardLine(reward, style).GetDisplayPresentName(), name);

    Reward voice{SpecialVoice, "voice"};
    // The length limits the name; the description stays whole.
    EXPECT_EQ(RewardLine(voice, CollectEventRewards.WithVoiceLength(3)).description,
              "abcdefghijklmnopqrstuvwxyz");
    EXPECT_EQ(RewardLine(voice, ElectEventRewards).description, "投票");
    // Just the end is compared: the card's 1200 gets a sign and a comma.
    EXPECT_TRUE(
        RewardLine({Card, "card"}, ElectEventRewards).GetPresentDisplayCharmValue().ends_with(" +1,200"));
    EXPECT_EQ(RewardLine({Avatar, "dress"}).GetPresentDisplayCharmValue(), "");
}

TEST(ShortMessage, CountsSixteenBitUnitsAndCutsNoCharacter) {
    EXPECT_EQ(Utilities::CreateShortMessage("薔薇の庭", 4), "薔薇の庭");
    // The … comes on top of the limit: three units are kept and a fourth is added.
    EXPECT_EQ(Utilities::CreateShortMessage("薔薇の庭", 3), "薔薇の…");
    // Each 𠮷 takes two units, so the text has four. A cut after three would split the second
    // character, so it is dropped entirely.
    EXPECT_EQ(Utilities::CreateShortMessage("𠮷𠮷", 3), "𠮷…");
}

}  // namespace
