#pragma once

#include <string>
#include <vector>

#include "economy/items/exchange/ExchangeMasters.h"

namespace rosarium::exchange {

// An entry as it stands for the player now.
struct BarterstampModel : ExchangeEntry {
    static constexpr int64_t NON_LIMIT_EXCHANGE_MAX = 30;

    // Those that are offered at that time, in their order. Without a row in the status, or in the master of
    // its kind, an entry is left out.
    static std::vector<BarterstampModel> ListOf(const std::vector<ExchangeEntry>& entries,
                                                const ExchangeStatus& status, int64_t now);

    std::string Name;
    int32_t Rarity = 0;
    int32_t Parameter = 0;
    std::string CharaCd;              // empty: nobody's
    int32_t PossibleBarterCount = 0;  // below 0: without end
    bool IsNew = false;

    bool IsPossible() const { return PossibleBarterCount != 0; }
    bool IsPossibleUnlimited() const { return PossibleBarterCount < 0; }
    // How many she can have at a time, who owns so much.
    int64_t MostFor(int64_t owned) const;

    // Each is empty when there is nothing to say.
    std::string GetRarityString() const;
    std::string GetNumberLimitString() const;
    std::string GetDurationString() const;
};

}  // namespace rosarium::exchange
