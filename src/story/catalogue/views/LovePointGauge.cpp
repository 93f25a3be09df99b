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
    int64_t a = std::min(pointBeloved, maxPoint), b = std::min(pointLoving, maxPoint);
    _pointBeloved->SetText(std::to_string(a));
    _pointLoving->SetText(std::to_string(b));
    _totalPoint->SetText(std::to_string(a + b));
    _barBeloved->Show(a, maxPoint);
    _barLoving->Show(b, maxPoint);
}

void LovePointGauge::GrowFrom(int pointBeloved, int pointLoving, int maxPoint) {
    auto grow = [maxPoint](Gauge& bar, int from) {
        float shown = bar.Part();
        bar.Show(from, maxPoint);
        bar.MoveTo(shown, 1.2f);
    };
    grow(*_barBeloved, pointBeloved);
    grow(*_barLoving, pointLoving);
}

}  // namespace rosarium
