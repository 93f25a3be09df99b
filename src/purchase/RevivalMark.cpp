#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "foundations/Using.h"

namespace rosarium {
namespace {

// Lets the mark on something that is sold once more blink.
class FadeRevivalController : public Component {
  protected:
    void Start() override {
        Tween(GetNode())
            .Wait(1)
            .Fade(0, 0.5f, Ease::InOutSine)
            .Wait(1)
            .Fade(1, 0.5f, Ease::InOutSine)
            .Loop()
            .Play();
    }
};
REGISTER_COMPONENT(FadeRevivalController);

}  // namespace
}  // namespace rosarium
