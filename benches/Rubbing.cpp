/*
 * Compares a frame on a mask with a long history of strokes to one on a nearly fresh mask. A frame
 * adds one more stroke and then records both pictures into a draw list that is emptied first. The
 * pairs hold references into the scene, so the game has to outlive them.
 */
#include <cmath>

#include "benches/Bench.h"
#include "engine/scene/Game.h"
#include "engine/view/RubMask.h"

namespace rosarium::benches {
namespace {

// Two pictures as large as a phone's screen, one on each side of a mask that so many strokes have marked.
class RubbedPair {
  public:
    RubbedPair(engine::Node& parent, int strokes) : _mask(parent.AddChild().Add<engine::RubMask>()) {
        using enum engine::MaskedImage::Shown;
        for (auto shown : {WhereRubbed, WhereUntouched}) {
            engine::Node& body = _mask.GetNode().AddChild();
            body.SetSize({750, 1334});
            body.Add<engine::Image>().SetSprite(engine::Sprite::Whole(engine::Texture::Create({8, 8})));
            _bodies.push_back(&body.Add<engine::MaskedImage>());
            _bodies.back()->TakeOver(_mask, shown);
        }
        for (int i = 0; i < strokes; ++i) _mask.Stroke(Finger(i), Finger(i + 1));
    }

    void Frame() {
        // The mask changes before the drawing, so no frame can draw it as it was before.
        _mask.Stroke(Finger(0), Finger(1));
        _drawn.Clear();
        engine::Painter painter{_drawn, {}};
        for (engine::MaskedImage* body : _bodies) body->Draw(painter);
    }

  private:
    // Each stroke begins where the one before ended. Ten strokes stay within about 20 units of
    // height, while a thousand sweep to 500 and back below zero.
    static engine::Vector2 Finger(int i) { return {300 * std::sin(i * 0.3f), 500 * std::sin(i * 0.004f)}; }

    engine::RubMask& _mask;
    std::vector<engine::MaskedImage*> _bodies;
    engine::DrawList _drawn;
};

BENCH("a frame of rubbing after 1,000 strokes, against after 10", 1.1) {
    engine::Game game;
    RubbedPair worn(game.SceneRoot(), 1000), fresh(game.SceneRoot(), 10);
    bench.Time([&] { worn.Frame(); }, [&] { fresh.Frame(); });
}

}  // namespace
}  // namespace rosarium::benches
