/*
 * Shows the points gained as a gauge that grows once the view is presented. Set fills the gauge
 * and holds the gains back, so it has to run before Present, which lets the gauge grow.
 */
#include "story/catalogue/complete/LovePointView.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(LovePointView);

void LovePointView::Describe(Description& d) {
    InformationView::Describe(d);
    d.Has(MEMBERS(LovePointView, _parameterGauge, _result));
}

void LovePointView::Set(const LovePoint& lovePoint, int lovePointMax) {
    // Both calls take B before A.
    _parameterGauge->ShowLovePoint(lovePoint.B, lovePoint.A, lovePointMax);
    _parameterGauge->HoldBack(lovePoint.GainB, lovePoint.GainA);
}

void LovePointView::Present() {
    // The base version plays the page's voice, which would be lost without this call.
    InformationView::Present();
    CoreManager::Instance().Sound().Play(SoundChannelKind::Se, "BUILDIN_SE/2014", false);
    _parameterGauge->Grow();
    Tween(*_result).Scale(1.12f, 0.18f).Scale(1, 0.3f, Ease::OutBack).Play();
}

}  // namespace rosarium
