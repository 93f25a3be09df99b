/*
 * Lets the player choose the partner's character, saves the choice and then records the tutorial
 * as seen. The base class opens the overlay and turns its pages; before the first page,
 * SetSaveAvatar supplies the saving routine and fills the buttons. The choice goes into the base's
 * character code, so later voice lines are spoken by the chosen one. Next stays locked on the
 * choice page until a button is pressed.
 */
#include "assets/packages/Packages.h"
#include "core/net/Masters.h"
#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"
#include "tutorial/ChooseFirstPartner.h"
#include "tutorial/TutorialControllerBase.h"
#include "ui/InputPause.h"

namespace rosarium {
namespace {

class TutorialAvatarPrinceController : public TutorialControllerBase {
  public:
    static void Describe(Description& d) {
        TutorialControllerBase::Describe(d);
        d.Has(MEMBERS(TutorialAvatarPrinceController, _charaButtons, _textCharaName, _chosen, _avatarImage,
                      OnCharaButton));
    }

    void SetSaveAvatar(SaveAvatarDelegate saveAvatar) {
        _saveAvatar = std::move(saveAvatar);
        // Codes follow the order of the children, starting at 1, so reordering the buttons in the
        // layout changes whom they stand for.
        for (int code = 1; auto& button : _charaButtons->Children()) {
            ShowAvatarImage(*button->GetBelow<Picture>(true), code++);
        }
        // Not waited for: the pages can show while the names load.
        StartRoutine(LoadNames());
    }

  private:
    static constexpr int choicePage = 1;
    static constexpr int firstOfSecondSheet = 13;

    static void ShowAvatarImage(Picture& picture, int charaCode) {
        picture.Show(PackageTextureChara, fmt::format("{}/thumbnail/avatar.png", charaCode));
    }

    Routine<> LoadNames() { co_await Masters::Load<CharaMst>(); }

    void ShowModal() override {
        // The base sets the usual label of the button, so it has to run before the label is
        // replaced below. Pages count from 0, which makes the choice page the second.
        TutorialControllerBase::ShowModal();
        bool chooses = Page() == choicePage;
        _charaButtons->SetActive(chooses);
        _textCharaName->GetNode().SetActive(Page() >= choicePage);
        _next->SetInteractable(!chooses);
        if (chooses) _next->GetNode().GetBelow<Label>()->SetText(Localize("TUTORIAL_CHOOSE"));
    }

    void OnCharaButton(int charaCode) {
        _characterCode = charaCode;
        _next->SetInteractable(true);
        for (int code = 1; auto& button : _charaButtons->Children()) {
            button->Find("selected")->SetActive(code++ == charaCode);
        }
        // Without a record the text stays as it was; the choice counts all the same.
        if (auto chara = Masters::Find<CharaMst>(std::to_string(charaCode))) {
            _textCharaName->SetText(chara->chara_fullname);
        }
    }

    Routine<> LastModal() override {
        // Held to the end of the routine, across both the saving and the base's recording.
        InputPause pause;
        // Comes before the recording: if saving fails, this routine does not go on, and the
        // tutorial is not marked as seen.
        co_await _saveAvatar(std::to_string(_characterCode));
        _chosen->SetActive(true);
        ShowAvatarImage(*_avatarImage, _characterCode);
        // Characters 1 to 12 use the first sheet, later ones the second. For 13 the voice code
        // becomes "13008".
        Say(_characterCode < firstOfSecondSheet ? "VOICE_STORY" : "VOICE_STORY_4", AvatarVoiceID);
        co_await TutorialControllerBase::LastModal();
    }

    SaveAvatarDelegate _saveAvatar;
    Ref<Node> _charaButtons;  // the first is character 1
    Ref<Label> _textCharaName;
    Ref<Node> _chosen;
    Ref<Picture> _avatarImage;
};
REGISTER_COMPONENT(TutorialAvatarPrinceController);

}  // namespace

Routine<> ChooseFirstPartner(bool forceOpen, SaveAvatarDelegate saveAvatar) {
    // The delegate is captured by value because this function returns before the overlay opens.
    // The cast needs the layout of this tutorial to hold the class above.
    return TutorialControllerBase::ForceOpenModal(
        FirstUse::AvatarPrince, forceOpen, [saveAvatar](auto& overlay) {
            static_cast<TutorialAvatarPrinceController&>(overlay).SetSaveAvatar(saveAvatar);
        });
}

}  // namespace rosarium
