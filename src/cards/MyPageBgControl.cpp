#include <algorithm>

#include "engine/scene/Arranger.h"
#include "engine/scene/Description.h"
#include "foundations/Using.h"

namespace rosarium {
namespace {

// Cards are drawn for a phone. In a wider room its children fill the width, and what is then too high is cut
// off below, not at the head.
class MyPageBgControl : public Arranger {
  public:
    static void Describe(Description& d) { d.Field("fitted", &MyPageBgControl::_fitted); }

    void Arrange() override {
        constexpr float cardRatio = 1334.0f / 750, partCutAbove = 0.25f;
        Vector2 room = GetNode().Size();
        float cutOff = std::max(0.0f, room.x * cardRatio - room.y);
        for (const Ref<Node>& node : _fitted)
            node->Stretch(0, -cutOff * partCutAbove, 0, -cutOff * (1 - partCutAbove));
    }

  private:
    std::vector<Ref<Node>> _fitted;
};
REGISTER_COMPONENT(MyPageBgControl);

}  // namespace
}  // namespace rosarium
