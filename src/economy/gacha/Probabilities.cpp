/*
 * Works out the table of odds for a gacha and puts it into text. LineupOf makes items of the
 * gacha's presents, with a percentage on the pickups alone. CalcProbability groups them by rarity,
 * lets Share fill in the other percentages, and then moves the share of whatever a limit or the
 * card-only view removes to the items that stay. Names and Probabilities walk the same items in
 * the same order, so their lines match one to one.
 */
#include "economy/gacha/Probabilities.h"

#include <algorithm>

#include "economy/gacha/GachaResult.h"
#include "foundations/Format.h"
#include "rewards/RewardLine.h"

namespace rosarium::gacha {
namespace {

// `percent` stays as the gacha states it; later steps change the items' own numbers alone.
struct Band {
    int64_t percent = 0;
    std::vector<ItemProbability> items;
};
using Bands = std::map<int64_t, Band>;  // by rarity

std::string Percent(auto percent) { return Format("{0:f2}%", percent); }

std::string LineOf(const ItemProbability& item, const std::string& text) {
    return (item.isPickup ? "<color=\"#BF0202\">" + text + "</color>" : text) + "\n";
}

float SumOf(const Band& band) {
    double sum = 0;
    // Added up as double, so that a long lineup of small floats loses less to rounding.
    for (const ItemProbability& item : band.items) sum += item.probability;
    return float(sum);
}

void Scale(Band& band, float to, float from) {
    // With a `from` of 0 there is nothing to divide by, and the items keep their numbers.
    float factor = from == 0 ? 1 : to / from;
    for (ItemProbability& item : band.items) item.probability *= factor;
}

// What the pickups leave goes to the others in equal parts.
void Share(Band& band) {
    float ofPickups = 0;
    for (const ItemProbability& item : band.items)
        if (item.isPickup) ofPickups += item.probability;
    // At 3 percent with two pickups of 0.5, four others get (3 - 1) / 4 = 0.5 each. If all are
    // pickups the count is 0, but then the loop below divides for none.
    auto others = std::ranges::count(band.items, false, &ItemProbability::isPickup);
    for (ItemProbability& item : band.items)
        if (!item.isPickup) item.probability = (float(band.percent) - ofPickups) / float(others);
}

// Goes up from the lowest rarity, collecting percentages until a band has items. With 80, 17 and 3
// percent for rarities 3, 4 and 5 and a limit of 4, band 4 is scaled by 97 / 17 and band 5 keeps
// its 3. Scaling keeps the proportion between pickups and others.
void RaiseFloor(Bands& bands) {
    int64_t carried = 0;
    for (auto& [rarity, band] : bands) {
        carried += band.percent;
        if (!band.items.empty()) return Scale(band, float(carried), float(band.percent));
    }
}

void KeepCards(Band& band) {
    // A band without cards stays as it is, avatars included.
    if (std::ranges::none_of(band.items, &ItemProbability::isCard)) return;
    // Measured before the avatars go: if cards make up 2 of 3 percent, each card is then scaled by
    // 3 / 2.
    float ofAll = SumOf(band);
    std::erase_if(band.items, [](const ItemProbability& item) { return !item.isCard; });
    Scale(band, ofAll, SumOf(band));
}

}  // namespace

std::vector<ItemProbability> LineupOf(const Gacha& gacha) {
    std::vector<ItemProbability> lineup;
    for (const Gacha::LineupPresent& present : gacha.Presents) {
        Reward prize = PrizeOf(present.Code);
        // A present left out here isn't counted in Share either, so the others of its rarity get
        // more.
        if (!prize) continue;
        RewardLine line(prize);
        auto pickup = GetOption(gacha.PickupItems, present.Code);
        lineup.push_back({.presentCd = present.Code,
                          .rarity = line.rarity,
                          .name = line.name,
                          .isCard = prize.kind == RewardKind::Card,
                          .isNew = present.NewDispFlg == 1,
                          .isPickup = pickup.NonEmpty(),
                          .probability = pickup.GetOrElse(0.0f)});
    }
    return lineup;
}

std::vector<Probability> CalcProbability(const std::map<int64_t, int64_t>& percentByRarity,
                                         const std::vector<ItemProbability>& lineup, int64_t rarityLowerLimit,
                                         bool isCardOnly) {
    Bands bands;
    // Each stated rarity gets a band even if the limit leaves it empty, since RaiseFloor has to
    // find its percentage there.
    for (auto [rarity, percent] : percentByRarity) bands[rarity].percent = percent;
    for (const ItemProbability& item : lineup)
        if (item.rarity >= rarityLowerLimit) bands[item.rarity].items.push_back(item);

    // Share must come first, because RaiseFloor multiplies the percentages that it sets.
    for (auto& [rarity, band] : bands) Share(band);
    RaiseFloor(bands);

    std::vector<Probability> table;
    for (auto& [rarity, band] : bands) {
        if (isCardOnly) KeepCards(band);
        // The map runs from the lowest rarity up, so inserting at the front turns the order round.
        if (!band.items.empty()) table.insert(table.begin(), {rarity, std::move(band.items)});
    }
    return table;
}

std::string Probability::Names() const {
    std::string lines;
    for (const ItemProbability& item : Items) lines += LineOf(item, item.name);
    return lines;
}

std::string Probability::Probabilities() const {
    std::string lines;
    for (const ItemProbability& item : Items) lines += LineOf(item, Percent(item.probability));
    return lines;
}

std::string ProbabirityFormat(const Gacha& gacha, int64_t rarity) {
    return Percent(GetOption(gacha.RarityProbabilities, rarity).GetOrElse(0));
}

std::string RarityText(int64_t rarity) {
    constexpr int64_t mostStars = 10;
    std::string stars;
    // The stars stop at ten but the number doesn't: 12 gives ten stars and "12".
    for (int64_t i = 0; i < std::min(rarity, mostStars); ++i) stars += "★";
    return stars + std::to_string(rarity);
}

}  // namespace rosarium::gacha
