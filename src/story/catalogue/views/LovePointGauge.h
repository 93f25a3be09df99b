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
    // Lets the bars grow from there to what is shown.
    void GrowFrom(int pointBeloved, int pointLoving, int maxPoint);

  private:
    Ref<Label> _pointBeloved;
    Ref<Gauge> _barBeloved;
    Ref<Label> _pointLoving;
    Ref<Gauge> _barLoving;
    Ref<Label> _totalPoint;
};

}  // namespace rosarium
