#include "cards/ModalShowCardController.h"

#include "ui/InputPause.h"

namespace rosarium {

REGISTER_COMPONENT(ModalShowCardController);

void ModalShowCardController::Describe(Description& d) {
    AppModal::Describe(d);
    d.Has(MEMBERS(ModalShowCardController, _ground, _card, _modalObject, OnCloseButton));
}

Routine<> ModalShowCardController::ShowCard(CardMst card) {
    InputPause pause;
    if (card.animation_flg) _card->GetNode().Stretch(0, 0, 0, 0);  // the others are drawn for a short phone
    co_await _card->Show(card);
    // A card with cameras of its own is drawn beneath all dialogs.
    _ground->SetActive(!_card->GetNode().GetBelow<Camera>());
    Tween(_modalObject->GetNode()).Fade(1, 0.3f).Play();
}

}  // namespace rosarium
