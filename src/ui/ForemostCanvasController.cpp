/*
 * Keeps one canvas for dialogs per scene, and makes it from its layout when Instance is first
 * called there. Dialogs are added as children of Canvas, which then owns their nodes.
 */
#include "ui/ForemostCanvasController.h"

#include <algorithm>

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(ForemostCanvasController);

namespace {
struct ForemostPlace {
    Ref<ForemostCanvasController> instance;
};
}  // namespace

void ForemostCanvasController::Describe(Description& d) {
    d.Part("_canvas", &ForemostCanvasController::Canvas).Part("_camera", &ForemostCanvasController::Camera);
}

ForemostCanvasController& ForemostCanvasController::Instance() {
    Game& game = Game::Current();
    auto& instance = game.Keep<ForemostPlace>().instance;
    // The kept reference becomes empty when the canvas goes with its scene, so the next call makes
    // a new one under the new scene's root.
    if (!instance)
        instance = game.Keep<Layouts>().Make<ForemostCanvasController>("ForemostCanvas", game.SceneRoot());
    return *instance;
}

Node& ForemostCanvasController::AddChild(std::unique_ptr<Node> node) {
    return Canvas->AddChild(std::move(node));
}

Node& ForemostCanvasController::InstantiateModal(const TemplateRef& layout) {
    return AddChild(layout->Root().MakeCopy());
}

bool ForemostCanvasController::IsActiveChildren() const {
    // A dialog that has faded out but was not destroyed is still a child, so only active ones
    // count.
    return std::ranges::any_of(Canvas->Children(), [](auto& child) { return child->IsActive(); });
}

void ForemostCanvasController::DestroyAllChild() { Canvas->DestroyChildren(); }

}  // namespace rosarium
