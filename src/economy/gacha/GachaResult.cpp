/*
 * Reads the answer to a draw and derives from its hits what follows it: whether the animation can
 * run, which tab of the present box fits, how rich a reveal is and which voice cue goes with a
 * card. The animation check follows the codes that were drawn, the tab those that were given, so a
 * traded hit can count as a card in one and as an item in the other.
 */
#include "economy/gacha/GachaResult.h"

#include <algorithm>

#include "records/PresentMst.h"

namespace rosarium::gacha {

Reward PrizeOf(const std::string& presentCd) {
    Reward reward = Reward::OfPresent(presentCd);
    return reward.kind == RewardKind::Card || reward.kind == RewardKind::Avatar ? reward : Reward();
}

void GachaResult::Present::Read(Fields& fields) {
    // Read as a number, of which exactly 1 means new; the starting 0 gives false.
    float new_flg = 0;
    fields.Optional("rarity, hit_present_cd, give_present_cd", Rarity, HitPresentCode, GivePresentCode);
    fields.Optional("special_story_cd, collect_gain_flg, event_gain_flg", SpecialStoryCd, CollectGainFlg,
                    EventGainFlg);
    fields.Optional(NAMED(new_flg));
    NewFlg = new_flg == 1;
}

void GachaResult::Read(Fields& fields) {
    fields.Optional("gold, point, medal, present_list", Gold, Point, Medal, Presents);
}

bool GachaResult::CanBeAnimated() const {
    // The count comes first because all_of is true for an empty list.
    if (Presents.size() != 1 && Presents.size() != 10) return false;
    return std::ranges::all_of(Presents, [](const Present& hit) { return bool(hit.Prize()); });
}

int GachaResult::PresentBoxTab() const {
    auto given = [this](RewardKind kind) {
        return std::ranges::count(Presents, kind, [](const Present& hit) {
            return PresentKindOf(Masters::Row<PresentMst>(hit.GivePresentCode).type);
        });
    };
    // Ties go to cards, then to avatars: 4 cards, 4 avatars and 2 others give 1, while 3, 4 and 3
    // give 2.
    auto cards = given(RewardKind::Card), avatars = given(RewardKind::Avatar);
    auto others = std::ssize(Presents) - cards - avatars;
    if (cards >= avatars && cards >= others) return 1;
    return avatars >= others ? 2 : 0;
}

Rarity ToRarity(const GachaResult::Present& hit) {
    if (hit.Rarity <= 3) return Rarity::Normal;
    return hit.Rarity == 4 ? Rarity::Rare1 : Rarity::Rare2;
}

Option<std::string> GachaVoiceList::CueOf(const std::string& charaCd, int64_t rarity) {
    constexpr int voicedCharas = 15;
    if (rarity != 4 && rarity != 5) return {};
    // Compared as text, so "01" finds nothing; "7" with rarity 5 gives "7149".
    for (int chara = 1; chara <= voicedCharas; ++chara)
        if (charaCd == std::to_string(chara)) return charaCd + (rarity == 4 ? "148" : "149");
    return {};
}

}  // namespace rosarium::gacha
