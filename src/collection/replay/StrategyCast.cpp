#include "collection/replay/StrategyCast.h"

#include <algorithm>

#include "core/net/Masters.h"

namespace rosarium::collection {

StrategyCast::StrategyCast(const std::vector<std::string>& selected, int64_t now) {
    for (const CharaMst& master : Masters::All<CharaMst>())
        if (master.start >= 1 && master.start <= now) _charas.emplace_back(master, selected, now);
    PutSevenBehindTen();
    for (StrategyChara& chara : _charas) chara.SetSeasonChara(_charas);
}

void StrategyCast::PutSevenBehindTen() {
    auto seven = std::ranges::find(_charas, "7", &CharaMst::chara_cd);
    if (seven == _charas.end()) return;
    StrategyChara moved = std::move(*seven);
    _charas.erase(seven);
    auto ten = std::ranges::find(_charas, "10", &CharaMst::chara_cd);
    _charas.insert(ten == _charas.end() ? _charas.begin() : ten + 1, std::move(moved));
}

Option<const StrategyChara&> StrategyCast::Find(const std::string& charaCd) const {
    return FirstOption(_charas, [&](const StrategyChara& chara) { return chara.chara_cd == charaCd; });
}

std::vector<StrategyChara> StrategyCast::Main() const {
    std::vector<StrategyChara> main = _charas;
    std::erase_if(main, [](const StrategyChara& chara) {
        return chara.chara_cd != chara.original_chara_cd || chara.chara_cd == CharaMst::COMMON_CHARA_CD;
    });
    return main;
}

std::vector<StrategyChara> StrategyCast::Common() const {
    std::vector<StrategyChara> common = _charas;
    std::erase_if(common, [](const StrategyChara& chara) {
        return chara.original_chara_cd != CharaMst::COMMON_CHARA_CD || chara.season <= 1;
    });
    return common;
}

Option<const StrategyChara&> StrategyCast::OtherSeasonOf(const std::string& charaCd) const {
    auto listed = Find(charaCd);
    if (!listed || listed->original_chara_cd == CharaMst::COMMON_CHARA_CD) return {};
    const std::string& first = listed->original_chara_cd;
    for (const std::string& code : CharaMstExtension::GetCharaCdList(first)) {
        auto later = Find(code);
        if (code == first || !later || later->ShowType == StrategyChara::Type::NotDerivered) continue;
        return code == charaCd ? Find(first) : later;
    }
    return {};
}

}  // namespace rosarium::collection
