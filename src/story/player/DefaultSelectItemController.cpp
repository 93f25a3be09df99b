/*
 * Shows a question and takes the answer in two steps, a pick and its confirmation.
 * SetSelectItemData makes a toggle for each answer, and Appear fades them in before they take
 * taps. A pick sets _selectedIndex, which ShowSelection turns into dimmed answers and an open
 * confirmation. CancelSelection empties it again, while ConfirmSelection runs Leave, which reports
 * the index and destroys the node.
 */
#include "story/player/DefaultSelectItemController.h"

#include "assets/sound/ISoundSubSystem.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(DefaultSelectItemController);

void DefaultSelectItemController::Describe(Description& d) {
    d.Field("item", &DefaultSelectItemController::_item)
        .Has(MEMBERS(DefaultSelectItemController, _icon, _message, _items, _confirmation, CancelSelection,
                     ConfirmSelection));
}

void DefaultSelectItemController::SetSelectItemData(const DefaultSelectItemData& texts,
                                                    std::function<void(size_t)> onItemSelected) {
    // Without a character the face "0" is looked up; if no sprite is found, the icon is hidden.
    SpriteRef face = GetGame().Keep<Layouts>().FindSprite("ZOR_story_face_" + texts.CharaCode.GetOrElse("0"));
    _icon->SetSprite(face);
    _icon->GetNode().SetActive(bool(face));
    _message->SetText(texts.Message);
    for (const std::string& text : texts.Items) AddItem(text);
    _onItemSelected = std::move(onItemSelected);
    (void)StartRoutine(Appear());
}

void DefaultSelectItemController::AddItem(const std::string& text) {
    Node& node = _item->Make(_items->GetNode());
    Toggle& button = *node.GetBelow<Toggle>();
    Label& label = *node.GetBelow<Label>();
    label.SetText(text);
    button.onChanged.Subscribe(*this,
                               [this, &label, ink = label.GetColor(), index = _selectItems.size()](bool on) {
                                   label.SetColor(on ? Color::White() : ink);
                                   if (on) OnSelected(index);
                               });
    _selectItems.push_back(button);
}

Routine<> DefaultSelectItemController::Appear() {
    _items->SetTakesTaps(false);
    Tween::Handle last;
    float wait = 0.1f;
    for (auto& item : _items->GetNode().Children()) {
        item->Get<Group>()->SetAlpha(0);
        // The wait grows before it is used: the answers start at 0.18, 0.26 and 0.34 seconds. The
        // last one made is thus the last to end, and waiting for it is enough.
        last = Tween(*item).Wait(wait += 0.08f).Fade(1, 0.2f).Play();
    }
    GetNode().Get<Group>()->SetAlpha(0);
    Tween(GetNode()).Fade(1, 0.2f).Play();
    co_await Played(last);
    OnBecomeAvaiable();
}

void DefaultSelectItemController::OnSelected(size_t index) {
    _selectedIndex = index;
    // No other answer can be tapped while this one waits for its confirmation.
    _items->SetTakesTaps(false);
    ShowSelection();
}

void DefaultSelectItemController::CancelSelection() {
    if (!_selectedIndex) return;
    // Emptied in the same step as it is read, so that ShowSelection finds nothing pending and
    // brings all answers back to full.
    _selectItems[*std::exchange(_selectedIndex, {})]->SetOn(false);
    _items->SetTakesTaps(true);
    ShowSelection();
}

void DefaultSelectItemController::ConfirmSelection() {
    if (_selectedIndex) (void)StartRoutine(Leave());
}

void DefaultSelectItemController::ShowSelection() {
    bool isPending = _selectedIndex.NonEmpty();
    for (auto& item : _selectItems)
        Tween(*item->GetNode().Parent()).Fade(item->IsOn() || !isPending ? 1 : 0.4f, 0.16f).Play();
    _confirmation->SetTakesTaps(isPending);
    // The bool serves as the target alpha, 1 or 0.
    Tween(_confirmation->GetNode()).Fade(isPending, 0.16f).Play();
}

Routine<> DefaultSelectItemController::Leave() {
    // Off before the fade, so that a second tap cannot start Leave again and report the answer
    // twice.
    _confirmation->SetTakesTaps(false);
    co_await Played(Tween(GetNode()).Wait(0.1f).Fade(0, 0.2f).Play());
    // Called while this object still exists; the node goes only afterwards.
    _onItemSelected(*_selectedIndex);
    GetNode().Destroy();
}

}  // namespace rosarium
