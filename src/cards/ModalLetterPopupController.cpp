/*
 * Fills a dialog with a letter's dated title, its text addressed to the player and the sign of its
 * writer, and reads it aloud if the caller wishes. ShowLetter keeps the voice in `_voice` and
 * plays it at once through PlayVoice, which can be called again to repeat it and does nothing
 * while no voice is set.
 */
#include "cards/ModalLetterPopupController.h"

#include <fmt/format.h>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/sound/Speak.h"
#include "foundations/AddressedTo.h"
#include "foundations/UnixTime.h"
#include "records/PictureOf.h"

namespace rosarium {

REGISTER_COMPONENT(ModalLetterPopupController);

void ModalLetterPopupController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(ModalLetterPopupController, _textLetterTitle, _textLetter, _imageSign, _voiceButton,
                  PlayVoice));
}

void ModalLetterPopupController::ShowLetter(const Letter& letter, const std::string& name, bool playsVoice) {
    _textLetterTitle->SetText(UnixTime::GetDayText(letter.ReceiptDate) + " " + letter.title);
    _textLetter->SetText(AddressedTo(letter.text, name));
    (void)StartRoutine(ShowSignature(letter.chara_cd));

    _voiceButton->SetActive(playsVoice && letter.VoiceFlag());
    // Kept apart from the letter, so that a repeat needs nothing but `_voice`.
    if (playsVoice && !letter.voice_cd.empty())
        _voice = Voice{.Code = letter.voice_cd, .Sheet = letter.voice_sheet};
    PlayVoice();
}

void ModalLetterPopupController::PlayVoice() {
    if (_voice) (void)StartRoutine(Speak(_voice));
}

// He signs alike in all his seasons.
Routine<> ModalLetterPopupController::ShowSignature(std::string charaCode) {
    // The texts don't wait for this package; the sign joins them when it is ready.
    co_await PackageSet{PackageTextureChara}.Need();
    _imageSign->Show(PictureOf::LetterSign(CharaMstExtension::GetOriginalCharaCd(charaCode)));
}

}  // namespace rosarium
