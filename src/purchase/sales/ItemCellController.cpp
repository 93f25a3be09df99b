/*
 * Fills the cell of one sale item: words and price come from its master, limit, end and sold-out
 * mark from this player's terms. Both optional texts go through ShowOrHide, so each call sets
 * every part and a cell can take another item.
 */
#include "purchase/sales/ItemCellController.h"

#include "foundations/UnixTime.h"
#include "purchase/ShowText.h"

namespace rosarium {

REGISTER_COMPONENT(ItemCellController);

void ItemCellController::Describe(Description& d) {
    d.Has(MEMBERS(ItemCellController, _thumbnail, _revivalObj, _title, _description, _limitCount, _price,
                  _soldOut))
        .Has(MEMBERS(ItemCellController, _line, _periodEnd));
}

void ItemCellController::SetupItemCell(const SaleItem& item) {
    _thumbnail->Show(Reward(), item.ThumbnailFile());
    _revivalObj->SetActive(item.IsRevival());
    _title->SetText(item.master.item_name);
    _description->SetText(item.master.description);
    ShowOrHide(*_limitCount, item.HasLimit() ? Localize("SALE_LIMIT_COUNT1", item.terms.buy_limit) : "");
    _price->Show(item.GetPrice());
    _soldOut->SetActive(item.IsSoldOut());

    // An end of 0 means no date: the line is hidden and the cell is 226 high instead of 268.
    bool ends = item.terms.end != 0;
    _line->SetActive(ends);
    ShowOrHide(*_periodEnd, ends ? UnixTime::LocalizeDate("LABEL_SALE_PERIOD", item.terms.end) : "");
    GetNode().SetSize({GetNode().Size().x, ends ? 268.0f : 226.0f});
    GetNode().WantedSizeChanged();
}

}  // namespace rosarium
