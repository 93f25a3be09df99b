#pragma once

#include "engine/input/ScrollView.h"
#include "foundations/Using.h"

namespace rosarium {

// Beside a ScrollView: eases it onto a grid of steps once it has almost stopped. A step below 1 leaves that
// axis alone.
class ListViewSnap : public Component {
  public:
    static void Describe(Description& d);

  protected:
    void LateUpdate() override;

  private:
    float Snap(float offset, float velocity, float grid, float end, float& seconds) const;

    Vector2 _gridSize;
    Vector2 _lerpSec;  // how long it has been easing
};

}  // namespace rosarium
