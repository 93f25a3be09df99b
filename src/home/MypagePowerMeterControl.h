#pragma once

#include "engine/view/Label.h"
#include "ui/look/Gauge.h"

namespace rosarium::home {

// Her stamina. Items can take it beyond the gauge's end.
class MypagePowerMeterControl : public Component {
  public:
    static void Describe(Description& d);

    void SetLessonPower(int64_t stamina);

  private:
    Ref<Label> _powerCounterText;
    Ref<Gauge> _powerSlider;
};

}  // namespace rosarium::home
