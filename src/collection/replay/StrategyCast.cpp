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

Option<const StrategyChara&> StrategyCast::OtherSeasonOf(const std::string& charaCd) const {
    auto listed = Find(charaCd);
    if (!listed || IsOfCommonRoute(*listed)) return {};
    const std::string& first = listed->original_chara_cd;
    for (const std::string& code : CharaMstExtension::GetCharaCdList(first)) {
        auto later = Find(code);
        if (code == first || !later || later->ShowType == StrategyChara::Type::NotDerivered) continue;
        return code == charaCd ? Find(first) : later;
    }
    return {};
}

}  // namespace rosarium::collection
