/*
 * Checks three rules of the minigames with tables of cases: which stamina offer she gets, which
 * effect is chosen for two pairs of cards, and how a running step number maps onto several roots.
 * Results are turned into short strings or compared as values, so a failure reads plainly. Time is
 * passed in as a number, so the edges of each period can be hit exactly.
 */
#include <gtest/gtest.h>

#include "engine/scene/Game.h"
#include "minigames/Effect.h"
#include "minigames/EffectSteps.h"
#include "minigames/StaminaOffer.h"

namespace rosarium::minigames {
namespace {

constexpr int64_t offerTime = 1000;

// A start or end of 0 leaves that side open.
ItemMst Tonic(std::string code, float effect, int64_t start, int64_t end, std::string target = "stamina_p") {
    return {
        .item_cd = code, .item_target = target, .item_effect = effect, .use_start = start, .use_end = end};
}

// A limit of 0 means that it may be bought without limit.
ShopItemMst TonicForSale(std::string code, int64_t price, int effect, int limit = 0) {
    return {.shop_item_cd = code,
            .item_target = "stamina_p",
            .item_effect = effect,
            .point_price = price,
            .limit_count = limit};
}

// Falls through to "nothing" when the offer holds none of the three kinds.
std::string InWords(const StaminaOffer& offer) {
    if (auto* use = std::get_if<UseOffer>(&offer)) return "use " + use->item.item_cd;
    if (auto* buy = std::get_if<BuyOffer>(&offer)) return "buy " + buy->goods.shop_item_cd;
    if (auto* lack = std::get_if<GemShortage>(&offer)) return "lacks " + std::to_string(lack->missing);
    return "nothing";
}

TEST(MinigameRules, StaminaOffer) {
    const std::vector items{Tonic("small", 20, 0, 0),        Tonic("large", 100, 2000, 0),
                            Tonic("late", 100, 0, 3000),     Tonic("soon", 10, 0, 2000),
                            Tonic("soonToo", 50, 0, 2000),   Tonic("over", 100, 0, offerTime),
                            Tonic("coming", 10, 1001, 1500), Tonic("cake", 999, 0, 0, "minigame_p")};
    const std::vector shop{TonicForSale("limited", 1, 100, 1), TonicForSale("dear", 30, 10),
                           TonicForSale("good", 100, 50)};
    // Of two items the one that ends sooner goes first, at 2000 before 3000; if both end together,
    // the stronger one, 50 before 10. An item ending at 1000 is already over at 1000, and the cake
    // serves another target. With 20 gems the shortage is 80, measured against "good" at 100 and
    // not against the cheaper "dear" at 30.
    const struct {
        std::vector<OwnedItem> owned;
        int64_t gems;
        const char* offer;
    } cases[] = {{{{"small", 1}, {"late", 1}, {"soon", 1}}, 0, "use soon"},
                 {{{"soon", 1}, {"soonToo", 1}}, 0, "use soonToo"},
                 {{{"small", 1}, {"large", 0}, {"over", 1}}, 0, "use large"},
                 {{{"over", 1}, {"coming", 1}, {"cake", 1}}, 100, "buy good"},
                 {{}, 40, "buy dear"},
                 {{}, 20, "lacks 80"}};
    for (auto& [owned, gems, offer] : cases)
        EXPECT_EQ(InWords(ChooseStaminaOffer(items, owned, shop, gems, offerTime)), offer);
    // Goods with a limit are not offered, even for one gem and with the greatest effect.
    EXPECT_EQ(InWords(ChooseStaminaOffer(items, {}, {shop[0]}, 100, offerTime)), "nothing");
}

TEST(MinigameRules, EffectPrefersFriendThenRivalThenEachAlone) {
    engine::Game game;
    MasterTable<EffectMst> master(Json::Parse(R"({
        "1": {"friend": {"2": [{"end": 100, "voice_cd1": "with friend", "voice_cd2": "friend"}]},
              "rival": {"3": [{"start": 50, "voice_cd1": "with rival", "voice_cd2": "rival"}]},
              "none": [{"end": 10, "voice_cd1": "alone"}]},
        "4": {"none": [{"end": 10, "voice_cd1": "old"}, {"voice_cd1": "four", "voice_cd2": "unused"}]}})"));
    auto side = [](std::string main, std::string sub = "") {
        return Player{.PartnerCard = {main, main}, .SubPartnerCard = {sub, sub}};
    };
    // Each result reads main voice, sub picture, sub voice. The friend's entry ends at 100, so it
    // shows at 99 and gives way to the rival's at 100. The rival's starts at 50, so at 49 each
    // side stands alone: card 3 has no entry of its own and keeps its picture without a voice. A
    // card alone speaks its voice_cd1, even on the rival's side.
    const struct {
        Player player, rival;
        int64_t now;
        const char* show;
    } cases[] = {{side("1", "2"), side("3"), 99, "with friend/2/friend"},
                 {side("1", "2"), side("3"), 100, "with rival/3/rival"},
                 {side("1"), side("4"), 100, "alone/4/four"},
                 {side("1"), side("3"), 49, "alone/3/"},
                 {side(""), side(""), 100, "//"}};
    for (auto& [player, rival, now, show] : cases) {
        Effect effect = Effect::Choose(master, player, rival, now);
        EXPECT_EQ(effect.MainCutinVoicename + "/" + effect.SubCutinFilename + "/" + effect.SubCutinVoicename,
                  show);
    }
}

TEST(MinigameRules, StepsRunThroughAllRoots) {
    // The second root is empty and is passed over: step 2 is the last of root 0 and step 3 the
    // first of root 2. Steps count from 1, and 2 + 0 + 3 + 1 makes six, so the seventh does not
    // exist.
    const int counts[] = {2, 0, 3, 1};
    const EffectStep steps[] = {{0, 0}, {0, 1}, {2, 0}, {2, 1}, {2, 2}, {3, 0}};
    for (int i = 0; i < 6; ++i) EXPECT_TRUE(EffectStep::At(counts, i + 1) == steps[i]) << i;
    EXPECT_FALSE(EffectStep::At(counts, 7));
}

}  // namespace
}  // namespace rosarium::minigames
