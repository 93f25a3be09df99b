/*
 * Swaps the running scene for the next one when a frame begins. Load only notes the name in _next;
 * Change, hooked to the Begin phase, destroys the old tree, tells of it, copies the new one from
 * its template and tells of that. Until then the old scene stays active.
 */
#include "engine/layout/Scenes.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Game.h"
#include "engine/view/Camera.h"

namespace engine {
namespace {

// A canvas further down belongs to one of the scene's parts, such as a picture to share.
bool ArrangesItsCanvases(Node& scene) {
    auto isCanvas = [](const auto& node) { return node->template Get<Canvas>() != nullptr; };
    return isCanvas(&scene) || std::ranges::any_of(scene.Children(), isCanvas);
}

}  // namespace

Scenes::Scenes() {
    // The callback holds `this`, so the object must stay where it is for as long as the game may
    // call it.
    Game::Current().At(Game::Phase::Begin, [this] { Change(); });
}

bool Scenes::Has(const std::string& name) const { return Game::Current().Keep<Layouts>().Has(name); }

bool Scenes::Load(const std::string& name) {
    if (!Has(name)) {
        LOG_ERROR("there is no scene {}", name);
        return false;
    }
    _next = name;
    return true;
}

void Scenes::Change() {
    if (_next.empty()) return;
    Game& game = Game::Current();
    Layouts& layouts = game.Keep<Layouts>();
    LOG_INFO("{}", layouts.WhereIs(_next));
    TemplateRef scene = layouts.Find(_next);
    // With "A" active and "B" next, `old` becomes "A", _active "B" and _next empty. As _next is
    // cleared before the signals go out, a listener may call Load again and its wish is kept for a
    // later Change.
    std::string old = std::exchange(_active, std::exchange(_next, {}));
    game.SceneRoot().DestroyChildren();
    if (!old.empty()) onUnloaded(old);

    std::unique_ptr<Node> root = scene->Root().MakeCopy();
    if (ArrangesItsCanvases(*root)) {
        game.SceneRoot().AddChild(std::move(root));
    } else {
        // Without a canvas on the root or right below it the scene gets one here, and is stretched
        // to fill it.
        Node& canvas = game.SceneRoot().AddChild(_active);
        canvas.Add<Canvas>();
        root->Stretch();
        canvas.AddChild(std::move(root));
    }
    onActiveChanged(old, _active);
}

}  // namespace engine
