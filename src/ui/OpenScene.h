#pragma once

#include <string>

#include "core/AppSceneManager.h"

namespace rosarium {

// Closes the curtain and opens the scene by its name. Whether the way back leads to it, and whether the
// curtain shows hints, stands in one table for all scenes (OpenScene.cpp).
void OpenScene(const std::string& name, SceneArgument argument = {});

// All scenes that the game knows; those that are not built yet show a page that says so.
bool IsKnownScene(const std::string& name);

}  // namespace rosarium
