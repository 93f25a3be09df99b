#include <array>
#include <cmath>
#include <numbers>

#include "assets/packages/Picture.h"
#include "engine/graphics/DrawList.h"
#include "engine/scene/Description.h"

namespace rosarium {
namespace {

// A Picture cut to the circle that fits into it: a face in a ring.
class RoundPicture : public Picture {
  public:
    void Draw(Painter& painter) override {
        const SpriteRef& sprite = ShownSprite();
        if (!sprite || !sprite->texture) return;
        const Rect place = GetNode().LocalRect(), source = sprite->rect;
        // x and y run from -1 to 1; the source's y points downwards.
        auto point = [&](float x, float y) {
            return MeshPoint{place.Centre() + Vector2{x * place.width, y * place.height} * 0.5f,
                             source.Centre() + Vector2{x * source.width, -y * source.height} * 0.5f,
                             Tint(painter)};
        };
        auto onRim = [&](int corner) {
            float angle = 2 * std::numbers::pi_v<float> * float(corner) / corners;
            return point(std::cos(angle), std::sin(angle));
        };
        std::array<MeshPoint, 3 * corners> fan;
        for (int corner = 0; corner < corners; ++corner) {
            fan[3 * corner] = point(0, 0);
            fan[3 * corner + 1] = onRim(corner);
            fan[3 * corner + 2] = onRim(corner + 1);
        }
        painter.list.Triangles(sprite->texture, GetNode().World(), fan);
    }

  private:
    static constexpr int corners = 32;  // the ring hides them
};
REGISTER_COMPONENT(RoundPicture);

}  // namespace
}  // namespace rosarium
