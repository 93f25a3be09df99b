#pragma once

#include <map>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/packages/ResourceDataManager.h"
#include "core/CoreManager.h"
#include "tests/journeys/Journey.h"

// The client after its start, and packages that a test fills itself.
struct PackageFixture : testing::Test {
    using Contents = std::map<std::string, std::string>;

    explicit PackageFixture(engine::Vector2 screen = Play::phone);

    // An archive on the server's side.
    std::filesystem::path Pack(const Contents& files);
    // The same as a part of a package, in place of what it usually has.
    void Offer(const rosarium::Package& package, const Contents& files, int number = 1, int version = 1);

    // Runs a routine to its end.
    template <class T>
    T Result(engine::Routine<T> routine) {
        std::optional<T> result;
        auto run = [](engine::Routine<T> inner, std::optional<T>& result) -> engine::Routine<> {
            result = co_await std::move(inner);
        };
        auto running =
            journey.game.AllRoutines().Start(journey.game.LastingRoot(), run(std::move(routine), result));
        journey.Until([&] { return !running.IsRunning(); });
        return result ? std::move(*result) : T();
    }
    bool Load(const rosarium::PackageSet& packages) { return Result(packages.Load()); }
    std::string Read(const rosarium::Package& package, const std::string& path) {
        return Result(package.LoadString(path));
    }

    engine::TemporaryFolder folder;
    Journey journey;
    localgame::Server& server = journey.Server();
    rosarium::ResourceDataManager& manager = rosarium::CoreManager::Instance().ResourceDataManager();
    int networkErrors = 0, unreadable = 0;

  private:
    int _archives = 0;
};
