#pragma once

#include "events/state/ElectSceneDatabase.h"

namespace rosarium {

// Lets the player choose who stands on the vote event's first page, or leave it to chance; then that page
// opens.
Routine<> ChangeElectPartner(VariableElectSceneDatabase database);

}  // namespace rosarium
