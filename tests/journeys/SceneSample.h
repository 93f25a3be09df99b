#pragma once

#include <functional>
#include <map>
#include <string>

#include "tests/journeys/Journey.h"

// Every scene that has a layout is opened by EverySceneTest.cpp: as `regular`, without an argument. One that
// needs more says so in its feature's own test file:
//
//     const SceneSample profileSample{"FriendProfileScene", [] { return ProfileParam{.code = "…"}; }};
//     const SceneSample nameSample{"NameEntryScene", {}, {.player = "newcomer"}};
struct SceneSample {
    using MakeArgument = std::function<rosarium::SceneArgument()>;  // called while the game runs

    SceneSample(const std::string& scene, MakeArgument argument, JourneySetup setup = {})
        : argument(std::move(argument)), setup(std::move(setup)) {
        All()[scene] = this;
    }
    static std::map<std::string, const SceneSample*>& All() {
        static std::map<std::string, const SceneSample*> samples;
        return samples;
    }

    MakeArgument argument;
    JourneySetup setup;
};
