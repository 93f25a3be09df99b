#pragma once

#include <vector>

namespace rosarium {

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
