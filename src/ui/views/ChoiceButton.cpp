/*
 * Shows the chosen text on a label; a tap opens a picker whose answer goes through Choose, the one
 * place where the choice changes.
 */
#include "ui/views/ChoiceButton.h"

#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(ChoiceButton);

void ChoiceButton::Describe(Description& d) {
    d.Field("title", &ChoiceButton::SetTitle)
        .Event("choose", &ChoiceButton::onChoose)
        .Part("label", &ChoiceButton::_label)
        .Has(MEMBERS(ChoiceButton, OnClick));
}

void ChoiceButton::Offer(std::vector<std::string> texts, int chosen) {
    _picker.texts = std::move(texts);
    for (std::string& text : _picker.texts) text = LanguageManager::Instance().LocalizeLayout(text);
    // With −1 the next Choose counts as the first: it sets the label even for the same index as
    // before, and tells nobody.
    _picker.chosen = -1;
    Choose(chosen);
}

void ChoiceButton::Choose(int index) {
    if (index < 0 || index >= int(_picker.texts.size()) || index == _picker.chosen) return;
    _label->SetText(_picker.texts[index]);
    bool isFirst = std::exchange(_picker.chosen, index) < 0;
    if (!isFirst) onChoose(index);
}

Routine<> ChoiceButton::AskPlayer() { Choose(co_await Ask<Picker>(_picker)); }

}  // namespace rosarium
