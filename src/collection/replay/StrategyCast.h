#pragma once

#include "collection/replay/StrategyChara.h"
#include "foundations/Option.h"

namespace rosarium::collection {

// The characters whose routes can be looked back on, in the order in which they are shown.
class StrategyCast {
  public:
    StrategyCast() = default;
    // From the loaded master. `selected` are those who have been her partner.
    StrategyCast(const std::vector<std::string>& selected, int64_t now);

    Option<const StrategyChara&> Find(const std::string& charaCd) const;
    // Those who open a route of their own, and behind them the later seasons of the common route.
    std::vector<StrategyChara> Offered() const;
    // His later seasons that have come out, the first of them first. The common route has none.
    std::vector<StrategyChara> GetSeasonCharaList(const std::string& charaCd) const;
    Option<const StrategyChara&> GetOriginalChara(const std::string& charaCd) const;
    // The season to which the button on that chapter list leads, if it has one.
    Option<const StrategyChara&> OtherSeasonOf(const std::string& charaCd) const;

  private:
    std::vector<StrategyChara> _charas;
};

}  // namespace rosarium::collection
