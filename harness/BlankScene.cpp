/*
 * Registers a component that fades in at its start and calls InputOK when the fade calls back, and
 * adds the "harness" folder to the layouts.
 */
#include "harness/BlankScene.h"

#include "core/IUIManager.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"

namespace {

class BlankScene : public engine::Component {
  protected:
    void Start() override {
        using rosarium::UIManager;
        UIManager::Instance().FadeIn([] { UIManager::Instance().InputOK(); });
    }
};
REGISTER_COMPONENT(BlankScene);

}  // namespace

void AddBlankScene(engine::Game& game) { game.Keep<engine::Layouts>().AddFolder("harness"); }
