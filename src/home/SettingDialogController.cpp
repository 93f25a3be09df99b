/*
 * Ties the sliders and switches of the settings dialog to the stored values. Start first shows the
 * present value of each control and then subscribes to its changes, which go straight to the
 * volume or the flag. There is no step that confirms or takes back.
 */
#include "home/SettingDialogController.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"

namespace rosarium::home {

REGISTER_COMPONENT(SettingSwitch);
REGISTER_COMPONENT(SettingDialogController);

void SettingSwitch::Describe(Description& d) { d.Has(MEMBERS(SettingSwitch, _on, _off)); }

// Their group keeps one of the two on, so one tells it all.
void SettingSwitch::Bind(const UserConfig::Flag& setting) {
    (setting.Get() ? _on : _off)->SetOn(true);
    // Subscribed after the SetOn above, so showing the stored value does not write it back. The
    // flag is held by reference and has to outlive this switch.
    _on->onChanged.Subscribe(*this, [&setting](bool isOn) { setting.Set(isOn); });
}

void SettingDialogController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(SettingDialogController, _bgmSlider, _seSlider, _voiceSlider, _push, _effect, _message,
                  _myPageAvatar));
}

void SettingDialogController::Start() {
    Modal::Start();
    Bind(*_bgmSlider, SoundChannelKind::Bgm, &SoundVolumeBase::SetBgm);
    Bind(*_seSlider, SoundChannelKind::Se, &SoundVolumeBase::SetSe);
    Bind(*_voiceSlider, SoundChannelKind::Voice, &SoundVolumeBase::SetVoice);
    _push->Bind(UserConfig::StaminaPushNotificationFlg);
    _effect->Bind(UserConfig::MinigameEffectFlg);
    _message->Bind(UserConfig::FixedPhraseMessageDispFlg);
    _myPageAvatar->Bind(UserConfig::MyPageAvatarDispFlg);
}

void SettingDialogController::Bind(Slider& slider, SoundChannelKind kind,
                                   void (SoundVolumeBase::*set)(float)) {
    SoundVolumeBase& volume = CoreManager::Instance().Sound().Volume();
    slider.SetValue(volume.GetVolume(kind), false);
    // The volume is captured by reference and the setter by copy, as the parameter ends with this
    // call. The kind serves for reading and the setter for writing, so a caller must pass two that
    // name the same channel.
    slider.onChanged.Subscribe(*this, [&volume, set](float value) { (volume.*set)(value); });
}

}  // namespace rosarium::home
