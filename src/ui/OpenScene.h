#pragma once

#include <string>
#include <type_traits>

#include "core/AppSceneManager.h"

namespace rosarium {

// Closes the curtain and opens the scene by its name. Whether the way back leads to it, and whether the
// curtain shows hints, stands in one table for all scenes (OpenScene.cpp).
void OpenScene(const std::string& name, SceneArgument argument = {});

// A scene, or a mode of one, with the type of its argument:
//
//     inline constexpr SceneRoute<ScreenPlace> GachaRoute{"GachaScene"};
//     OpenScene(GachaRoute, {.tab = 1});               // the opener
//     ScreenPlace& place = Given(GachaRoute);          // the screen
template <class Argument>
struct SceneRoute {
    const char* name;
};

template <class Argument>
void OpenScene(SceneRoute<Argument> route, std::type_identity_t<Argument> argument = {}) {
    OpenScene(route.name, std::move(argument));
}

// All scenes that the game knows.
bool IsKnownScene(const std::string& name);

}  // namespace rosarium
