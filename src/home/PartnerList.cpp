#include "home/PartnerList.h"

#include <algorithm>
#include <set>

namespace rosarium::home {
namespace {

// Number 7 has his place behind number 10.
void Reorder(std::vector<Chara>& charas) {
    auto seventh = std::ranges::find(charas, "7", &Chara::chara_cd);
    if (seventh == charas.end()) return;
    Chara moved = std::move(*seventh);
    charas.erase(seventh);
    auto tenth = std::ranges::find(charas, "10", &Chara::chara_cd);
    charas.insert(tenth == charas.end() ? charas.begin() : tenth + 1, std::move(moved));
}

Option<const Chara&> At(const std::vector<Chara>& charas, int64_t place) {
    if (place < 0 || place >= std::ssize(charas)) return {};
    return charas[place];
}

}  // namespace

PartnerList::PartnerList(std::vector<Chara> charas, int64_t now) {
    std::set<std::string> codes;
    for (Chara& chara : charas) {
        bool isFirstRow = codes.insert(chara.chara_cd).second;
        if (isFirstRow && chara.start != 0 && chara.start <= now) all.push_back(std::move(chara));
    }
    Reorder(all);

    for (Chara& chara : all) {
        chara.SetSeasonChara(all);
        if (chara.original_chara_cd == CharaMst::COMMON_CHARA_CD) {
            if (chara.IsAfterSeason2()) common.push_back(chara);
        } else if (chara.chara_cd == chara.original_chara_cd) {
            main.push_back(chara);
        }
    }
}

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

Option<const Chara&> PartnerList::OtherSeasonOf(const Chara& shown) const {
    if (shown.chara_cd != shown.original_chara_cd)
        return FirstOption(main,
                           [&](const Chara& chara) { return chara.chara_cd == shown.original_chara_cd; });

    const Chara* first = nullptr;
    for (const Chara& chara : all) {
        bool isHis = chara.original_chara_cd == shown.chara_cd && chara.chara_cd != shown.chara_cd;
        if (isHis && chara.isStoryRelease && (!first || chara.season < first->season)) first = &chara;
    }
    if (!first) return {};
    return *first;
}

}  // namespace rosarium::home
