#pragma once

#include "core/net/Call.h"
#include "events/state/EventFamily.h"

namespace rosarium::CollectEventModelessLauncher {

// Tells in a toast which event items the player has just gained; a tap on it leads to where they are spent.
// The replies hold "collect/item/info". Without a gain nothing is shown or sent.
//
//     StartRoutine(CollectEventModelessLauncher::Launch(replies));
Routine<> Launch(Replies replies);

}  // namespace rosarium::CollectEventModelessLauncher
