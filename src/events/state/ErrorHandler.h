#pragma once

#include "core/net/Call.h"
#include "events/state/EventFamily.h"

// The refusals that the requests of an event expect. Each brings a notice of its own, which leads to the
// title.
namespace rosarium::ErrorHandler {

// The event is over.
StatusHandlers CommonHandler(EventFamily family);
// For a request that spends the items of an election.
StatusHandlers CollectEventElectionUseTicketHandler();

}  // namespace rosarium::ErrorHandler
