#pragma once

#include <vector>

#include "engine/view/Graphic.h"

namespace engine {

// What a finger has rubbed away. It covers its node, moves with it, and keeps one number for each point of a
// fixed grid, so that neither rubbing nor drawing gets dearer with the number of strokes.
class RubMask : public Visual {
  public:
    static constexpr float BrushRadius = 64;

    // Both points are in the world.
    void Stroke(Vector2 from, Vector2 to);
    void Clear();
    // From 0, untouched, to 1.
    float RubbedAt(Vector2 worldPoint) const { return RubbedAtLocal(GetNode().ToLocal(worldPoint)); }
    float RubbedAtLocal(Vector2 point) const;

  private:
    static constexpr float Spacing = 6;
    static constexpr int Side = 400;  // points; more than any screen measures

    static Vector2 InGrid(Vector2 local) { return local * (1 / Spacing) + Vector2(Side / 2, Side / 2); }

    std::vector<float> _rubbed = std::vector<float>(Side * Side);
};

// Takes over the drawing of its node's Image, and shows it only on one side of a mask. What stands below the
// node is drawn as ever.
class MaskedImage : public Visual {
  public:
    enum class Shown { WhereUntouched, WhereRubbed };

    void TakeOver(RubMask& mask, Shown shown);
    void Draw(Painter& painter) override;

  private:
    Ref<RubMask> _mask;
    Shown _shown = Shown::WhereUntouched;
    SpriteRef _sprite;
    std::vector<MeshPoint> _corners, _triangles;  // kept for their room
};

}  // namespace engine
