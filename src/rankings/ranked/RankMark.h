#pragma once

#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium::rankings {

// A crown for the first three, a plate with its number for the others, and nothing for no rank.
class RankMark : public Component {
  public:
    static void Describe(Description& d);

    void Show(int64_t rank, bool isGrouped = false);

  private:
    Ref<Node> _crown1, _crown2, _crown3, _crownNormal;
    Ref<Label> _crownRankNum;
};

}  // namespace rosarium::rankings
