/*
 * Fills the dialog that follows a purchase. A voice line is optional: without one the balloon is
 * hidden and PlayVoice does nothing.
 */
#include "avatar/rig/BuyResultDialogController.h"

#include "assets/sound/Speak.h"
#include "records/PictureOf.h"

namespace rosarium {

REGISTER_COMPONENT(BuyResultDialogController);

void BuyResultDialogController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(BuyResultDialogController, _faceThumbnail, _balloon, _serif, _changes, _avatarChanges,
                  PlayVoice));
}

void BuyResultDialogController::Fill(const Content& content) {
    _voice = content.voice;
    _faceThumbnail->Show(PictureOf::CharaFace(content.charaCode));
    _balloon->SetActive(_voice.NonEmpty());
    _changes->Show(content.changes);
    _avatarChanges->SetActive(content.offersChange);
    PlayVoice();
}

// Uses the voice that Fill has stored, so it can run again later; Describe lists it among the
// members for the layout.
void BuyResultDialogController::PlayVoice() {
    if (_voice) StartRoutine(Speak(_voice, _serif));
}

}  // namespace rosarium
