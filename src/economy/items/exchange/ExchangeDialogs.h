#pragma once

#include "economy/items/exchange/BarterstampModel.h"
#include "economy/items/exchange/Exchange.h"
#include "engine/scene/Routine.h"

namespace rosarium::exchange {

// Asks how many the player wants, who owns so much of the currency; exchanges them; and offers the way to
// where they went. True when she has exchanged and stays.
Routine<bool> OfferEntry(Exchange exchange, BarterstampModel entry, int64_t owned);

}  // namespace rosarium::exchange
