/*
 * Lets the player choose which MedalKind pays for a draw and gives that kind as the modal's
 * answer. Fill stores the content, offers one toggle for each kind and ends in UpdateDisp, which
 * Describe also exposes to the scene. The toggles alone hold the choice: Chosen reads them afresh
 * for the payment text, the confirm button and the answer.
 */
#include "economy/gacha/views/GachaExecModalSelectOver4Controller.h"

#include "economy/gacha/DrawRules.h"
#include "engine/scene/Description.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "ui/Ask.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::gacha {
namespace {

// One thing to pay with, and how many of it she has.
class GachaMedalChoice : public Component {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(GachaMedalChoice, icon, label, balance)); }

    void Show(const std::string& name, const std::string& held, bool isEnough) {
        label->SetText(name);
        balance->SetText(held);
        // What cannot pay stays in view, but dimmed and not to be picked.
        Get<Toggle>()->SetInteractable(isEnough);
        GetNode().GetOrAdd<Group>().SetAlpha(isEnough ? 1 : 0.55f);
    }

    Ref<Image> icon;
    Ref<Label> label;
    Ref<Label> balance;
};
REGISTER_COMPONENT(GachaMedalChoice);

}  // namespace

REGISTER_COMPONENT(GachaExecModalSelectOver4Controller);

void GachaExecModalSelectOver4Controller::Describe(Description& d) {
    using Self = GachaExecModalSelectOver4Controller;
    Modal::Describe(d);
    d.Field("toggles", &Self::_toggleList).Field("gemIcon", &Self::_gemIcon);
    d.Has(MEMBERS(Self, _payment, _buttonOK, _buttonOKText, UpdateDisp));
}

void GachaExecModalSelectOver4Controller::Fill(const Content& content) {
    // Stored first, because Offer and UpdateDisp read _content and not the parameter.
    _content = content;
    SetTitle(DrawTitle(content.gacha, content.type));
    _buttonOKText->SetText(DrawButtonText(content.gacha, content.type));
    for (MedalKind kind : medalKinds) Offer(kind);
    UpdateDisp();
}

void GachaExecModalSelectOver4Controller::Offer(MedalKind kind) {
    const auto& [gacha, status, type] = _content;
    // The kind's number is the index into the toggles, so their order in the scene must follow
    // MedalKind; at() throws if there are too few.
    auto& choice = *_toggleList.at(size_t(kind))->Get<GachaMedalChoice>();
    std::string name = PaymentOf(gacha, status, type, kind).useItem;
    bool pays = MedalsPay(gacha, status, type, kind);
    // Only Normal can fall back on gems, and only when its medals do not pay. The other kinds show
    // their medals even when these fall short.
    if (pays || kind != MedalKind::Normal)
        return choice.Show(name, GetMedalNumText(status.MedalsFor(gacha, kind)), pays);

    // Having exactly the price is enough: 300 points pay a price of 300, 299 do not.
    choice.Show(name, WithCommas(status.Point), status.Point >= GemPriceOf(gacha, type));
    choice.icon->SetSprite(_gemIcon);
}

Option<MedalKind> GachaExecModalSelectOver4Controller::Chosen() const {
    // If several toggles were on, the first in the order of medalKinds would count.
    for (MedalKind kind : medalKinds)
        if (_toggleList.at(size_t(kind))->IsOn()) return kind;
    return {};
}

void GachaExecModalSelectOver4Controller::UpdateDisp() {
    const auto& [gacha, status, type] = _content;
    Option<MedalKind> kind = Chosen();
    _buttonOK->SetInteractable(kind.NonEmpty());
    // Without a choice the payment has only a message, so its empty before value also hides the
    // change row.
    _payment->Show(kind ? PaymentOf(gacha, status, type, *kind)
                        : Payment{.message = Localize("GACHA_OVER4_SELECT_MESSAGE", HitsOf(type))});
}

int GachaExecModalSelectOver4Controller::AnswerOf(int button) const {
    Option<MedalKind> kind = Chosen();
    // Yes without a chosen kind counts as dismissed, so the caller gets no kind that was not
    // picked.
    return button == ConfirmDialog::Yes && kind ? int(*kind) : dismissed;
}

}  // namespace rosarium::gacha
