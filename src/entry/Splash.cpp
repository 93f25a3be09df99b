#include "engine/layout/Scenes.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/scene/Tween.h"
#include "foundations/Using.h"

namespace rosarium {
namespace {

// Fades away above the first scene with something to see.
class Splash : public Component {
  protected:
    void Start() override {
        GetGame().Keep<Scenes>().onActiveChanged.Subscribe(*this, [this](auto&, const std::string& scene) {
            if (scene == "BootScene") return;
            Tween(GetNode()).Fade(0, 0.5f, Ease::OutSine).Call([this] { GetNode().Destroy(); }).Play();
        });
    }
};
REGISTER_COMPONENT(Splash);

}  // namespace
}  // namespace rosarium
