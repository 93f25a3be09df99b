#pragma once

#include <cstdint>
#include <string>

#include "localgame/Visit.h"

// What "shop/buyitem" does with all goods, whichever master lists them.
namespace localgame {

// How many of it count against the row's "buy_limit": those of today where its "constraint_type" is "daily".
int64_t BoughtOf(Visit& visit, const Json& row);
// Takes the price of the row for the count and in the currency that were asked for, and returns that count.
// Refuses what is not on sale, beyond a limit, or too dear.
int64_t Charge(Visit& visit, const Json& row);

// Sells the item of a sale with that code, and adds to the reply. False when no sale has it.
bool SellFromSale(Visit& visit, const std::string& shopItemCode, JsonValue& reply);

}  // namespace localgame
