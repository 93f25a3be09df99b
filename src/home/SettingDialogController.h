#pragma once

#include "assets/sound/SoundVolume.h"
#include "core/store/UserConfig.h"
#include "engine/input/Slider.h"
#include "engine/input/Toggle.h"
#include "ui/Modal.h"

namespace rosarium::home {

// On and off, side by side.
class SettingSwitch : public Component {
  public:
    static void Describe(Description& d);

    void Bind(const UserConfig::Flag& setting);

  private:
    Ref<Toggle> _on;
    Ref<Toggle> _off;
};

// Three volumes and four switches. Each change is stored at once.
class SettingDialogController : public Modal {
  public:
    static void Describe(Description& d);

  protected:
    void Start() override;

  private:
    void Bind(Slider& slider, SoundChannelKind kind, void (SoundVolumeBase::*set)(float));

    Ref<Slider> _bgmSlider;
    Ref<Slider> _seSlider;
    Ref<Slider> _voiceSlider;
    Ref<SettingSwitch> _push;
    Ref<SettingSwitch> _effect;
    Ref<SettingSwitch> _message;
    Ref<SettingSwitch> _myPageAvatar;
};

}  // namespace rosarium::home
