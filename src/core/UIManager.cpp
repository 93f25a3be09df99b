/*
 * Makes the one UI manager on first use through `create`, which has to be set by then, and
 * afterwards returns the same one.
 */
#include <stdexcept>

#include "core/IUIManager.h"
#include "engine/scene/Game.h"

namespace rosarium {

IUIManager& UIManager::Instance() {
    UIManager& access = Game::Current().Keep<UIManager>();
    if (!access._instance) {
        if (!access.create) throw std::logic_error("nobody has said how the UI manager is made");
        access._instance = access.create();
    }
    return *access._instance;
}

}  // namespace rosarium
