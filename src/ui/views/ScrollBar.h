#pragma once

#include "engine/input/ScrollView.h"
#include "engine/scene/Game.h"
#include "engine/view/Graphic.h"
#include "foundations/Using.h"

namespace rosarium {

// A thin line at the side of a ScrollView: how much there is, and where one is. Seen at first, and while it
// moves.
class ScrollBar : public Component {
  protected:
    void Enabled() override { _restSince = GetGame().Time().Now(); }
    void LateUpdate() override;

  private:
    Vector2 _place;
    double _restSince = 0;
};

}  // namespace rosarium
