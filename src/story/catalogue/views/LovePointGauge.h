#pragma once

#include "engine/view/Label.h"
#include "ui/look/Gauge.h"

namespace rosarium {

// The love of both routes, a first, and their sum in a heart.
class LovePointGauge : public Component {
  public:
    static void Describe(Description& d);

    // Neither shows more than the maximum.
    void ShowLovePoint(int pointBeloved, int pointLoving, int maxPoint);
    // The bars are shorter by what has just been gained, until they Grow.
    void HoldBack(int gainBeloved, int gainLoving);
    void Grow();

  private:
    Ref<Label> _pointBeloved;
    Ref<Gauge> _barBeloved;
    Ref<Label> _pointLoving;
    Ref<Gauge> _barLoving;
    Ref<Label> _totalPoint;
    int64_t _beloved = 0, _loving = 0, _max = 0;
};

}  // namespace rosarium
