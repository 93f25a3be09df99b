/*
 * Sets up the closing dialog of a change of clothes or room. The avatar type decides whether a
 * doll is loaded, and the voice and mission mode decide which other parts are seen.
 */
#include "avatar/rig/FinishChangeAvatarDialogController.h"

#include "assets/sound/Speak.h"
#include "avatar/rig/AvatarConfig.h"
#include "records/PictureOf.h"

namespace rosarium {

REGISTER_COMPONENT(FinishChangeAvatarDialogController);

void FinishChangeAvatarDialogController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(FinishChangeAvatarDialogController, _dispFinishAvatarPanel, _avatarController,
                  _faceThumbnail, _balloon, _voiceMessage, _missionButtons, _anywhere));
}

void FinishChangeAvatarDialogController::Fill(const Content& content) {
    // The data must be set even for a room, where no doll is loaded, because it is dereferenced at
    // once.
    const AvatarDataManager& data = *content.data;
    _dispFinishAvatarPanel->SetActive(content.avatarType != AvatarConfig::RoomAvatarType);
    if (content.avatarType == AvatarConfig::MyAvatarType) _avatarController->LoadMyAvatar(data);
    if (content.avatarType == AvatarConfig::PartnerAvatarType) _avatarController->LoadPartnerAvatar(data);

    _faceThumbnail->Show(
        PictureOf::CharaFace(content.charaCode.empty() ? data.SpeakingCharaCd() : content.charaCode));
    _balloon->SetActive(content.voice.NonEmpty());
    if (content.voice) StartRoutine(Speak(content.voice, _voiceMessage));

    // Exactly one of the two is active, so a tap anywhere can't end the dialog in mission mode.
    _missionButtons->SetActive(content.isMissionMode);
    _anywhere->SetActive(!content.isMissionMode);
}

}  // namespace rosarium
