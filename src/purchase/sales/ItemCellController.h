#pragma once

#include "purchase/PriceTag.h"
#include "purchase/sales/Sale.h"
#include "rewards/Thumbnail.h"

namespace rosarium {

// An item of a set sale, in the list and in the appeal; a button as a whole. Its layout is SaleItemCell.ui.
class ItemCellController : public Component {
  public:
    static void Describe(Description& d);

    void SetupItemCell(const SaleItem& item);

  private:
    Ref<Thumbnail> _thumbnail;
    Ref<Node> _revivalObj;
    Ref<Label> _title;
    Ref<Label> _description;
    Ref<Label> _limitCount;
    Ref<PriceTag> _price;
    Ref<Node> _soldOut;
    Ref<Node> _line;
    Ref<Label> _periodEnd;
};

}  // namespace rosarium
