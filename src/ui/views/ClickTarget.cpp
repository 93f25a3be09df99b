/*
 * Turns a tap into onClick, either at once or after the click sound and a fixed wait.
 */
#include "ui/views/ClickTarget.h"

#include "engine/scene/Description.h"
#include "ui/views/SoundManager.h"

namespace rosarium {

REGISTER_COMPONENT(ClickTarget);

void ClickTarget::Describe(Description& d) {
    d.Field("sounds", &ClickTarget::_doPlayClickSound)
        .Field("once", &ClickTarget::_once)
        .Event("click", &ClickTarget::onClick);
}

void ClickTarget::OnClick(const Touch&) {
    // Noted at the tap, not after the wait, so a second tap during the sound is already ignored
    // when `once` is set.
    if (std::exchange(_fired, true) && _once) return;
    if (!_doPlayClickSound) return onClick();
    (void)StartRoutine(FireAfterSound());
}

Routine<> ClickTarget::FireAfterSound() {
    SoundManager::PlayButtonSE(true);
    co_await Seconds(WaitSeconds);
    onClick();
}

}  // namespace rosarium
