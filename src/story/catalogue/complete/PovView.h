#pragma once

#include "engine/scene/Signal.h"
#include "story/catalogue/complete/InformationView.h"

namespace rosarium {

// His point of view can be bought now. The first time, a guide explains it before he speaks.
class PovView : public InformationView {
  public:
    static void Describe(Description& d);

    void Present() override { StartRoutine(Introduce()); }

    Signal<> onClickPurchase;

  private:
    Routine<> Introduce();
    void OnClickPurchase() { onClickPurchase(); }
};

}  // namespace rosarium
