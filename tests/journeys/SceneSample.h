#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "tests/journeys/Journey.h"

// How a scene is opened by whoever goes through all of them: as `regular` and without an argument, unless the
// table in SceneSamples.cpp says more.
struct SceneSample {
    std::function<rosarium::SceneArgument()> argument{};
    JourneySetup setup{};

    // Called while the game runs.
    rosarium::SceneArgument Argument() const { return argument ? argument() : rosarium::SceneArgument(); }

    // All that have a layout, but for the one at which every journey begins.
    static std::set<std::string> Scenes();
    static const SceneSample& Of(const std::string& scene);
    // Those that need something.
    static const std::map<std::string, SceneSample>& All();
};
