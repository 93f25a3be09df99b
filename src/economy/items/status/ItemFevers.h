#pragma once

#include <string>

#include "economy/items/status/UserItem.h"
#include "events/state/EventFamily.h"

// The rules of the items that begin a private fever. The masters of the events have to be loaded.
namespace rosarium::items {

EventFamily FamilyOf(ItemFever fever);

// The key of the text that says why it would be wasted; null when some event of hers could have it.
const char* FeverHindrance(ItemFever fever, const UserStatus& status);

// Where the server begins the fever of a collect event's item: the first event that she has entered and that
// has no such fever yet. Empty when she has entered none.
std::string CollectEventFor(ItemFever fever, const UserStatus& status);

// Empty unless a fever for everybody falls into the time that the item would last.
std::string GetAttentionFeverOverlapText(const UserItem& item, const std::string& eventCd, int64_t now);

// The private fever of that kind which the status names for the event; empty for none.
std::string PrivateFeverCode(ItemFever fever, const std::string& eventCd, const UserStatus& status);

}  // namespace rosarium::items
