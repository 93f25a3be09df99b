#pragma once

#include <string>
#include <vector>

#include "economy/gacha/Gacha.h"
#include "foundations/Option.h"
#include "rewards/Reward.h"

namespace rosarium::gacha {

// What a row of "present/mst" holds, if that is a card or an avatar which its master knows: gachas give
// nothing else.
Reward PrizeOf(const std::string& presentCd);

// How rich a hit's reveal is.
enum class Rarity { Normal, Rare1, Rare2 };

// The answer of "gacha/exec".
struct GachaResult {
    // One hit.
    struct Present {
        int64_t Rarity = 0;
        std::string HitPresentCode;   // what was drawn
        std::string GivePresentCode;  // what went into the present box for it
        bool NewFlg = false;
        std::string SpecialStoryCd;
        bool CollectGainFlg = false;
        bool EventGainFlg = false;

        Reward Prize() const { return PrizeOf(HitPresentCode); }
        bool RequiredTrade() const { return GivePresentCode != HitPresentCode; }
        bool RequiredStory() const { return !SpecialStoryCd.empty(); }
        void Read(Fields& fields);
    };

    int64_t Gold = 0;
    int64_t Point = 0;
    int64_t Medal = 0;
    std::vector<Present> Presents;
    Gacha gacha;  // as it was before the draw

    // The animation knows one hit and ten, cards and avatars.
    bool CanBeAnimated() const;
    // The tab of the present box that has got the most: 0 items, 1 cards, 2 avatars.
    int PresentBoxTab() const;

    void Read(Fields& fields);
};

Rarity ToRarity(const GachaResult::Present& hit);

namespace GachaVoiceList {
inline constexpr const char* VoiceSheetName = "VOICE_GACHA";
// What he says of his card of four or five stars; none for other cards and unknown characters.
Option<std::string> CueOf(const std::string& charaCd, int64_t rarity);
}  // namespace GachaVoiceList

}  // namespace rosarium::gacha
