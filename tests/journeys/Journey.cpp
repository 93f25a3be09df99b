/*
 * Starts the whole client against a local game server and lets a test move about in it. Boot puts
 * the folders, the scripted phone and the Line into the platform before it starts the client. One
 * constructor leaves it there, the others go on past the title to a blank scene or a given one.
 * ReachScene, Open and Settle all wait by Until, while the callbacks set in Boot report what is
 * still outstanding.
 */
#include "tests/journeys/Journey.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/TirelaAppManager.h"
#include "engine/layout/Scenes.h"
#include "entry/DirectStart.h"
#include "harness/BlankScene.h"
#include "localgame/ClientOptions.h"
#include "platform/web/WebView.h"
#include "ui/OpenScene.h"
#include "ui/shell/LoadingDisplayControl.h"

using namespace engine;

Journey::Journey(Vector2 screen, const std::filesystem::path& folder) : Play(screen) {
    Boot({.player = "newcomer", .folder = folder});
}

Journey::Journey(const JourneySetup& setup) : Play(setup.shape) {
    Boot(setup);
    game.Keep<rosarium::DirectStart>().scene = "BlankScene";
    if (ReachScene("BlankScene")) Settle();
    // Drops what the start itself has asked, so that counts and LastAsked cover only what comes
    // after; MidGame relies on this.
    _server->ForgetRequests();
}

Journey::Journey(const JourneySetup& setup, const std::string& scene, rosarium::SceneArgument argument)
    : Journey(setup) {
    Open(scene, std::move(argument));
}

void Journey::Boot(const JourneySetup& setup) {
    PlayUnseen();
    // _temporary is the first of the members declared, so it is destroyed after the server that
    // uses it.
    std::filesystem::path folder = setup.folder.empty() ? _temporary.Path() : setup.folder;
    _server = std::make_unique<localgame::Server>(
        localgame::Options{.folder = folder / "server", .player = setup.player});
    if (setup.prepare) setup.prepare(*_server);
    _platform->folders.persistent = folder / "persistent";
    _platform->folders.cache = folder / "cache";
    _platform->preferences = std::make_shared<Preferences>(folder / "persistent/preferences");
    _platform->device = _phone;
    _platform->analytics = _phone;
    _platform->crashes = _phone;
    _platform->attribution = _phone;
    _platform->native = _phone;
    _platform->http = _line;
    // These lambdas keep this journey's address, so it has to stay where it was made. At can still
    // return one, because it is built in place.
    isBusy = [this] { return AwaitAnswers() || IsPageLoading(); };
    isLate = [this] { return _line->IsLate(); };
    rosarium::StartClient(game, _platform, localgame::OptionsFor(*_server));
    AddBlankScene(game);
}

// Sleeps in real time and delivers with a step of 0. What is delivered may start new requests, so
// the condition is tried again each round. IsCarrying asks the real line only, so a reply that
// Line keeps back doesn't hold up this loop.
bool Journey::AwaitAnswers() {
    bool hasWaited = false;
    for (; _line->IsCarrying() || _platform->workers->IsBusy(); hasWaited = true) {
        std::this_thread::sleep_for(std::chrono::microseconds(200));
        _platform->Deliver(0);
    }
    return hasWaited;
}

bool Journey::IsPageLoading() {
    // A page that a test writes loads when the test says so.
    if (dynamic_cast<ScriptedWebBrowser*>(_platform->browser.get())) return false;
    for (Node* root : game.Roots()) {
        for (WebView* page : root->GetAllBelow<WebView>()) {
            if (page->IsLoading()) return true;
        }
    }
    return false;
}

void Journey::Idle() {
    Until([] { return rosarium::TirelaAppManager::Isinitialized(); });
    game.Keep<Scenes>().Load("BlankScene");
    ReachScene("BlankScene");
}

// Later requests overwrite earlier ones, so the last match stays; an action that was never asked
// for gives an empty Json.
rosarium::Json Journey::LastAsked(std::string_view action) {
    rosarium::Json asked;
    for (const localgame::Request& request : _server->Requests()) {
        if (request.what == action) asked = rosarium::Json::Parse(request.data);
    }
    return asked;
}

const std::string& Journey::Scene() { return game.Keep<Scenes>().Active(); }

bool Journey::ReachScene(const std::string& name, double seconds) {
    return Until([&] { return Scene() == name; }, seconds);
}

bool Journey::Open(const std::string& scene, rosarium::SceneArgument argument) {
    // By the change, not by the name: the scene may be the present one, or lead on at once.
    Ref<Node> witness = game.SceneRoot().AddChild("Witness");
    rosarium::OpenScene(scene, std::move(argument));
    // The witness hangs below the old scene's root and goes with it, which empties the Ref. Only
    // then is Settle asked, or it could be content with the old scene.
    return Until([&] { return !witness; }) && Settle();
}

void Journey::QuietenHome() {
    for (auto action : {"news/list", "user/eventstatus", "banner/list"})
        _server->SetData(localgame::Endpoint::User, action, "{}");
}

bool Journey::IsCurtainOpen() {
    return game.LastingRoot().GetBelow<rosarium::LoadingDisplayControl>()->IsOpen();
}

bool Journey::Settle() {
    SCOPED_TRACE("waiting for the curtain to open and for taps to work in " + Scene());
    return Until([&] { return IsCurtainOpen() && input.IsOn(); });
}
