#pragma once

#include <functional>
#include <vector>

#include "purchase/Buy.h"
#include "purchase/CountDialog.h"
#include "purchase/FinishDialog.h"
#include "purchase/ItemEffects.h"
#include "purchase/UseItem.h"
#include "records/ItemMst.h"

namespace rosarium {

// One thing that a shop sells, as its dialogs are to tell of it.
struct Offer {
    Order order;                 // the player chooses its count
    CountDialog::Content goods;  // price and balance are those of the order
    ItemEffect effect{"", 0};    // which both dialogs tell, unless they get changes of their own
    FinishDialog::Content finish;
    // What the purchase did besides costing something; by now the status has the new totals.
    std::function<void(FinishDialog::Content&, int count, const ShopBuyItem&)> tellOutcome;
    const char* goldName = "GOLD";
    ShortageWays ways;
};

enum class OfferEnd {
    Declined,
    Failed,           // and the player was told
    Bought,           // or used
    BoughtAndGoesOn,  // by the second button of the finish dialog
};

// A whole purchase: the question, the request, and what came of it. `status` is as with Buy.
//
//     if (co_await OfferForSale(offer, _status) == OfferEnd::Bought) Reload();
Routine<OfferEnd> OfferForSale(Offer offer, UserStatus& status);

// The same for items that she has: she chooses how many of them she uses. `goOn` is the second button of the
// finish dialog.
Routine<OfferEnd> OfferUse(OwnedItem item, ItemUse use, std::string goOn, UserStatus& status);

}  // namespace rosarium
