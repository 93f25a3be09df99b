#pragma once

#include <filesystem>
#include <string>
#include <type_traits>

#include "core/AppSceneManager.h"

namespace rosarium {

// Closes the curtain and opens the scene by its name, which is that of its layout. The way back leads to it,
// and the curtain shows hints, unless OpenScene.cpp names it as an exception.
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

// Whether that folder of layouts has such a scene: a layout named …Scene, or the movie.
bool IsSceneIn(const std::filesystem::path& layouts, const std::string& name);
// A scene of the game. The developers' tools have some too, which nothing that a player meets may open.
bool IsKnownScene(const std::string& name);

}  // namespace rosarium
