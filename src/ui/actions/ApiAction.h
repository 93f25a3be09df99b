#pragma once

#include "engine/scene/Component.h"
#include "foundations/Json.h"

namespace rosarium {

// Asks the game server for a page, and hands each answer to the function that the page names for it.
void CallApi(const Json& param, Component& caller);

}  // namespace rosarium
