#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "records/CharaMst.h"

namespace rosarium {

// A character whose route the player may read again.
struct StrategyChara : CharaMst {
    enum class Type { Selected, NotSelected, NotDerivered };  // the last: his story has not come out yet

    StrategyChara() = default;
    // `selectedChara` are those who have been her partner.
    StrategyChara(const CharaMst& master, const std::vector<std::string>& selectedChara, int64_t time);

    Type ShowType = Type::NotDerivered;
    bool HasSeason = false;  // another season of his has come out
    std::vector<StrategyChara> SeasonCharaList;

    void SetSeasonChara(const std::vector<StrategyChara>& charaAll);
    bool CheckSeasonCharaShowType(Type showType) const;
};

}  // namespace rosarium
