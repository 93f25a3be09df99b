/*
 * Fills a dialog from its Content and keeps the chosen count, which AnswerOf later returns. Fill
 * stores the content first, since all its helpers read it from _content, also when the picker
 * changes the count long after. ChangeNum brings everything that depends on the count up to date:
 * the changes, the total and, where `yes` is given, the button's text. A sold out item keeps its
 * price but loses its balance, picker, question and yes button.
 */
#include "purchase/CountDialog.h"

#include <algorithm>

#include "engine/layout/Layouts.h"
#include "engine/scene/Game.h"
#include "purchase/ShowText.h"

namespace rosarium {

REGISTER_COMPONENT(CountDialog);

void CountDialog::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(CountDialog, _thumbnail, _revival, _name, _remark, _price, _description, _contents))
        .Has(MEMBERS(CountDialog, _counting, _countTitle, _numButton, _changes, _balance, _attention,
                     _question))
        .Has(MEMBERS(CountDialog, _holding, _numArrow, _no, _noText, _yes, _yesText, _total, ChangeNum));
}

void CountDialog::Fill(const Content& content) {
    _content = content;
    SetTitle(Localize(content.wording.title));
    ShowGoods();
    ShowPrice();
    OfferCounts();
    // Sets the count back to 1 and fills the parts that depend on it. It has to follow ShowPrice,
    // which hides the button's text when there is a price; a text from `yes` is put back here.
    ChangeNum(0);
    ShowOrHide(*_holding, content.holding);
    ShowOrHide(*_attention, content.attention);
    ShowOrHide(*_question, content.isSoldOut ? "" : content.question);
    _yes->GetNode().SetActive(!content.isSoldOut);
    // Without a yes button there is nothing to make room for, so a sold out dialog keeps its usual
    // buttons.
    if (!content.isSoldOut && (content.price || content.yes)) LeaveRoomForPrice();
    _noText->SetText(Localize(content.isSoldOut ? "CLOSE" : "CANCEL"));
}

void CountDialog::ShowGoods() {
    _content.picture ? _thumbnail->Show(_content.reward, *_content.picture)
                     : _thumbnail->Show(_content.reward);
    _revival->SetActive(_content.isRevival);
    _name->SetText(_content.name);
    ShowOrHide(*_remark, _content.remark);
    ShowOrHide(*_description, _content.description);
    ShowOrHide(*_contents, _content.contents);
}

void CountDialog::ShowPrice() {
    const Option<Price>& price = _content.price;
    _price->GetNode().SetActive(price.NonEmpty());
    _total->GetNode().SetActive(price.NonEmpty());
    _balance->GetNode().SetActive(price && !_content.isSoldOut);
    ShowOrHide(*_yesText, price ? "" : _content.wording.yes);
    if (!price) return;
    _price->Show(*price);
    _balance->Show(price->currency, price->BalanceText(_content.balance));
}

// A price is long, or takes a second line: both answers go without their ornaments.
void CountDialog::LeaveRoomForPrice() {
    auto& layouts = GetGame().Keep<Layouts>();
    _no->SetSprite(layouts.FindSprite("ZOR_common_btn_tall_secondary"));
    _yes->Get<Image>()->SetSprite(layouts.FindSprite("ZOR_common_btn_tall_primary"));
    TextStyle style = _yesText->Style();
    style.size = 28;
    _yesText->SetStyle(style);
}

void CountDialog::OfferCounts() {
    constexpr int64_t longestList = 9999;
    _counting->SetActive(_content.most && !_content.isSoldOut);
    // Without `most` the picker stays hidden and keeps its old entries; the count is then the 1
    // that Fill sets.
    if (!_content.most) return;
    // Keeps at least one entry and bounds the list, as each count gets a text of its own: 0
    // becomes 1, and 20000 becomes 9999.
    int64_t most = std::clamp<int64_t>(*_content.most, 1, longestList);
    std::vector<std::string> counts;
    for (int count = 1; count <= most; ++count) counts.push_back(Localize(_content.wording.count, count));
    _countTitle->SetText(Localize(_content.wording.countTitle));
    _numButton->Offer(std::move(counts));
    bool picks = most > 1 || _content.picksOne;
    _numButton->Get<Button>()->SetInteractable(picks);
    _numArrow->SetActive(picks);
}

void CountDialog::ChangeNum(int index) {
    // The index starts at 0, so the third entry gives a count of 3.
    _count = index + 1;
    // An empty list is shown when there is no function, so that changes from an earlier filling do
    // not stay.
    _changes->Show(_content.changes ? _content.changes(_count) : std::vector<ValueChange>());
    if (_content.yes) ShowOrHide(*_yesText, _content.yes(_count));
    if (const auto& price = _content.price) _total->Show(price->currency, price->Text(_count));
}

}  // namespace rosarium
