/*
 * Puts a draw's title, button text and payment into a confirmation modal, with the payment part in
 * a component of its own that other modals can use too.
 */
#include "economy/gacha/views/GachaExecModalController.h"

#include "engine/scene/Description.h"
#include "engine/view/Label.h"

namespace rosarium::gacha {

REGISTER_COMPONENT(GachaPaymentView);
REGISTER_COMPONENT(GachaExecModalController);

void GachaPaymentView::Describe(Description& d) { d.Has(MEMBERS(GachaPaymentView, _message, _change)); }

void GachaPaymentView::Show(const Payment& payment) {
    _message->SetText(payment.message);
    // A payment without a before value is words only, so the row with the change is hidden.
    _change->GetNode().SetActive(!payment.before.empty());
    _change->SetTitle(payment.useItem);
    _change->SetBeforeValueString(payment.before);
    _change->SetAfterValueString(payment.after);
}

void GachaExecModalController::Describe(Description& d) {
    // The base describes its own members, and this class then adds its two.
    Modal::Describe(d);
    d.Has(MEMBERS(GachaExecModalController, _payment, _buttonText));
}

void GachaExecModalController::Fill(const Content& content) {
    SetTitle(content.title);
    _buttonText->SetText(content.buttonText);
    _payment->Show(content.payment);
}

}  // namespace rosarium::gacha
