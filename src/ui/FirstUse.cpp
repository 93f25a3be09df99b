/*
 * Passes requests about first-use tutorials on to the functions kept in FirstUseWays. Where one is
 * not set, showing and preparing end at once, and the tutorial counts as seen.
 */
#include "ui/FirstUse.h"

#include "engine/scene/Game.h"

namespace rosarium {

Routine<> ShowFirstUse(FirstUse type) {
    if (auto& show = Game::Current().Keep<FirstUseWays>().show) co_await show(type);
}

Routine<> PrepareFirstUse(FirstUse type) {
    if (auto& prepare = Game::Current().Keep<FirstUseWays>().prepare) co_await prepare(type);
}

bool HasSeenFirstUse(FirstUse type) {
    auto& isSeen = Game::Current().Keep<FirstUseWays>().isSeen;
    return !isSeen || isSeen(type);
}

}  // namespace rosarium
