#pragma once

#include "engine/input/Button.h"

namespace rosarium {

// For what cannot be undone: ivory with red words, though it stands where the rose button would.
void ShowAsDestroying(engine::Button& button);

}  // namespace rosarium
