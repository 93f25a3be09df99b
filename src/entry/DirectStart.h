#pragma once

#include <string>

#include "core/AppSceneManager.h"
#include "engine/scene/Routine.h"

namespace rosarium {

// For whoever works on a screen: the game begins at that scene, without title, terms and first download.
// Packages come when a screen asks for them.
struct DirectStart {
    std::string scene;  // empty: the game begins as a player's does
    SceneArgument argument;

    Routine<> Run() const;
};

}  // namespace rosarium
