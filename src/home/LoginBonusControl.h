#pragma once

#include "home/LoginStamp.h"

namespace rosarium::home {

// Shows the card of a sheet until the player closes it. From the menu she only looks at it again: no stamp
// comes down. A sheet without panels has no card.
Routine<> ShowLoginStamp(LoginStamp sheet, bool isMenu);

}  // namespace rosarium::home
