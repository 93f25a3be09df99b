/*
 * Fills the three dialogs around the choice of a partner: the question before it, the greeting
 * after it, and the greeting used in the tutorial. Each Fill turns a character record into a face
 * picture and localized text. The two greetings also start a routine that speaks a line and is
 * handed the info label. The greeting after the choice keeps its own copy of the character,
 * because sharing comes later, at a tap, and builds its picture and text from that copy.
 */
#include "home/PartnerModals.h"

#include <charconv>

#include "assets/sound/Speak.h"
#include "core/services/AppShareSheet.h"
#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "records/PictureOf.h"
#include "ui/InputPause.h"

namespace rosarium::home {
namespace {

// Pictures to share lie under the plain number of a character.
std::string ShareImageFolder(std::string_view charaCode) {
    // The whole code has to be a number, and leading zeros fall away: "0012" gives "12". With
    // "12a" the parse stops before the "a", so end is not the end of the text and the folder is
    // "1". Empty text and a number too large for 32 bits also give "1".
    int32_t number = 0;
    auto [end, error] = std::from_chars(charaCode.data(), charaCode.data() + charaCode.size(), number);
    bool isNumber = error == std::errc() && end == charaCode.data() + charaCode.size();
    return std::to_string(isNumber ? number : 1);
}

}  // namespace

REGISTER_COMPONENT(ChangePartnerConfirmModalController);
REGISTER_COMPONENT(ChangePartnerCompleteModalController);
REGISTER_COMPONENT(TutorialChangePartnerCompleteModalController);

void ChangePartnerConfirmModalController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(ChangePartnerConfirmModalController, _charaThumbnailImage, _charaInfoText, _confirmText,
                  _nonInterrputionAttentionText, _continueButtonText, _interruptionComponents,
                  _nonInterruptionComponents));
}

void ChangePartnerConfirmModalController::Fill(const Content& content) {
    const Chara& chara = content.chara;
    // The suffix chooses between two sets of texts: with "2" the title key becomes
    // CHANGE_PARTNER_CONFIRM_TITLE2. A new key of this kind needs both forms.
    std::string season = chara.IsAfterSeason2() ? "2" : "";
    SetTitle(Localize("CHANGE_PARTNER_CONFIRM_TITLE" + season, chara.chara_name));
    _confirmText->SetText(Localize("CHANGE_PARTNER_CONFIRM_MESSAGE" + season, chara.chara_name));
    _charaThumbnailImage->Show(PictureOf::CharaFace(chara.chara_cd));
    _charaInfoText->SetText(chara.description + "\n" + chara.attribute + "\n" + chara.chara_fullname);

    std::string note = Localize("CHARA_CHANGE_ATTENTION_MESSAGE_NONINTERRUPTION");
    if (!content.isInTutorial) note += "\n" + Localize("CHARA_CHANGE_LOVE_IS_KEPT");
    _nonInterrputionAttentionText->SetText(note);

    // In the tutorial a route counts as not interrupted, whatever the character's data says. Both
    // nodes below are set from this one flag, so exactly one of them is active after Fill.
    bool isInterrupted = !content.isInTutorial && chara.hasInterruptionData();
    _interruptionComponents->SetActive(isInterrupted);
    _nonInterruptionComponents->SetActive(!isInterrupted);
    _continueButtonText->SetText(Localize("CHARA_CHANGE_CONFIRM_CONTINUE_BUTTON", chara.currentChapterNo));
}

void ChangePartnerCompleteModalController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(ChangePartnerCompleteModalController, _charaThumbnailImage, _charaInfoText, _completeText,
                  _cardObject, _cardThumbnailImage, _cardInfoText, _nextButtonText, _capture, OnClickShare));
}

void ChangePartnerCompleteModalController::Fill(const Content& content) {
    // Kept for OnClickShare, which runs after this call, when the content passed in may be gone.
    _chara = content.chara;
    _charaThumbnailImage->Show(PictureOf::CharaFace(_chara.chara_cd));
    _completeText->SetText(Localize(content.isInTutorial ? "CHARA_CHANGE_COMPLETE_MODAL_MESSAGE1"
                                                         : "CHARA_CHANGE_COMPLETE_MODAL_MESSAGE2",
                                    _chara.chara_name));
    _nextButtonText->SetText(Localize(content.isInTutorial ? "GO_TO_NEXT" : "GOTO_MYPAGE"));
    (void)StartRoutine(Speak(_chara.select.selected_voice.ToVoice(), _charaInfoText));

    // The node is switched before the return, so a greeting without a card hides it, and the card
    // is not read when there is none.
    _cardObject->SetActive(bool(content.card));
    if (!content.card) return;
    _cardThumbnailImage->Show({RewardKind::Card, content.card->card_cd});
    _cardInfoText->SetText(
        Localize("CHARA_CHANGE_COMPLETE_CARD_INFO", content.card->name, content.card->rarity));
}

Routine<> ChangePartnerCompleteModalController::OnClickShare() {
    // Lives as long as the routine, so it also ends at the early return below.
    InputPause pause;
    PictureFile visual = PictureOf::CharaVisual(ShareImageFolder(_chara.chara_cd));
    // The visual is awaited first, because the capture is made from the loaded picture. What comes
    // back is a file name, and an empty one ends the routine with nothing shared.
    std::string file = _capture->Capture(co_await visual.Load());
    if (file.empty()) co_return;
    const char* text =
        _chara.IsAfterSeason2() ? "SNS_SHARING_CHANGE_PARTNER_COMMON" : "SNS_SHARING_CHANGE_PARTNER";
    AppShareSheet::ShareImage(Localize(text, _chara.chara_name), file);
}

void TutorialChangePartnerCompleteModalController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(TutorialChangePartnerCompleteModalController, _charaThumbnailImage, _charaInfoText));
}

void TutorialChangePartnerCompleteModalController::Fill(const Chara& guide) {
    _charaThumbnailImage->Show(PictureOf::CharaFace(guide.chara_cd));
    // The face follows the guide that was passed in, but voice code and sheet come from the
    // configuration. Another guide would therefore still speak this same line.
    Voice line{.Code = ChangePartnerConfig::TutorialVoiceCd,
               .Sheet = ChangePartnerConfig::TutorialVoiceSheet,
               .MessageText = Localize("CHARA_CHANGE_TUTORIAL_COMPLETE_MODAL_CHARA_MESSAGE",
                                       UserConfig::PlayerName.Get())};
    (void)StartRoutine(Speak(line, _charaInfoText));
}

}  // namespace rosarium::home
