/*
 * Works out how a character's route stands for the player, from the partners, the time and his
 * other seasons.
 */
#include "collection/replay/StrategyChara.h"

#include <algorithm>

#include "records/Seasons.h"

namespace rosarium {

StrategyChara::StrategyChara(const CharaMst& master, const std::vector<std::string>& selectedChara,
                             int64_t time)
    : CharaMst(master) {
    // A past partner is Selected whatever the date. Otherwise the start must lie strictly before
    // `time`: with both at 100 he stays NotDerivered.
    if (std::ranges::count(selectedChara, chara_cd) > 0)
        ShowType = Type::Selected;
    else if (story_start < time)
        ShowType = Type::NotSelected;
    HasSeason = std::ranges::any_of(Masters::All<CharaMst>(), [&](const CharaMst& other) {
        return other.original_chara_cd == original_chara_cd && other.chara_cd != chara_cd &&
               other.story_start < time;
    });
}

void StrategyChara::SetSeasonChara(const std::vector<StrategyChara>& charaAll) {
    SeasonCharaList = OtherSeasonsOf(*this, charaAll);
}

// False until SetSeasonChara has filled the list.
bool StrategyChara::CheckSeasonCharaShowType(Type showType) const {
    return std::ranges::count(SeasonCharaList, showType, &StrategyChara::ShowType) > 0;
}

}  // namespace rosarium
