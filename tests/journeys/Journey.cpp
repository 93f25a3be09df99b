#include "tests/journeys/Journey.h"

#include "Client.h"
#include "core/TirelaAppManager.h"
#include "engine/layout/Scenes.h"
#include "platform/web/WebView.h"

using namespace engine;

Journey::Journey(Vector2 screen, const std::filesystem::path& given)
    : Play(screen), _phone(std::make_shared<ScriptedPhone>()), _platform(Platform::Desktop({.app = "rosarium", .silent = true})) {
    std::filesystem::path folder = given.empty() ? _temporary.Path() : given;
    _server = std::make_unique<localgame::Server>(localgame::Options{.folder = folder / "server"});
    _platform->folders.persistent = folder / "persistent";
    _platform->folders.cache = folder / "cache";
    _platform->preferences = std::make_shared<Preferences>(folder / "persistent/preferences");
    _platform->device = _phone;
    _platform->analytics = _phone;
    _platform->crashes = _phone;
    _platform->attribution = _phone;
    _platform->videos = _phone;
    _platform->native = _phone;
    isBusy = [this] { return _platform->IsBusy() || IsPageLoading(); };
    rosarium::StartClient(game, _platform,
                          {_server->Url(), _server->Url("web/"), _server->Url("userdata/"),
                           std::string(localgame::Server::Key()),
                           {.ContactusURL = _server->Url("web/contact_us/?id={0}"), .PushServiceUrl = _server->Url("push/")}});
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
    game.Keep<Scenes>().Load("ComingScene");
    ReachScene("ComingScene");
}

const std::string& Journey::Scene() { return game.Keep<Scenes>().Active(); }

bool Journey::ReachScene(const std::string& name, double seconds) {
    return Until([&] { return Scene() == name; }, seconds);
}
