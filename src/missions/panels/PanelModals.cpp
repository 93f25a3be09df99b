/*
 * Fills the two dialogs of a task: one tells what it asks for, the other celebrates its reward.
 * The second picks title, keeper and sound by occasion and by whether the task is a daily one. Its
 * celebration runs as a routine beside the open dialog, first the sound and then the keeper's
 * voice, and Close has to end it.
 */
#include "missions/panels/PanelModals.h"

#include <optional>

#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Speak.h"
#include "core/CoreManager.h"
#include "missions/panels/PanelmissionDatabase.h"

namespace rosarium::missions {
namespace {

// Boards have their keeper, and daily tasks have theirs.
constexpr auto PanelMissionCharaCode = "12";
constexpr auto DailyMissionCharaCode = "11";

// The portrait in PanelClearModal uses the same CharaCode, so that face and voice belong to one
// keeper.
Voice KeepersLine(bool isDaily) {
    if (isDaily) return {.Code = "11320", .Sheet = "VOICE_COMMON_8", .CharaCode = DailyMissionCharaCode};
    return {.Code = "12250", .Sheet = "VOICE_COMMON", .CharaCode = PanelMissionCharaCode};
}

}  // namespace

REGISTER_COMPONENT(PanelInfoModal);
REGISTER_COMPONENT(PanelClearModal);

void PanelInfoModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(PanelInfoModal, _label, _panelDescription, _presentIcon, _presentText, _actionButton,
                  _buttonText));
}

void PanelInfoModal::Fill(const Content& content) {
    using namespace PanelmissionDatabase;
    _label->Show(PictureIn(content.boardCode, "mission"));
    _panelDescription->SetText(content.description);
    _presentIcon->Show(RewardOf(content.present));
    _presentText->SetText(
        Localize("PANELMISSION_PANEL_INFO_PRESENT_TEXT", GetDisplayPresentName(content.present)));
    // An empty name hides the whole button, so the player can only close the dialog.
    _actionButton->SetActive(!content.buttonName.empty());
    _buttonText->SetText(content.buttonName);
}

void PanelClearModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(PanelClearModal, _congratulationImage, _charaIcon, _charaMessage, _presentIcon,
                  _presentText));
}

void PanelClearModal::Fill(const Content& content) {
    using namespace PanelmissionDatabase;
    // Indexed by the value of Occasion, so both orders must agree: LookedAtAgain is 0 and takes
    // the "RECEIVED" title, Received is 1 and takes "CLEAR", Completed is 2 and takes "COMPLETE".
    constexpr const char* titles[] = {"PANELMISSION_RECEIVED_TITLE", "PANELMISSION_CLEAR_TITLE",
                                      "PANELMISSION_COMPLETE_TITLE"};
    SetTitle(Localize(titles[int(content.occasion)]));
    _congratulationImage->Show(PictureIn(content.boardCode, "congratulation"));
    _charaIcon->Show(PackageTextureChara,
                     KeepersLine(content.isDaily).CharaCode + "/thumbnail/minichara.png");
    _charaMessage->SetText(content.message);
    _presentIcon->Show(RewardOf(content.present));
    _presentText->SetText(
        Localize("PANELMISSION_PANEL_CLEAR_PRESENT_TEXT", GetDisplayPresentName(content.present)));
    // A reward looked at again stays silent. Otherwise the handle is kept, because Close needs it.
    if (content.occasion != Occasion::LookedAtAgain)
        _celebrating = StartRoutine(Celebrate(content.occasion, content.isDaily));
}

Routine<> PanelClearModal::Celebrate(Occasion occasion, bool isDaily) {
    co_await NextFrame();  // it is in sight, and the tap before it has been heard
    {
        // A board is completed only once: no hasty second tap takes that away.
        std::optional<InputPause> pause;
        // For a single reward the optional stays empty and input goes on. The inner braces end the
        // pause once the sound is over, before the keeper speaks.
        if (occasion == Occasion::Completed) pause.emplace();
        co_await PlayPresentReceiveSE();
    }
    co_await Speak(KeepersLine(isDaily));
}

// Returns only when the cue has ended, which is what holds back the voice in Celebrate.
Routine<> PanelClearModal::PlayPresentReceiveSE() {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    sound.Stop(SoundChannelKind::Se);
    sound.Play(SoundChannelKind::Se, PresentReceiveSESheetAndCue, false);
    co_await Until([&] { return !sound.IsPlaying(SoundChannelKind::Se, PresentReceiveSESheetAndCue); });
}

void PanelClearModal::Close() {
    // The routine has to stop before the sound does. Otherwise the silence would end the wait in
    // PlayPresentReceiveSE, and the keeper would begin to speak after the dialog is gone.
    _celebrating.Stop();
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    sound.Stop(SoundChannelKind::Se, PresentReceiveSESheetAndCue, false);
    sound.Stop(SoundChannelKind::Voice);
    Modal::Close();
}

}  // namespace rosarium::missions
