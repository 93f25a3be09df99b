#include "ui/dialogs/MessageDialog.h"

#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(MessageDialog);
REGISTER_COMPONENT(ConfirmDialog);

void MessageDialog::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(MessageDialog, _message));
}

void MessageDialog::Fill(const Content& content) {
    auto localized = [](const std::string& text) { return LanguageManager::Instance().LocalizeLayout(text); };
    SetTitle(localized(content.title));
    _message->SetText(localized(content.message), content.align);
    if (content.isClosable) ModalUtil::GetCloseButton(GetNode())->GetNode().SetActive(true);
    // The last button is the one that goes on.
    auto name = [&](const Ref<Button>& button, const std::string& text) {
        if (!text.empty()) button->GetNode().GetBelow<Label>()->SetText(localized(text));
    };
    name(Buttons.back(), content.yes);
    name(Buttons.front(), content.no);

    // A message ends with its ivory button, unless it leads on.
    Node& leading = Buttons.back()->GetNode();
    if (content.yes.empty() || leading.IsActive()) return;
    leading.SetActive(true);
    Buttons.front()->GetNode().SetActive(false);
}

}  // namespace rosarium
