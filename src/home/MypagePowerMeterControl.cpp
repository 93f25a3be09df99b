/*
 * Shows the stamina as a number over its maximum and as a gauge, both set from one value by a
 * single call.
 */
#include "home/MypagePowerMeterControl.h"

#include "core/Const.h"
#include "engine/scene/Description.h"
#include "foundations/Format.h"

namespace rosarium::home {

REGISTER_COMPONENT(MypagePowerMeterControl);

void MypagePowerMeterControl::Describe(Description& d) {
    d.Has(MEMBERS(MypagePowerMeterControl, _powerCounterText, _powerSlider));
}

void MypagePowerMeterControl::SetLessonPower(int64_t stamina) {
    // The stamina is not cut to the maximum: 20 points above it still appear in full in the text.
    _powerCounterText->SetText(Format("{0:N0}/{1}", stamina, Const::MaxStaminaPoint));
    _powerSlider->Show(stamina, Const::MaxStaminaPoint);
}

}  // namespace rosarium::home
