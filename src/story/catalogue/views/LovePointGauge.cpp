/*
 * Shows two capped values and their sum at once as text, while the bars can lag behind.
 * ShowLovePoint stores what HoldBack and Grow work from, so it has to come before them.
 */
#include "story/catalogue/views/LovePointGauge.h"

#include <algorithm>
#include <string>

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(LovePointGauge);

void LovePointGauge::Describe(Description& d) {
    d.Has(MEMBERS(LovePointGauge, _pointBeloved, _barBeloved, _pointLoving, _barLoving, _totalPoint));
}

void LovePointGauge::ShowLovePoint(int pointBeloved, int pointLoving, int maxPoint) {
    _beloved = std::min(pointBeloved, maxPoint);
    _loving = std::min(pointLoving, maxPoint);
    _max = maxPoint;
    _pointBeloved->SetText(std::to_string(_beloved));
    _pointLoving->SetText(std::to_string(_loving));
    _totalPoint->SetText(std::to_string(_beloved + _loving));
    HoldBack(0, 0);
}

// The gain comes off the capped value: 103 points of 100 with a gain of 5 start at 95, not at 98.
void LovePointGauge::HoldBack(int gainBeloved, int gainLoving) {
    _barBeloved->Show(_beloved - gainBeloved, _max);
    _barLoving->Show(_loving - gainLoving, _max);
}

void LovePointGauge::Grow() {
    _barBeloved->MoveTo(Gauge::PartOf(_beloved, _max));
    _barLoving->MoveTo(Gauge::PartOf(_loving, _max));
}

}  // namespace rosarium
