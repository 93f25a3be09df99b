#pragma once

#include <algorithm>
#include <vector>

#include "records/CharaMst.h"

namespace rosarium {

inline bool IsListed(const CharaMst& chara, int64_t now) { return chara.start >= 1 && chara.start <= now; }

inline bool IsOfCommonRoute(const CharaMst& chara) {
    return chara.original_chara_cd == CharaMst::COMMON_CHARA_CD;
}

// The two groups in which characters are offered: who opens a route of his own …
inline bool IsMainChara(const CharaMst& chara) {
    return chara.chara_cd == chara.original_chara_cd && !IsOfCommonRoute(chara);
}
// … and the later seasons of the common route.
inline bool IsCommonStory(const CharaMst& chara) { return IsOfCommonRoute(chara) && chara.season > 1; }

// Wherever all of them are shown, number 7 has his place behind number 10.
template <class Character>
void PutSevenBehindTen(std::vector<Character>& charas) {
    auto seven = std::ranges::find(charas, "7", &CharaMst::chara_cd);
    if (seven == charas.end()) return;
    Character moved = std::move(*seven);
    charas.erase(seven);
    auto ten = std::ranges::find(charas, "10", &CharaMst::chara_cd);
    charas.insert(ten == charas.end() ? charas.begin() : ten + 1, std::move(moved));
}

// Those of `all` who are the same character in another season, in their order. They have no such list of
// their own.
template <class Character>
std::vector<Character> OtherSeasonsOf(const Character& one, const std::vector<Character>& all) {
    std::vector<Character> seasons;
    for (const Character& other : all) {
        if (other.original_chara_cd != one.original_chara_cd || other.chara_cd == one.chara_cd) continue;
        seasons.push_back(other);
        seasons.back().SeasonCharaList.clear();
    }
    return seasons;
}

}  // namespace rosarium
