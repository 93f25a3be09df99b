/*
 * Fills the dialog that follows a purchase or use. The title and the second button's text are
 * localized here, while message and note go to ShowOrHide as given; an empty goOn hides the second
 * button.
 */
#include "purchase/FinishDialog.h"

#include "purchase/ShowText.h"

namespace rosarium {

REGISTER_COMPONENT(FinishDialog);

void FinishDialog::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(FinishDialog, _message, _changes, _note, _last, _lastText));
}

void FinishDialog::Fill(const Content& content) {
    SetTitle(LanguageManager::Instance().LocalizeLayout(content.title));
    ShowOrHide(*_message, content.message);
    _changes->Show(content.changes);
    ShowOrHide(*_note, content.note);
    _last->SetActive(!content.goOn.empty());
    _lastText->SetText(LanguageManager::Instance().LocalizeLayout(content.goOn));
}

}  // namespace rosarium
