/*
 * Shows one Goods record in a list row and runs its action when the button is pressed. The list
 * asks WantedHeight for the room and UpdateContent for the content; both take the notice's height
 * from NoticeHeightOf, so they have to keep using it together or the notice no longer fits its
 * row.
 */
#include "purchase/GoodsRow.h"

#include <algorithm>

#include "engine/layout/Layouts.h"
#include "engine/scene/Game.h"
#include "purchase/ShowText.h"

namespace rosarium {
namespace {

float NoticeHeightOf(const Goods& goods) {
    // The first line takes 56 and each line break adds 30: three lines make 116, and the row is
    // then 286 high.
    return goods.attention.empty() ? 0 : 56 + 30 * std::ranges::count(goods.attention, '\n');
}

const char* UsualButtonOf(const Goods& goods) { return goods.price ? "PURCHASE" : "USE_ITEM_BUTTON"; }

}  // namespace

REGISTER_COMPONENT(GoodsRow);

void GoodsRow::Describe(Description& d) {
    d.Has(MEMBERS(GoodsRow, _thumbnail, _newMark, _remark, _title, _description, _price, _count))
        .Has(MEMBERS(GoodsRow, _button, _buttonText, _notice, _attention, OnButton));
}

float GoodsRow::WantedHeight(const Goods& goods) { return 170 + NoticeHeightOf(goods); }

// A row can be given one record after another, so each part is set or hidden here on every call; a
// part set only under a condition would keep what the last record left.
void GoodsRow::UpdateContent(const Goods& goods) {
    _thumbnail->Show(goods.reward);
    _newMark->SetActive(goods.isNew);
    ShowOrHide(*_remark, goods.remark);
    _title->SetText(goods.name);
    ShowOrHide(*_description, goods.description);
    _price->GetNode().SetActive(goods.price.NonEmpty());
    if (const auto& price = goods.price)
        _price->Show(price->currency, goods.priceText.empty() ? price->Text() : goods.priceText);
    ShowOrHide(*_count, goods.amount);
    _count->SetColor(*GetGame().Keep<Layouts>().FindColor(goods.isTooDear ? "danger" : "ink"));
    // The button moves by 24 to leave room for a price or an amount, and stays level when there is
    // neither.
    _button->GetNode().SetAnchoredPosition({-28, goods.price || !goods.amount.empty() ? -24.f : 0.f});
    _buttonText->SetText(Localize(goods.button.empty() ? UsualButtonOf(goods) : goods.button));
    _button->SetInteractable(!goods.isDisabled);
    _notice->SetActive(!goods.attention.empty());
    _notice->SetSizeDelta({0, NoticeHeightOf(goods)});
    _attention->SetText(goods.attention);
}

void GoodsRow::OnButton() {
    // A copy: what it starts may give the row another record.
    if (auto action = Item().onButton) action();
}

}  // namespace rosarium
