#pragma once

#include "foundations/Using.h"

namespace rosarium {

// Opens the choice of partners, at one of them if given. While a story with the present one is left in the
// middle, the player is told to end it first.
void ChangePartner(int index = -1);

}  // namespace rosarium
