/*
 * Shows one tab of the exchange as pages of Goods and narrows them by category and character. Show
 * turns the models into rows; OfferFilters, called after it, sets up the two pickers. A change of
 * picker ends in Filter, which tests each row by the model kept as its subject. Presses on a row
 * go out through onDetail, so whoever owns the tab does the exchange.
 */
#include "economy/items/exchange/BarterstampListViewController.h"

#include <algorithm>

#include "foundations/LanguageManager.h"
#include "purchase/GoodsRow.h"

namespace rosarium::exchange {

REGISTER_COMPONENT(BarterstampListViewController);

void BarterstampListViewController::Describe(Description& d) {
    using Tab = BarterstampListViewController;
    d.Has(MEMBERS(Tab, _currencyName, _owned, _category, _chara, _sample, _pages, SelectPicker, Filter));
}

void BarterstampListViewController::Show(const std::vector<BarterstampModel>& models,
                                         const std::string& currencyName, int64_t owned) {
    _currencyName->SetText(currencyName);
    _owned->SetText(WithCommas(owned));
    std::vector<Goods> rows;
    for (const BarterstampModel& model : models) {
        // The button's callback and the subject hold copies of the model, since the rows outlive
        // the caller's list. The price may take all she has: with 30 owned, a cost of 30 is not
        // too dear, but 31 is.
        rows.push_back(
            {.reward = model.Pictured(),
             .name = model.Name,
             .remark = model.GetRarityString(),
             .description = model.GetNumberLimitString(),
             .amount = Localize("BARTERSTAMP_EXCHANGE_USE_COUNT", currencyName, model.exchange_count),
             .button = "BARTERSTAMP_EXCHANGE",
             .attention = model.GetDurationString(),
             .isTooDear = owned < model.exchange_count,
             .isDisabled = !model.IsPossible(),
             .isNew = model.IsNew,
             .onButton = [this, model] { onDetail(model); },
             .subject = model});
    }
    _pages->Show(std::move(rows));
    ShowSampleWithRows();
}

void BarterstampListViewController::OfferFilters(const std::vector<BarterstampModel>& models,
                                                 std::vector<BarterstampMst::Filter> categories) {
    // Grows in step with _filterCds, so that a picker index finds its code. The entry for all
    // comes first in both.
    std::vector<std::string> names{"FILTER_ALL"};
    _filterCds = {""};
    for (const BarterstampMst::Filter& category : categories) {
        const std::string& code = category.barterstamp_filter_cd;
        // A category that no model here belongs to is not offered, as choosing it would leave
        // nothing to show.
        if (std::ranges::count(models, code, &BarterstampModel::barterstamp_filter_cd) == 0) continue;
        names.push_back(category.filter_name);
        _filterCds.push_back(code);
    }
    // Keeps the earlier choice over a reload, by its code and not its index, which may have
    // shifted: a code that was third and is now second gives index 1.
    auto chosen = std::ranges::find(_filterCds, _filterCd);
    bool isGone = chosen == _filterCds.end();
    _category->Offer(std::move(names), isGone ? 0 : int(chosen - _filterCds.begin()));
    // A choice no longer offered falls back to the first entry, and the rows must be filtered anew
    // to match.
    if (isGone) SelectPicker(0);
    _chara->Offer(CharaFilter::CodesOf(models, &BarterstampModel::CharaCd), _chara->Chosen());
    _category->GetNode().SetActive(true);
    _chara->GetNode().SetActive(true);
}

void BarterstampListViewController::SelectPicker(int index) {
    // The index must come from the names last offered, for it is not checked against _filterCds.
    _filterCd = _filterCds[index];
    Filter();
}

void BarterstampListViewController::Filter() {
    // A row has to pass both pickers to stay.
    _pages->Filter<Goods>("chosen", [this](const Goods& row) {
        const auto& model = row.Subject<BarterstampModel>();
        return _chara->Keeps(model.CharaCd) &&
               (_filterCd.empty() || model.barterstamp_filter_cd == _filterCd);
    });
    ShowSampleWithRows();
}

// Counts the rows left after filtering, so it has to follow each change to the pages: Show and
// Filter both end with it.
void BarterstampListViewController::ShowSampleWithRows() { _sample->SetActive(_pages->Shown().Count() > 0); }

}  // namespace rosarium::exchange
