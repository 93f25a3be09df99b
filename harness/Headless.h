#pragma once

#include <chrono>
#include <memory>
#include <optional>
#include <string>
#include <thread>

#include "Client.h"
#include "core/TirelaAppManager.h"
#include "engine/scene/Game.h"
#include "harness/BlankScene.h"
#include "localgame/Server.h"
#include "platform/ScriptedPlatform.h"

// The client without a screen, on a device that is a folder: to be killed, or measured. Its clock is the real
// one.
struct Headless {
    static constexpr std::chrono::milliseconds frame{16};

    Headless(const std::filesystem::path& device, const std::string& serverUrl)
        : platform(engine::Platform::Desktop({.app = "rosarium", .silent = true})) {
        platform->folders.persistent = device;
        platform->device = std::make_shared<engine::ScriptedPhone>();
        rosarium::StartClient(game, platform,
                              {.apiUrl = serverUrl, .secret = std::string(localgame::Server::Key())});
        AddBlankScene(game);
        while (!rosarium::TirelaAppManager::Isinitialized()) game.Frame(0.1);
        // The first scenes follow each other, and what one of them has asked for ends with it.
        for (int i = 0; i < 20; ++i) game.Frame(0.1);
    }

    template <class T>
    T Result(engine::Routine<T> routine, const std::function<void()>& eachFrame = [] {}) {
        std::optional<T> result;
        auto run = [](engine::Routine<T> inner, std::optional<T>& result) -> engine::Routine<> {
            result = co_await std::move(inner);
        };
        auto running = game.AllRoutines().Start(game.LastingRoot(), run(std::move(routine), result));
        for (auto next = std::chrono::steady_clock::now(); running.IsRunning();
             std::this_thread::sleep_until(next)) {
            next += frame;
            game.Frame(std::chrono::duration<double>(frame).count());
            eachFrame();
        }
        return result ? std::move(*result) : T();
    }

    engine::Game game;
    std::shared_ptr<engine::Platform> platform;
};
