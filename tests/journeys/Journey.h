#pragma once

#include "localgame/Server.h"
#include "platform/ScriptedPlatform.h"
#include "tests/Play.h"

// The whole client against the local game server: real requests, packages and pages; sound on game time, and a phone
// that writes down what it is asked. Everything it keeps is gone with it, unless it gets a folder to go on with.
class Journey : public Play {
  public:
    explicit Journey(engine::Vector2 screen = phone, const std::filesystem::path& folder = {});

    localgame::Server& Server() { return *_server; }
    engine::ScriptedPhone& Phone() { return *_phone; }
    // Past the start, on a page where nothing happens by itself: for tests of what is there on every screen.
    void Idle();
    const std::string& Scene();
    bool ReachScene(const std::string& name, double seconds = 60);

  private:
    bool IsPageLoading();

    engine::TemporaryFolder _temporary;
    std::unique_ptr<localgame::Server> _server;
    std::shared_ptr<engine::ScriptedPhone> _phone;
    std::shared_ptr<engine::Platform> _platform;
};
