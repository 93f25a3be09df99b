#pragma once

#include "home/Chara.h"

namespace rosarium::home {

// Whom the choice of a partner offers.
struct PartnerList {
    // A page of the detail view is named by an index: the place of a main character, so much more for each
    // later season of his, or the place of a common story behind the second number.
    static constexpr int INDEX_OFFSET_SEASON = 100;
    static constexpr int INDEX_OFFSET = 1000;

    PartnerList() = default;
    // Of all characters of the master, those who are listed at that time.
    PartnerList(std::vector<Chara> charas, int64_t now);

    // None when the index names nobody. For a season that is not open, the main character stands.
    Option<const Chara&> Find(int64_t dataIndex) const;
    // Whom the season button changes to: his first later season that is open, and from there back.
    Option<const Chara&> OtherSeasonOf(const Chara& shown) const;

    std::vector<Chara> all;
    std::vector<Chara> main;
    std::vector<Chara> common;
};

}  // namespace rosarium::home
