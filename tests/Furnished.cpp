/*
 * Sets up a Play with the game's folders first, then its layouts.
 */
#include "tests/Furnished.h"

#include "Client.h"

Furnished::Furnished(engine::Vector2 screen) : Play(screen) {
    auto& folders = game.Keep(std::make_shared<engine::Folders>(engine::Folders::Usual("rosarium")));
    rosarium::FurnishLayouts(game, folders);
}
