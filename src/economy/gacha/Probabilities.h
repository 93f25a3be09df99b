#pragma once

#include <string>
#include <vector>

#include "economy/gacha/Gacha.h"

// The odds that a gacha shows: reckoned here, from its percentages by rarity and those of its pickups.
namespace rosarium::gacha {

// One card or avatar of a lineup.
struct ItemProbability {
    std::string presentCd;
    int64_t rarity = 0;
    std::string name;
    bool isCard = false;
    bool isNew = false;
    bool isPickup = false;
    float probability = 0;  // percent
};

// In the lineup's order, without what the masters lack. Only pickups have their percentage yet.
std::vector<ItemProbability> LineupOf(const Gacha& gacha);

// All of one rarity.
struct Probability {
    int64_t Rarity = 0;
    std::vector<ItemProbability> Items;

    // A line an item, pickups in red.
    std::string Names() const;
    std::string Probabilities() const;
};

// The highest rarity first. The share of the rarities below the limit goes to the lowest one that is left;
// with `isCardOnly`, that of the avatars to the cards beside them.
std::vector<Probability> CalcProbability(const std::map<int64_t, int64_t>& percentByRarity,
                                         const std::vector<ItemProbability>& lineup, int64_t rarityLowerLimit,
                                         bool isCardOnly);

// "3.00%"
std::string ProbabirityFormat(const Gacha& gacha, int64_t rarity);
// "★★★3"
std::string RarityText(int64_t rarity);

}  // namespace rosarium::gacha
