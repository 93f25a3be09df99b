/*
 * Sorts the characters into the lists of the partner screen and finds them again by a row's data
 * index or by season. The constructor settles the order in all before main and common are copied
 * from it. The lookups return references into these lists, so they hold only as long as the lists
 * are unchanged.
 */
#include "home/PartnerList.h"

#include <algorithm>
#include <set>

#include "records/Seasons.h"

namespace rosarium::home {
namespace {

Option<const Chara&> At(const std::vector<Chara>& charas, int64_t place) {
    if (place < 0 || place >= std::ssize(charas)) return {};
    return charas[place];
}

}  // namespace

PartnerList::PartnerList(std::vector<Chara> charas, int64_t now) {
    std::set<std::string> codes;
    for (Chara& chara : charas) {
        // The code is noted even when the row is not listed, so a later row with the same code is
        // dropped too.
        bool isFirstRow = codes.insert(chara.chara_cd).second;
        if (isFirstRow && IsListed(chara, now)) all.push_back(std::move(chara));
    }
    PutSevenBehindTen(all);

    for (Chara& chara : all) {
        // Must come before the copies below, which would otherwise lack the season character.
        chara.SetSeasonChara(all);
        if (IsMainChara(chara)) main.push_back(chara);
        if (IsCommonStory(chara)) common.push_back(chara);
    }
}

// Between the two offsets the index holds a place and a season: INDEX_OFFSET_SEASON + 3 means
// place 3 in main and season 2. Without a released variant of that season, the base character is
// returned.
Option<const Chara&> PartnerList::Find(int64_t dataIndex) const {
    if (dataIndex >= INDEX_OFFSET) return At(common, dataIndex - INDEX_OFFSET);
    if (dataIndex < INDEX_OFFSET_SEASON) return At(main, dataIndex);

    auto base = At(main, dataIndex % INDEX_OFFSET_SEASON);
    if (!base) return {};
    auto variant = FirstOption(all, [&](const Chara& chara) {
        return chara.original_chara_cd == base->chara_cd && chara.isStoryRelease &&
               chara.season == dataIndex / INDEX_OFFSET_SEASON + 1;
    });
    return variant ? variant : base;
}

// Switches between the base and his earliest released other season. With seasons 2 and 3 released,
// the base leads to 2, 2 leads back to the base, and 3 leads to 2.
Option<const Chara&> PartnerList::OtherSeasonOf(const Chara& shown) const {
    auto base = FirstOption(main, [&](auto& chara) { return chara.chara_cd == shown.original_chara_cd; });
    const Chara* later = nullptr;
    for (const Chara& chara : all) {
        bool isHis = base && chara.original_chara_cd == base->chara_cd && chara.chara_cd != base->chara_cd;
        if (isHis && chara.isStoryRelease && (!later || chara.season < later->season)) later = &chara;
    }
    if (!later) return {};
    if (later->chara_cd == shown.chara_cd) return base;
    return *later;
}

}  // namespace rosarium::home
