#pragma once

#include <memory>
#include <vector>

#include "core/Const.h"
#include "engine/scene/Game.h"
#include "foundations/Record.h"
#include "foundations/Using.h"
#include "platform/Platform.h"
#include "purchase/videos/AdMediationUtil.h"

namespace rosarium {

// What a game server's clients have to know of it: a JSON object with these names, and those of the services
// and videos beside them.
struct ClientOptions {
    std::string apiUrl;       // the game server, with a last slash
    std::string webSiteUrl;   // terms, help, news
    std::string userDataUrl;  // what players have saved
    std::string secret;       // encrypts the player's identifier on its way; empty: the built-in one
    Const::Services services;
    AdMediationApplicationConfig videos;

    void Read(Fields& fields);
};

// Where the layouts lie: the game's, and those of the developers' tools in a build that has them.
std::vector<std::filesystem::path> LayoutFolders(const Folders& folders);

// Layouts with the game's own texts, drawings and styles: all that a screen looks like.
void FurnishLayouts(Game& game, const Folders& folders);

// Puts the floors of the house together, and begins: the app manager brings up all others, one a frame, and
// opens the first scene.
void StartClient(Game& game, std::shared_ptr<Platform> platform, const ClientOptions& options);

}  // namespace rosarium
