/*
 * Finds the Folders kept in the current Game, or makes and keeps one with only the content folder.
 */
#include "foundations/AppFolders.h"

#include "engine/scene/Game.h"

namespace rosarium {

const Folders& AppFolders() {
    Game& game = Game::Current();
    if (const Folders* given = game.Find<Folders>()) return *given;
    return game.Keep(std::make_shared<Folders>(Folders{.content = Folders::Usual("rosarium").content}));
}

}  // namespace rosarium
