#pragma once

#include <memory>

#include "engine/base/Workers.h"
#include "platform/Device.h"
#include "platform/Folders.h"
#include "platform/Http.h"
#include "platform/NativeBridge.h"
#include "platform/Preferences.h"
#include "platform/Reporting.h"
#include "platform/Sound.h"
#include "platform/movie/MoviePlayer.h"
#include "platform/web/WebPage.h"

namespace engine {

struct ScriptedPlatform;

struct PlatformOptions {
    std::string app = "app";  // names the folders
    std::string version = "1.0.0";
    int buildNumber = 1;
    bool silent = false;
};

// The phone around the game: all services in one place. `main` makes the desktop's, a test the scripted one.
struct Platform {
    std::shared_ptr<Workers> workers;
    Folders folders;
    std::shared_ptr<Preferences> preferences;
    std::shared_ptr<Http> http;
    std::shared_ptr<Sound> sound;
    std::shared_ptr<MoviePlayers> movies;
    std::shared_ptr<WebBrowser> browser;
    std::shared_ptr<Device> device;
    std::shared_ptr<Analytics> analytics;
    std::shared_ptr<CrashReporter> crashes;
    std::shared_ptr<Attribution> attribution;
    std::shared_ptr<RewardedVideo> videos;  // the desktop has none
    std::shared_ptr<NativeBridge> native;
    Work<std::monostate> sweeping;   // of the files that the last run left half written
    Work<std::monostate> returning;  // of memory

    static std::shared_ptr<Platform> Desktop(const PlatformOptions& options);
    // See ScriptedPlatform.h.
    static std::shared_ptr<ScriptedPlatform> Scripted();

    // Hands over all that has finished, and lets sound play on. Once a frame, with the game time that has
    // passed.
    void Deliver(double seconds);
    // Whether a request or some work is on its way. A clock that is stepped by hand stands still meanwhile.
    bool IsBusy() const { return http->IsBusy() || workers->IsBusy(); }
    // The app leaves the foreground, or comes back to it.
    void Pause(bool paused);
    // The allocator keeps what has been freed, for the next picture. This gives it to the system, beside the
    // game.
    void ReturnFreeMemory();
};

}  // namespace engine
