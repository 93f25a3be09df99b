#pragma once

#include "purchase/Offer.h"
#include "purchase/sales/Sale.h"

namespace rosarium {

// The dialogs of an item of a sale. The second button of the last one is meant for the present box.
Offer OfferOf(const SaleItem& item, const UserStatus& status);

}  // namespace rosarium
