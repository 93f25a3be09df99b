/*
 * Relates the seasons of a character to one another through the loaded master: one lookup leads
 * from a season's code to the original, another from the original back to its seasons.
 */
#include "records/CharaMst.h"

#include <algorithm>

namespace rosarium {

std::string CharaMstExtension::GetOriginalCharaCd(std::string_view charaCd) {
    return Masters::Find<CharaMst>(charaCd).Map(&CharaMst::original_chara_cd).GetOrElse(CharaMst::AllCharas);
}

bool CharaMstExtension::IsCharaSeason2(std::string_view charaCd) {
    const CharaMst& chara = Masters::Row<CharaMst>(charaCd);
    return chara.season > 1 && chara.original_chara_cd != CharaMst::COMMON_CHARA_CD;
}

std::vector<std::string> CharaMstExtension::GetCharaCdList(std::string_view originalCharaCd) {
    std::vector<std::string> codes;
    for (const CharaMst& chara : Masters::All<CharaMst>()) {
        if (chara.original_chara_cd == originalCharaCd) codes.push_back(chara.chara_cd);
    }
    // The sort is stable, so rows of equal season keep the master's order; seasons 2, 1 come out
    // as 1, 2.
    std::ranges::stable_sort(codes, {}, [](const auto& code) { return Masters::Row<CharaMst>(code).season; });
    if (codes.empty()) codes.push_back(CharaMst::AllCharas);
    return codes;
}

}  // namespace rosarium
