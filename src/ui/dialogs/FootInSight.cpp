#include "engine/scene/Arranger.h"
#include "engine/scene/Description.h"
#include "engine/scene/Node.h"
#include "foundations/Using.h"

namespace rosarium {
namespace {

// For a dialog's panel, in the middle of the screen. Its buttons stand at its foot: when a text makes it
// higher than the screen, that is what stays in sight.
class FootInSight : public Arranger {
  public:
    static void Describe(Description&) {}

    void Arrange() override {
        Node& panel = GetNode();
        float hidden = std::max(0.f, (panel.Size().y - panel.Parent()->Size().y) / 2);
        panel.SetAnchoredPosition({panel.AnchoredPosition().x, hidden});
    }
};
REGISTER_COMPONENT(FootInSight);

}  // namespace
}  // namespace rosarium
