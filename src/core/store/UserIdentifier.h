#pragma once

#include <string>

#include "foundations/Using.h"

namespace rosarium::UserIdentifier {

// Who this installation is for the game server: made on the first call and the same ever after. Never log it.
std::string GetUUID();

}  // namespace rosarium::UserIdentifier
