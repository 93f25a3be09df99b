/*
 * Fills one dialog for many questions and reports about players, hiding each part that its content
 * leaves empty. Callers use Agrees or Tell, which open it through Ask and wait until it closes.
 * Typed text goes back through a string shared with the caller, not through the answer.
 */
#include "players/PlayerDialog.h"

#include "foundations/LanguageManager.h"
#include "platform/Device.h"
#include "platform/Platform.h"
#include "ui/dialogs/DestroyingButton.h"

namespace rosarium {
namespace {

// Switches the label's whole node off, so an empty text leaves no blank label behind.
void ShowUnlessEmpty(Label& label, const std::string& text) {
    label.SetText(text);
    label.GetNode().SetActive(!text.empty());
}

// An empty key hides the button, and its label then keeps the text it had.
void NameButton(Button& button, const std::string& key) {
    button.GetNode().SetActive(!key.empty());
    if (!key.empty()) button.GetNode().GetBelow<Label>()->SetText(Localize(key));
}

}  // namespace

REGISTER_COMPONENT(PlayerDialog);

void PlayerDialog::Describe(Description& d) {
    Modal::Describe(d);
    d.Field("wells", &PlayerDialog::_wells);
    d.Has(MEMBERS(PlayerDialog, _close, _who, _avatar, _name, _line, _sentence, _quoteWell, _quote, _input,
                  _caution, _note, _gold));
}

void PlayerDialog::Start() {
    Modal::Start();
    // Reads the flag that Fill sets, so a change to it after Start no longer reaches the
    // background.
    ModalUtil::SetBGButtonActive(GetNode(), !_ignoresTapsBeside);
}

void PlayerDialog::Fill(const Content& content) {
    SetTitle(Localize(content.title));
    _close->SetActive(!content.needsAnswer);
    _ignoresTapsBeside = content.ignoresTapsBeside;
    _who->SetActive(content.who.NonEmpty());
    if (content.who) ShowWho(*content.who);

    ShowUnlessEmpty(*_sentence, content.sentence);
    ShowUnlessEmpty(*_caution, content.caution);
    ShowUnlessEmpty(*_note, content.note);
    _quote->SetText(content.quote);
    _quoteWell->SetActive(!content.quote.empty());
    _input->GetNode().SetActive(content.input != nullptr);
    if (content.input) FollowInput(content.input);
    _gold->GetNode().SetActive(content.gold.NonEmpty());
    if (content.gold) _gold->Show({{"GOLD", content.gold->before, content.gold->after}});

    // Without a "yes" the dialog is a report: that button is hidden and the other says CLOSE. With
    // one, the other says CANCEL. A key given in `no` replaces either.
    std::string usualNo = content.yes.empty() ? "CLOSE" : "CANCEL";
    NameButton(*Buttons[No], content.no.empty() ? usualNo : content.no);
    NameButton(*Buttons[Yes], content.yes);
    if (content.destroys) ShowAsDestroying(*Buttons[Yes]);
}

void PlayerDialog::ShowWho(const Who& who) {
    _avatar->Show(who.friend_search_code);
    _name->SetText(who.nickname);
    ShowUnlessEmpty(*_line, who.line);
    for (size_t i = 0; i < _wells.size(); ++i) {
        // Every well is switched on or off: with two facts and three wells, the third is hidden.
        // Facts beyond the number of wells are not shown.
        _wells[i]->SetActive(i < who.facts.size());
        if (i >= who.facts.size()) continue;
        _wells[i]->Find("label")->Get<Label>()->SetText(Localize(who.facts[i].name));
        _wells[i]->Find("value")->Get<Label>()->SetText(who.facts[i].value);
    }
}

void PlayerDialog::FollowInput(std::shared_ptr<std::string> text) {
    _input->SetText(*text);
    // The lambda holds the shared pointer, so the string lives as long as the subscription. The
    // caller keeps a pointer to the same string and reads from it what was typed, whichever button
    // closes the dialog.
    _input->onChanged.Subscribe(*this, [text](const std::string& typed) { *text = typed; });
}

Routine<bool> Agrees(PlayerDialog::Content question) {
    // Every answer other than Yes counts as a refusal.
    co_return co_await Ask<PlayerDialog>(std::move(question)) == PlayerDialog::Yes;
}

Routine<> Tell(PlayerDialog::Content report) { co_await Ask<PlayerDialog>(std::move(report)); }

Routine<> CopyID(std::string id, std::string messageKey) {
    Game::Current().Keep<engine::Platform>().device->SetClipboard(id);
    co_await Tell({.title = "ID_COPY_TITLE", .sentence = Localize(messageKey)});
}

}  // namespace rosarium
