/*
 * Builds GachaResult values by hand, for tests that need the outcome of a draw without making one.
 * Hit makes a single present, Drawn puts a list of them into a result, and TenOfAllKinds uses both
 * and then alters single entries.
 */
#pragma once

#include <string>
#include <vector>

#include "economy/gacha/Routes.h"

// Results of draws that nobody has paid for.
namespace rosarium::gacha {

inline GachaResult::Present Hit(const std::string& code, int rarity) {
    return {.Rarity = rarity,
            .HitPresentCode = "gacha_" + code,
            .GivePresentCode = "gacha_" + code,
            .NewFlg = true};
}

inline GachaResult Drawn(std::vector<GachaResult::Present> hits) {
    return {.Presents = hits, .gacha = {.Code = "moon_rose"}};
}

inline GachaResult TenOfAllKinds() {
    GachaResult result = Drawn({Hit("eito_2", 2), Hit("r_friend_cat", 3), Hit("raigo_3", 3),
                                Hit("yorin_1", 1), Hit("sorei_5", 5), Hit("yorin_4", 4), Hit("sorei_4", 4),
                                Hit("r_bed_canopy", 5), Hit("eito_3", 3), Hit("raigo_2", 2)});
    // The indexes follow the order of the list above: 0 is eito_2 and 3 is yorin_1. Moving an
    // entry moves these marks to another one.
    result.Presents[0].NewFlg = result.Presents[3].NewFlg = false;
    result.Presents[4].SpecialStoryCd = "special_1";
    result.Presents[4].EventGainFlg = result.Presents[8].CollectGainFlg = true;
    // What was hit stays gacha_sorei_4, so here the two codes differ.
    result.Presents[6].GivePresentCode = "gacha_stamps_4";
    return result;
}

}  // namespace rosarium::gacha
