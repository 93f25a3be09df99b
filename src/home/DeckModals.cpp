/*
 * Presents a change of deck in two dialogs, a question before it and an announcement after it,
 * both filled from a DeckChange. GetKind works out from the decks before and after what sort of
 * change it is, and that decides the wording and which parts are visible. The second dialog also
 * speaks a line for the card that was set, if it has one.
 */
#include "home/DeckModals.h"

#include "assets/sound/Speak.h"
#include "foundations/LanguageManager.h"

namespace rosarium::home {
namespace {

// The code has to match one of "1" to "15" as text: "3" gives the voice "3129", while "16" or "03"
// gives none. An empty place has rarity 0 and is turned away at once.
Option<Voice> DeckVoiceOf(const DeckCard& card) {
    constexpr int PlayVoiceMinRarity = 1, voicedCharas = 15;
    constexpr auto DeckVoiceSheet = "VOICE_MINIGAME";
    if (card.rarity < PlayVoiceMinRarity) return {};
    for (int chara = 1; chara <= voicedCharas; ++chara) {
        if (card.charaCode == std::to_string(chara))
            return Voice{.Code = card.charaCode + "129", .Sheet = DeckVoiceSheet};
    }
    return {};
}

// With {} for the place, by DeckChange::Kind.
struct DeckWording {
    const char *confirmTitle, *question, *button, *finishTitle, *announcement;
};

const DeckWording& WordingOf(const DeckChange& change) {
    // The rows stand for Remove, Set, Change and Swap. The kind is used as the index, so the rows
    // and the enumerators must keep the same order.
    static constexpr DeckWording wordings[] = {
        {"REMOVE_CONFIRM", "CONFIRM_REMOVE_{}_PARTNER", "TO_REMOVE", "REMOVE_FINISH", "REMOVE_{}_PARTNER"},
        {"SETTING_CONFIRM", "CONFIRM_SETTING_{}_PARTNER", "SET", "SETTING_FINISH", "SET_CARD_{}_PARTNER"},
        {"CHANGE_CONFIRM", "CONFIRM_CHANGE_{}_PARTNER", "CHANGE", "REPLACE_FINISH", "REPLACE_{}_PARTNER"},
        {"CHANGE_CONFIRM", "CONFIRM_REPLACE_PARTNER", "CHANGE", "REPLACE_FINISH", "REPLACE_PARTNER"}};
    return wordings[static_cast<size_t>(change.GetKind())];
}

std::string TextForPlace(const char* key, const DeckChange& change) {
    // The place is put into the key before it is translated, so each place has its own text. The
    // keys for a swap have no {}, and the name is then ignored.
    return Localize(fmt::format(fmt::runtime(key), change.PlaceName()));
}

}  // namespace

REGISTER_COMPONENT(OGSelectConfirmModalController);
REGISTER_COMPONENT(OGCompleteModalController);

DeckChange::Kind DeckChange::GetKind() const {
    // This has to be asked first, because CardAt gives the main place for None and a swap would
    // pass for another kind.
    if (place == SelectState::None) return Kind::Swap;
    // An empty place afterwards is a removal, whatever was there before; only then does the old
    // card tell Set from Change.
    if (after.CardAt(place).IsEmptyCard()) return Kind::Remove;
    return before.CardAt(place).IsEmptyCard() ? Kind::Set : Kind::Change;
}

void OGSelectConfirmModalController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(OGSelectConfirmModalController, _beforeCharaControl, _afterCharaControl, _changeImage,
                  _replaceImage, _announceText, _confirmButtonText, _statusPanel, _beforeCharm, _afterCharm));
}

void OGSelectConfirmModalController::Fill(const DeckChange& change) {
    using enum DeckChange::Kind;
    const DeckWording& wording = WordingOf(change);
    SetTitle(Localize(wording.confirmTitle));
    _announceText->SetText(TextForPlace(wording.question, change));
    _confirmButtonText->SetText(Localize(wording.button));

    DeckChange::Kind kind = change.GetKind();
    // Both sides are filled even if one is hidden next. For a swap both calls give the main place,
    // so the main partner before and after is shown.
    _beforeCharaControl->UpdateContent(change.before.CardAt(change.place));
    _beforeCharaControl->GetNode().SetActive(kind != Set);
    _afterCharaControl->UpdateContent(change.after.CardAt(change.place));
    _afterCharaControl->GetNode().SetActive(kind != Remove);
    _changeImage->SetActive(kind == Change);
    _replaceImage->SetActive(kind == Swap);

    // A swap keeps both cards and so the same total, and there is no difference to show.
    _statusPanel->SetActive(kind != Swap);
    _beforeCharm->SetText(WithCommas(change.before.TotalParameter()));
    _afterCharm->SetText(WithCommas(change.after.TotalParameter()));
}

void OGCompleteModalController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(OGCompleteModalController, _cardPanel, _afterCharaControl, _voiceIcon, _announceText,
                  _statusPanel, _charmText, CallVoice));
}

void OGCompleteModalController::Fill(const DeckChange& change) {
    const DeckWording& wording = WordingOf(change);
    SetTitle(Localize(wording.finishTitle));
    _announceText->SetText(TextForPlace(wording.announcement, change));

    bool isSwap = change.GetKind() == DeckChange::Kind::Swap;
    _statusPanel->SetActive(!isSwap);
    _charmText->SetText(WithCommas(change.after.TotalParameter()));

    // A swap has no single new card, and a removal leaves an empty one; either way the panel is
    // hidden and no voice is found.
    DeckCard card = isSwap ? DeckCard() : change.after.CardAt(change.place);
    _cardPanel->SetActive(!card.IsEmptyCard());
    _afterCharaControl->UpdateContent(card);
    // The voice is stored because CallVoice reads it from there, both now and when it is called
    // again later.
    _voice = DeckVoiceOf(card);
    _voiceIcon->SetActive(bool(_voice));
    if (_voice) CallVoice();
}

// The voice runs on its own: nothing waits for it, and its handle is not kept.
void OGCompleteModalController::CallVoice() { (void)StartRoutine(Speak(_voice)); }

}  // namespace rosarium::home
