/*
 * Shows a rank as one of three crowns for the first three places or a common mark beyond them,
 * with its number grouped as in 1,234.
 */
#include "rankings/ranked/RankBadge.h"

#include "engine/layout/Layouts.h"
#include "foundations/Format.h"

namespace rosarium::rankings {

REGISTER_COMPONENT(RankBadge);

void RankBadge::Describe(Description& d) {
    d.Has(MEMBERS(RankBadge, _crown1, _crown2, _crown3, _crownNormal, _crownRankNum));
}

void RankBadge::Show(int64_t rank) {
    _crown1->SetActive(rank == 1);
    _crown2->SetActive(rank == 2);
    _crown3->SetActive(rank == 3);
    _crownNormal->SetActive(rank > 3);
    _crownRankNum->SetText(Format("{0:#,0}", rank));
}

}  // namespace rosarium::rankings
