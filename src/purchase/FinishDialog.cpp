#include "purchase/FinishDialog.h"

#include "purchase/ShowText.h"

namespace rosarium {

REGISTER_COMPONENT(FinishDialog);

void FinishDialog::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(FinishDialog, _message, _changes, _note, _stay, _last, _lastText));
}

void FinishDialog::Fill(const Content& content) {
    SetTitle(LanguageManager::Instance().LocalizeLayout(content.title));
    ShowOrHide(*_message, content.message);
    _changes->Show(content.changes);
    ShowOrHide(*_note, content.note);
    _leadsOn = !content.goOn.empty();
    _stay->SetActive(_leadsOn);
    ShowOrHide(*_lastText, _leadsOn ? content.goOn : "OK");
}

}  // namespace rosarium
