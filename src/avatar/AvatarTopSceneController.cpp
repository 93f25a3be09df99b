/*
 * Shows the player's room with her name and charm, lets the partner speak, and opens the other
 * avatar screens. BuildRoutine fills _avatarDataManager and _voiceMst, which the voices, the
 * saving and the sharing then use, so it has to come before them. It also makes the missing
 * pictures of saved outfits, after the room itself has been loaded.
 */
#include "assets/sound/Speak.h"
#include "avatar/OutfitList.h"
#include "avatar/rig/AvatarApiLoadService.h"
#include "avatar/rig/AvatarConfig.h"
#include "avatar/rig/AvatarRoomThumbnailCapture.h"
#include "avatar/rig/AvatarVoiceConfig.h"
#include "core/IUIManager.h"
#include "core/services/AppShareSheet.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "records/UserStatus.h"
#include "ui/shell/FooterController.h"

namespace rosarium::avatar {
namespace {

// The player's room, and the ways to all that she can do with it.
class AvatarTopSceneController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(AvatarTopSceneController, _room, _buttons, _playerName, _charmValueText, _balloon,
                      _voiceMessage, SetButtonVisible));
        d.Has(MEMBERS(AvatarTopSceneController, OnClickMyClothes, OnClickPartnerClothes, OnClickRoomClothes,
                      OnClickCloset, OnClickSell, OnClickSave, OnClickShare));
    }

  private:
    ScreenPlan Plan() override {
        return AvatarApiLoadService::Plan()
            .User("outfit/list")
            .Master("voice/mst")
            .Footer()
            .Tutorial(FirstUse::AvatarTop);
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        _avatarDataManager = AvatarDataManager(replies);
        _voiceMst = VoiceMaster(replies["voice/mst"]);
        _playerName->SetText(_avatarDataManager.Nickname + Localize("PLAYER_ROOM"));
        _charmValueText->SetText(WithCommas(UserStatus(replies).avatar_point));
        co_await _room->LoadAllAvatar(_avatarDataManager);
        co_await RestoreAvatarRoomThumbnail(replies.As<OutfitList>("outfit/list"));
    }

    // Outfits that were saved on another device have no picture on this one.
    Routine<> RestoreAvatarRoomThumbnail(OutfitList outfits) {
        // Goes one by one, waiting for each picture before the next outfit. The list is held by
        // value, so it lives on in the routine while a capture is awaited.
        for (const OutfitList::Outfit& outfit : outfits.outfitList) {
            if (AvatarRoomThumbnailCapture::Exists(outfit.userAvatarOutfitID)) continue;
            // The outfit is captured from a manager of its own; _avatarDataManager keeps
            // describing the room on the screen.
            AvatarDataManager room = outfit.Room(_avatarDataManager);
            co_await AvatarRoomThumbnailCapture::Capture(GetNode(), room, outfit.userAvatarOutfitID);
        }
    }

    void Opened() override { StartRoutine(PlayVoices()); }

    Routine<> PlayVoices() {
        // Without a chosen partner nobody speaks, and the balloon is not touched.
        if (!_avatarDataManager.HasChosenPartner()) co_return;
        // Picks again after every pause and ends when no voice is found for this partner. As long
        // as there is one, the loop runs on with the routine.
        while (Option<Voice> voice = AvatarVoiceConfig::Pick(_voiceMst, _avatarDataManager.AvatarCharaCd)) {
            _balloon->SetActive(true);
            co_await Speak(voice, _voiceMessage);
            co_await Seconds(AvatarConfig::VoiceInterval);
        }
    }

    void OnClickMyClothes() { OpenScene("MyAvatarClothesScene"); }
    void OnClickPartnerClothes() { OpenScene("PartnerAvatarClothesScene"); }
    void OnClickRoomClothes() { OpenScene("RoomAvatarClothesScene"); }
    void OnClickCloset() { OpenScene("AvatarClosetScene"); }
    void OnClickSell() { OpenScene("AvatarSellScene"); }

    Routine<> OnClickSave() {
        {
            // The inner braces end the pause before the next scene is opened. The picture is taken
            // first, while this screen's node is still there to capture from.
            InputPause pause;
            co_await AvatarRoomThumbnailCapture::CaptureTemp(GetNode(), _avatarDataManager);
        }
        OpenScene("AvatarLoadScene");
    }

    Routine<> OnClickShare() {
        InputPause pause;
        // The share sheet opens only if the capture succeeded, since it reads the picture from the
        // temporary path.
        if (co_await AvatarRoomThumbnailCapture::CaptureShare(GetNode(), _avatarDataManager))
            AppShareSheet::ShareImage(Localize("SNS_SHARING_AVATAR"),
                                      AvatarRoomThumbnailCapture::GetTempSavePath());
    }

    void SetButtonVisible() {
        // Switches between shown and hidden on each call. The footer, where there is one, is set
        // from the new state of the buttons, so both appear and vanish together.
        _buttons->SetActive(!_buttons->IsActive());
        if (FooterController* footer = UIManager::Instance().Footer())
            footer->SetActive(_buttons->IsActive());
    }

    AvatarDataManager _avatarDataManager;
    VoiceMaster _voiceMst;
    Ref<AvatarView> _room;
    Ref<Node> _buttons;
    Ref<Label> _playerName;
    Ref<Label> _charmValueText;
    Ref<Node> _balloon;
    Ref<Label> _voiceMessage;
};
REGISTER_COMPONENT(AvatarTopSceneController);

}  // namespace
}  // namespace rosarium::avatar
