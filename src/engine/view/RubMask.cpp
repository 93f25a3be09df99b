/*
 * Keeps a grid of how far each spot has been rubbed, and draws an image only where that grid
 * allows. Strokes arrive in world space, are turned into grid units and raise the grid values near
 * their line. A masked image takes the sprite from the Image on its node, then at each draw lays a
 * mesh over its rectangle and reads the mask at every corner to set that corner's alpha. It draws
 * nothing until it has both a sprite and a mask.
 */
#include "engine/view/RubMask.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Projects the point onto the stroke and clamps the result to its ends, so a stroke has round
// caps. From (0, 0) to (10, 0), the point (13, 4) projects to 1.3, is held at 1, and lies 5 away.
// A stroke without length would divide by zero, so it counts as a dot.
float DistanceToStroke(Vector2 point, Vector2 from, Vector2 to) {
    Vector2 way = to - from, aside = point - from;
    float squared = way.x * way.x + way.y * way.y;
    float along = squared > 0 ? std::clamp((aside.x * way.x + aside.y * way.y) / squared, 0.0f, 1.0f) : 0;
    return (aside - way * along).Length();
}

}  // namespace

void RubMask::Stroke(Vector2 from, Vector2 to) {
    constexpr float radius = BrushRadius / Spacing, softEdge = radius / 2;
    from = InGrid(GetNode().ToLocal(from));
    to = InGrid(GetNode().ToLocal(to));
    // Keeps the loops inside the grid even when a stroke runs past its border.
    auto index = [](float place) { return int(std::clamp(place, 0.0f, Side - 1.0f)); };
    int left = index(std::min(from.x, to.x) - radius), right = index(std::max(from.x, to.x) + radius);
    int bottom = index(std::min(from.y, to.y) - radius), top = index(std::max(from.y, to.y) + radius);
    for (int y = bottom; y <= top; ++y) {
        for (int x = left; x <= right; ++x) {
            // In grid units the radius is about 10.7 and the soft edge half of that. A point 8
            // away gets about 0.5; nearer than 5.3 it reaches 1, and beyond the radius it is
            // negative.
            float brush = (radius - DistanceToStroke({float(x), float(y)}, from, to)) / softEdge;
            float& rubbed = _rubbed[y * Side + x];
            // The old value is the lower bound, so a later, weaker stroke never undoes what is
            // rubbed already.
            rubbed = std::clamp(brush, rubbed, 1.0f);
        }
    }
    Changed();
}

void RubMask::Clear() {
    std::ranges::fill(_rubbed, 0.0f);
    Changed();
}

float RubMask::RubbedAtLocal(Vector2 point) const {
    Vector2 place = InGrid(point);
    // The last row and column are left out because the blend below reads one point further each
    // way. Written as a negation, the test also turns away NaN.
    if (!(place.x >= 0 && place.y >= 0 && place.x < Side - 1 && place.y < Side - 1)) return 0;
    int x = int(place.x), y = int(place.y);
    const float* low = &_rubbed[y * Side + x];
    const float* high = low + Side;
    float across = place.x - x, up = place.y - y;
    float below = low[0] + (low[1] - low[0]) * across, above = high[0] + (high[1] - high[0]) * across;
    return below + (above - below) * up;
}

void MaskedImage::TakeOver(RubMask& mask, Shown shown) {
    _mask = mask;
    _shown = shown;
    if (Image* image = Get<Image>(); image && image->GetSprite()) {
        // The image gives up its sprite, so that the picture comes from this component alone. A
        // second call that finds the image empty keeps the sprite taken before.
        _sprite = image->GetSprite();
        image->SetSprite(nullptr);
    }
    Changed();
}

void MaskedImage::Draw(Painter& painter) {
    if (!_sprite || !_mask) return;
    constexpr float cell = 12;
    Rect place = GetNode().LocalRect(), source = _sprite->rect;
    int columns = std::max(1, int(place.width / cell)), rows = std::max(1, int(place.height / cell));
    // Leads from this node's own space through the world into the mask's, so the two nodes may be
    // placed, turned or scaled differently.
    Affine toMask = _mask->GetNode().World().Inverse() * GetNode().World();

    _corners.clear();
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            float across = float(column) / columns, up = float(row) / rows;
            Vector2 point{place.x + place.width * across, place.y + place.height * up};
            float rubbed = _mask->RubbedAtLocal(toMask.Apply(point));
            // The two sides overlap, or the ground would shine through their seam.
            float alpha = std::min(1.0f, 2 * (_shown == Shown::WhereRubbed ? rubbed : 1 - rubbed));
            // The vertical texture coordinate is flipped: the bottom of the rectangle takes the
            // far edge of the source.
            _corners.push_back({point,
                                {source.x + source.width * across, source.y + source.height * (1 - up)},
                                Color::White().WithAlpha(alpha * painter.alpha)});
        }
    }
    _triangles.clear();
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const MeshPoint* low = &_corners[row * (columns + 1) + column];
            const MeshPoint* high = low + columns + 1;
            // Alphas are not negative here, so a sum of zero means that all four corners are
            // invisible.
            if (low[0].color.a + low[1].color.a + high[0].color.a + high[1].color.a == 0) continue;
            _triangles.insert(_triangles.end(), {low[0], low[1], high[1], low[0], high[1], high[0]});
        }
    }
    painter.list.Triangles(_sprite->texture, GetNode().World(), _triangles);
}

}  // namespace engine
