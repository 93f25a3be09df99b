#include "purchase/GoodsRow.h"

#include "purchase/ShowText.h"

namespace rosarium {
namespace {

float MainHeightOf(const Goods& goods) { return goods.remark.empty() ? 170 : 200; }

}  // namespace

REGISTER_COMPONENT(GoodsRow);

void GoodsRow::Describe(Description& d) {
    d.Has(MEMBERS(GoodsRow, _main, _thumbnail, _newMark, _remark, _title, _description, _price, _count))
        .Has(MEMBERS(GoodsRow, _button, _buttonText, _notice, _attention, OnButton));
}

float GoodsRow::WantedHeight(const Goods& goods) {
    return MainHeightOf(goods) + (goods.attention.empty() ? 0 : 48);
}

void GoodsRow::UpdateContent(const Goods& goods) {
    _main->SetSizeDelta({0, MainHeightOf(goods)});
    _thumbnail->Show(goods.reward);
    _newMark->SetActive(goods.isNew);
    ShowOrHide(*_remark, goods.remark);
    _title->SetText(goods.name);
    _description->SetText(goods.description);
    _price->GetNode().SetActive(goods.price.NonEmpty());
    if (const auto& price = goods.price)
        _price->Show(price->currency, goods.priceText.empty() ? price->Text() : goods.priceText);
    ShowOrHide(*_count, goods.price ? "" : Localize("OWNED_COUNT", goods.owned));
    _buttonText->SetText(Localize(goods.price ? "PURCHASE" : "USE_ITEM_BUTTON"));
    _button->SetInteractable(!goods.isDisabled);
    _notice->SetActive(!goods.attention.empty());
    _attention->SetText(goods.attention);
}

void GoodsRow::OnButton() {
    // A copy: what it starts may give the row another record.
    if (auto action = Item().onButton) action();
}

}  // namespace rosarium
