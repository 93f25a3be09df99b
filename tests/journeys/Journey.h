#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "core/AppSceneManager.h"
#include "foundations/Json.h"
#include "localgame/Server.h"
#include "platform/ScriptedPlatform.h"
#include "tests/Play.h"
#include "tests/journeys/Line.h"

// Who plays a journey, and on what.
struct JourneySetup {
    std::string player = "regular";  // of localgame/players/
    engine::Vector2 shape = Play::phone;
    // With the folder of an earlier journey, the game is started again: device and server remember.
    std::filesystem::path folder{};
    // Before the client asks anything: for SetData, Change, PassTime.
    std::function<void(localgame::Server&)> prepare{};
};

// The whole client against the local game server: real requests, packages and pages; sound on game time, and
// a phone that writes down what it is asked. Nothing is drawn but the pictures that a test takes. Everything
// it keeps is gone with it, unless it gets a folder to go on with.
//
//     auto journey = Journey::At("GachaScene", ScreenPlace{.tab = 1});
//     journey.Tap("1回引く");
//     EXPECT_EQ(journey.Server().GetPlayer().cards.size(), 9u);
class Journey : public Play {
  public:
    // A newcomer, from the boot on.
    explicit Journey(engine::Vector2 screen = phone, const std::filesystem::path& folder = {});
    // Past the title, on a page where nothing happens by itself; Open goes on from there.
    explicit Journey(const JourneySetup& setup);
    // … and in that scene.
    static Journey At(const std::string& scene, rosarium::SceneArgument argument = {},
                      const JourneySetup& setup = {}) {
        return Journey(setup, scene, std::move(argument));
    }

    localgame::Server& Server() { return *_server; }
    ::Line& Line() { return *_line; }
    // The parameters with which the action was last asked for.
    rosarium::Json LastAsked(std::string_view action);
    engine::ScriptedPhone& Phone() { return *_phone; }
    // Past the start, on a page where nothing happens by itself: for tests of what is there on every screen.
    void Idle();
    const std::string& Scene();
    bool ReachScene(const std::string& name, double seconds = 60);
    // Opens the scene as another screen would, and settles.
    bool Open(const std::string& scene, rosarium::SceneArgument argument = {});
    // No news, no fever and no other game meet her at the door.
    void QuietenHome();
    bool IsCurtainOpen();
    // Until the curtain is open and taps work; false, and a failed test, when that does not come.
    bool Settle();

  private:
    Journey(const JourneySetup& setup, const std::string& scene, rosarium::SceneArgument argument);
    void Boot(const JourneySetup& setup);
    // No frame passes meanwhile: what moves by frames would look different on a slower machine. False when
    // there was nothing to wait for.
    bool AwaitAnswers();
    bool IsPageLoading();

    engine::TemporaryFolder _temporary;
    std::unique_ptr<localgame::Server> _server;
    std::shared_ptr<engine::ScriptedPhone> _phone = std::make_shared<engine::ScriptedPhone>();
    std::shared_ptr<engine::Platform> _platform =
        engine::Platform::Desktop({.app = "rosarium", .silent = true});
    std::shared_ptr<::Line> _line = std::make_shared<::Line>(_platform->http);
};
