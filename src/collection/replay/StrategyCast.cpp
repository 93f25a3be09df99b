/*
 * Builds the list of characters from the master and answers lookups on it. The constructor keeps
 * those that are listed, puts them in order and then gives each his other seasons, which needs the
 * whole list. Lookups by code give nothing for a code that is not listed.
 */
#include "collection/replay/StrategyCast.h"

#include <algorithm>

#include "core/net/Masters.h"
#include "records/Seasons.h"

namespace rosarium::collection {

StrategyCast::StrategyCast(const std::vector<std::string>& selected, int64_t now) {
    for (const CharaMst& master : Masters::All<CharaMst>())
        if (IsListed(master, now)) _charas.emplace_back(master, selected, now);
    PutSevenBehindTen(_charas);
    for (StrategyChara& chara : _charas) chara.SetSeasonChara(_charas);
}

Option<const StrategyChara&> StrategyCast::Find(const std::string& charaCd) const {
    return FirstOption(_charas, [&](const StrategyChara& chara) { return chara.chara_cd == charaCd; });
}

std::vector<StrategyChara> StrategyCast::Offered() const {
    std::vector<StrategyChara> offered;
    std::ranges::copy_if(_charas, std::back_inserter(offered), IsMainChara);
    std::ranges::copy_if(_charas, std::back_inserter(offered), IsCommonStory);
    return offered;
}

std::vector<StrategyChara> StrategyCast::GetSeasonCharaList(const std::string& charaCd) const {
    auto listed = Find(charaCd);
    if (!listed || IsOfCommonRoute(*listed)) return {};
    std::vector<StrategyChara> seasons;
    std::ranges::copy_if(_charas, std::back_inserter(seasons), [&](const StrategyChara& chara) {
        // The season whose code is the original one is left out, but `charaCd` itself may be among
        // the results.
        return chara.original_chara_cd == listed->original_chara_cd &&
               chara.chara_cd != chara.original_chara_cd &&
               chara.ShowType != StrategyChara::Type::NotDerivered;
    });
    std::ranges::stable_sort(seasons, {}, &StrategyChara::season);
    return seasons;
}

Option<const StrategyChara&> StrategyCast::GetOriginalChara(const std::string& charaCd) const {
    auto listed = Find(charaCd);
    return listed ? Find(listed->original_chara_cd) : listed;
}

Option<const StrategyChara&> StrategyCast::OtherSeasonOf(const std::string& charaCd) const {
    std::vector<StrategyChara> seasons = GetSeasonCharaList(charaCd);
    if (seasons.empty()) return {};
    const std::string& next = seasons.front().chara_cd;
    // With A and his later seasons A2 and A3, A leads to A2, A2 back to A, and A3 to A2. Both
    // branches look in `_charas`, since `seasons` ends with this call.
    return next == charaCd ? GetOriginalChara(charaCd) : Find(next);
}

}  // namespace rosarium::collection
