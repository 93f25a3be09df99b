#include "engine/layout/Scenes.h"

#include <utility>

#include "engine/base/Log.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Game.h"
#include "engine/view/Camera.h"

namespace engine {

Scenes::Scenes() {
    Game::Current().At(Game::Phase::Begin, [this] { Change(); });
}

bool Scenes::Has(const std::string& name) const { return Game::Current().Keep<Layouts>().Has(name); }

bool Scenes::Load(const std::string& name) {
    std::string shown = Has(name) || !substitute ? name : substitute(name);
    if (!Has(shown)) {
        LOG_ERROR("there is no scene {}", name);
        return false;
    }
    _next = std::move(shown);
    return true;
}

void Scenes::Change() {
    if (_next.empty()) return;
    Game& game = Game::Current();
    TemplateRef scene = game.Keep<Layouts>().Find(_next);
    std::string old = std::exchange(_active, std::exchange(_next, {}));
    game.SceneRoot().DestroyChildren();
    if (!old.empty()) onUnloaded(old);

    std::unique_ptr<Node> root = scene->Root().MakeCopy();
    if (root->GetBelow<Canvas>(true)) {
        // It arranges its cameras and canvases itself.
        game.SceneRoot().AddChild(std::move(root));
    } else {
        Node& canvas = game.SceneRoot().AddChild(_active);
        canvas.Add<Canvas>();
        root->Stretch();
        canvas.AddChild(std::move(root));
    }
    onActiveChanged(old, _active);
}

}  // namespace engine
