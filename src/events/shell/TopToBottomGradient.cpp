/*
 * Draws a node's rectangle as two triangles with a colour at each corner, so that the blend from
 * top to bottom comes from interpolation between them.
 */
#include "engine/scene/Description.h"
#include "engine/view/Graphic.h"
#include "foundations/Using.h"

namespace rosarium {
namespace {

// A surface whose colour runs from its top to its bottom.
//
//     TopToBottomGradient { top: night  bottom: accent }
class TopToBottomGradient : public Graphic {
  public:
    static void Describe(Description& d) {
        Graphic::Describe(d);
        d.Field("top", &TopToBottomGradient::_topColor).Field("bottom", &TopToBottomGradient::_bottomColor);
    }

    void Draw(Painter& painter) override {
        Rect place = GetNode().LocalRect();
        // The tint multiplies both ends, so it colours the whole blend evenly.
        Color top = Tint(painter) * _topColor, bottom = Tint(painter) * _bottomColor;
        MeshPoint lowLeft{{place.x, place.y}, {}, bottom}, lowRight{{place.Right(), place.y}, {}, bottom};
        MeshPoint highLeft{{place.x, place.Top()}, {}, top}, highRight{{place.Right(), place.Top()}, {}, top};
        // Both triangles share the diagonal from low left to high right, which leaves no gap
        // between them.
        MeshPoint points[] = {lowLeft, lowRight, highRight, lowLeft, highRight, highLeft};
        painter.list.Triangles(nullptr, GetNode().World(), points);
    }

  private:
    // With neither field set, both ends are white and the surface shows the plain tint.
    Color _topColor = Color::White();
    Color _bottomColor = Color::White();
};
REGISTER_COMPONENT(TopToBottomGradient);

}  // namespace
}  // namespace rosarium
