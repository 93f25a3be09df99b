/*
 * Draws one task of a grid as a picture with overlays for its state. Each view model sets the
 * overlays at once, while the picture is either loaded afresh or, when it is the one already
 * shown, faded to its new opacity.
 */
#include "missions/panels/PanelmissionGridViewCell.h"

#include "missions/panels/PanelmissionDatabase.h"

namespace rosarium::missions {

REGISTER_COMPONENT(PanelmissionGridViewCell);

void PanelmissionGridViewCell::Describe(Description& d) {
    d.Has(MEMBERS(PanelmissionGridViewCell, _image, _blink, _complete, _notActiveTextObject));
}

void PanelmissionGridViewCell::Start() {
    constexpr float halfBlink = 1.25f;
    Tween(_blink->GetNode()).Fade(0.2f, halfBlink).Fade(1, halfBlink).Loop().Play();
}

void PanelmissionGridViewCell::UpdateContent(const PanelmissionGridViewModel& vm) {
    bool hasTask = !vm.picture.empty();
    Get<Button>()->SetInteractable(hasTask && vm.state != PanelState::NotActive);
    _image->GetNode().SetActive(hasTask);
    _notActiveTextObject->SetActive(vm.state == PanelState::NotActive);
    _blink->GetNode().SetActive(vm.state == PanelState::Waiting);
    _complete->GetNode().SetActive(vm.state == PanelState::Received);

    float alpha = vm.coversPicture && vm.state == PanelState::Received ? 0 : 1;
    std::string picture = vm.folder + "/" + vm.picture;
    // A fade still running from an earlier update would go on changing the alpha that is chosen
    // here.
    _uncovering.Stop();
    // The exchange stores the new path and gives back the old one. Equal paths mean that only the
    // state can have changed the look, so nothing is loaded again.
    if (std::exchange(_shownPicture, picture) == picture) {
        _uncovering = Tween(_image->GetNode()).Fade(alpha, 0.5f).Play();
    } else if (hasTask) {
        _image->SetAlpha(alpha);
        LoadPictures(vm);
    }
}

void PanelmissionGridViewCell::LoadPictures(const PanelmissionGridViewModel& vm) {
    using PanelmissionDatabase::PictureIn;
    _image->Show(PictureIn(vm.folder, "panels/" + vm.picture));
    _blink->Show(PictureIn(vm.folder, "receive_frame"));
    _complete->Show(PictureIn(vm.folder, "completed_frame"));
}

}  // namespace rosarium::missions
