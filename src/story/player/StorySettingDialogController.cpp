/*
 * Fills the sliders of the reading menu from the context of the running story and passes each move
 * straight back to it, the text speed also to the user's config. The handlers hold the context and
 * its volume by reference, so both have to outlive the dialog. Every call of SetContext subscribes
 * again, so call it once per dialog.
 */
#include "story/player/StorySettingDialogController.h"

#include "assets/sound/SoundVolume.h"
#include "core/store/UserConfig.h"
#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(StorySettingDialogController);

void StorySettingDialogController::Describe(Description& d) {
    Modal::Describe(d);
    d.Part("_exit", &StorySettingDialogController::_exitButtonText)
        .Has(MEMBERS(StorySettingDialogController, _bgmVolume, _seVolume, _voiceVolume, _textSpeed));
}

void StorySettingDialogController::SetContext(NovelContext& context, const std::string& exitText) {
    auto connect = [&](Slider& slider, float value, std::function<void(float)> set) {
        // Set before the handler is subscribed, so filling in the dialog changes nothing.
        slider.SetValue(value, false);
        slider.onChanged.Subscribe(*this, std::move(set));
    };
    SoundVolumeBase& volume = context.SoundSystem.Volume();
    connect(*_bgmVolume, volume.Bgm(), [&volume](float value) { volume.SetBgm(value); });
    connect(*_seVolume, volume.Se(), [&volume](float value) { volume.SetSe(value); });
    connect(*_voiceVolume, volume.Voice(), [&volume](float value) { volume.SetVoice(value); });
    connect(*_textSpeed, float(context.Speed), [&context](float value) {
        context.SetTextSpeed(int(value));
        // Keeps what the context made of the number, not the slider's own value.
        UserConfig::StoryTextSpeed.Set(int(context.Speed));
    });
    _exitButtonText->SetText(Localize(exitText));
}

}  // namespace rosarium
