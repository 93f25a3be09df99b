#pragma once

#include "story/catalogue/CompleteTicket.h"
#include "story/catalogue/complete/InformationView.h"
#include "story/catalogue/views/LovePointGauge.h"

namespace rosarium {

// What her answers have added to his love.
class LovePointView : public InformationView {
  public:
    static void Describe(Description& d);

    void Set(const LovePoint& lovePoint, int lovePointMax);
    void Present() override;

  private:
    Ref<LovePointGauge> _parameterGauge;
    Ref<Node> _result;
};

}  // namespace rosarium
