/*
 * Switches on at most one of four nodes for a rank, none for 0 or below, and writes its number
 * with commas only when the caller asks.
 */
#include "rankings/ranked/RankMark.h"

#include "engine/layout/Layouts.h"
#include "foundations/Format.h"

namespace rosarium::rankings {

REGISTER_COMPONENT(RankMark);

void RankMark::Describe(Description& d) {
    d.Has(MEMBERS(RankMark, _crown1, _crown2, _crown3, _crownNormal, _crownRankNum));
}

void RankMark::Show(int64_t rank, bool isGrouped) {
    _crown1->SetActive(rank == 1);
    _crown2->SetActive(rank == 2);
    _crown3->SetActive(rank == 3);
    _crownNormal->SetActive(rank > 3);
    _crownRankNum->SetText(isGrouped ? WithCommas(rank) : std::to_string(rank));
}

}  // namespace rosarium::rankings
