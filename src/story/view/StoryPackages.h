#pragma once

#include "assets/packages/PackageSet.h"
#include "story/driver/ticket/StoryTicket.h"

namespace rosarium {

// All packages that a ticket draws on, in the order in which it needs them. Load them before it is played.
PackageSet PackagesOf(const StoryTicket& ticket);

}  // namespace rosarium
