#pragma once

#include <cstdint>

#include "engine/scene/Node.h"
#include "engine/scene/Tween.h"
#include "foundations/Using.h"

namespace rosarium {

// A bar that shows a part of a whole.
//
//     Gauge { id: _stamina  size: 370 32  fill.sprite: ZOR_road_gauge_stamina }
//
//     _stamina->Show(stamina, most);
//     co_await Played(_love->MoveTo(Gauge::PartOf(after, most)));
class Gauge : public Component {
  public:
    static void Describe(Description& d);

    // From 0 to 1, whatever the numbers are; a whole of nothing is empty.
    static float PartOf(int64_t value, int64_t whole);

    float Part() const { return _part; }
    void SetPart(float part);
    void Show(int64_t value, int64_t whole) { SetPart(PartOf(value, whole)); }
    Tween::Handle MoveTo(float part, float seconds = 0.6f);

  protected:
    void Created() override { Draw(_part); }

  private:
    void Draw(float part);

    float _part = 0;
    Ref<Node> _fill;
    Tween::Handle _moving;
};

}  // namespace rosarium
