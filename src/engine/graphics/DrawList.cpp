/*
 * Collects what is to be drawn as groups of four vertices, gathered into batches that share a
 * limited set of textures and effects. Select settles the batch and the texture slot, Triangles
 * transforms and packs the points, and Cut trims each group at once against the innermost clip, so
 * a clip has to be pushed before what it limits. An effect is entered with UseEffect before its
 * vertices and left with LeaveEffect after them. A batch stores where its vertices begin; its end
 * follows from the next batch.
 */
#include "engine/graphics/DrawList.h"

#include <numbers>

namespace engine {
namespace {

Rect BoundsOf(std::span<const Vector2> points) {
    if (points.empty()) return {};
    Vector2 low = points[0], high = points[0];
    for (Vector2 point : points) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Positive to the left of the line.
float SideOf(Vector2 from, Vector2 to, Vector2 point) {
    // The cross product: from (0, 0) to (1, 0), the point (0, 1) gives 1. On the line it is 0,
    // which CutShape counts as inside.
    return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
}

// These two let CutShape work on bare points, for clips, and on whole vertices, for what is drawn.
Vector2 PlaceOf(Vector2 point) { return point; }
Vector2 PlaceOf(const auto& vertex) { return {vertex.x, vertex.y}; }

// What of a convex shape lies inside a convex outline. `mix` gives the point between two others.
template <class Point, class Mix>
std::vector<Point> CutShape(std::vector<Point> shape, std::span<const Vector2> outline, const Mix& mix) {
    if (outline.empty()) return {};
    // Each edge cuts what the edges before it left over. This needs an outline that runs
    // counter-clockwise, as inside is to the left of every edge.
    for (size_t edge = 0; edge < outline.size() && !shape.empty(); ++edge) {
        Vector2 from = outline[edge], to = outline[(edge + 1) % outline.size()];
        std::vector<Point> kept;
        Point last = shape.back();
        float lastSide = SideOf(from, to, PlaceOf(last));
        for (const Point& point : shape) {
            float side = SideOf(from, to, PlaceOf(point));
            // The side changes between the two points, so the edge is crossed there. Sides of 3
            // and -1 put the crossing at 3 / 4 of the way. One side is negative and the other is
            // not, so the divisor cannot be 0.
            if ((side >= 0) != (lastSide >= 0))
                kept.push_back(mix(last, point, lastSide / (lastSide - side)));
            if (side >= 0) kept.push_back(point);
            last = point;
            lastSide = side;
        }
        shape = std::move(kept);
    }
    return shape;
}

uint32_t MixColor(uint32_t from, uint32_t to, float part) {
    uint32_t result = 0;
    // Each of the four bytes is mixed by itself, since a carry would spill into its neighbour. The
    // 0.5 rounds: halfway from 0 to 255 is 127.5 and becomes 128.
    for (int shift = 0; shift < 32; shift += 8)
        result |= uint32_t(Lerp(float(from >> shift & 255), float(to >> shift & 255), part) + 0.5f) << shift;
    return result;
}

}  // namespace

// The vertices and their room are kept, so that filling the list again need not allocate them
// anew.
void DrawList::Clear() {
    _count = 0;
    _batches.clear();
    _effects.clear();
    _clips.clear();
    _selected = &NothingSelected;
    _kind = {};
    _withEffect = false;
}

std::span<const DrawList::Vertex> DrawList::VerticesOf(size_t batch) const {
    size_t begin = _batches[batch].firstVertex;
    // The last batch ends at _count, not at the end of _vertices, which is larger than what is in
    // use.
    size_t end = batch + 1 < _batches.size() ? _batches[batch + 1].firstVertex : _count;
    return {_vertices.data() + begin, end - begin};
}

std::span<const DrawList::ShaderEffect> DrawList::EffectsOf(size_t batch) const {
    return {_effects.data() + _batches[batch].firstEffect, size_t(_batches[batch].effects)};
}

void DrawList::Grow() {
    // Doubling keeps the number of reallocations low. A resize may move the vertices, so pointers
    // into them do not outlive it.
    _room = std::max<size_t>(1024, _room * 2);
    _vertices.resize(_room);
}

DrawList::Batch& DrawList::NewBatch() {
    Batch& batch = _batches.emplace_back();
    batch.firstVertex = _count;
    batch.firstEffect = _effects.size();
    batch.withEffect = _withEffect;
    return batch;
}

void DrawList::Select(const std::shared_ptr<Texture>& texture) {
    // One batch is drawn either with effects or without, so a change between the two opens a new
    // one.
    if (_batches.empty() || _batches.back().withEffect != _withEffect) NewBatch();
    Batch* batch = &_batches.back();
    auto end = batch->texture.begin() + batch->textures;
    auto found = std::find(batch->texture.begin(), end, texture);
    if (found == end) {
        // No slot is left. In the new batch the texture takes the first one.
        if (batch->textures == MaxTextures) batch = &NewBatch();
        found = batch->texture.begin() + batch->textures++;
        *found = texture;
    }
    _selected = texture.get();
    _kind.slot = found - batch->texture.begin();
    // Turns pixels of the texture into the range 0 to 1: pixel 64 of 256 becomes 0.25. Without a
    // texture all coordinates become 0.
    _texel = texture ? Vector2{1.0f / texture->Width(), 1.0f / texture->Height()} : Vector2{};
}

void DrawList::Fill(const Affine& world, Rect place, const Color& color) {
    // A null texture stands for plain colour and has a slot like any other. NothingSelected is not
    // null, so after Clear or LeaveEffect this selects again.
    if (_selected) Select(nullptr);
    Place(world, place, {}, Pack(color));
}

void DrawList::Quad(const std::shared_ptr<Texture>& texture, const Affine& world, Rect place, Rect source,
                    const CornerColors& tints) {
    if (!texture) return;
    float left = place.x, bottom = place.y, right = place.Right(), top = place.Top();
    // Rows of the texture count downwards while y grows upwards, so the lower edge of the place
    // takes the larger source coordinate.
    Vector2 lower{source.x, source.y + source.height}, upper{source.x + source.width, source.y};
    MeshPoint corners[4] = {{{left, bottom}, lower, tints[0]},
                            {{right, bottom}, {upper.x, lower.y}, tints[1]},
                            {{right, top}, upper, tints[2]},
                            {{left, top}, {lower.x, upper.y}, tints[3]}};
    // Both triangles share the diagonal from lower left to upper right.
    MeshPoint triangles[] = {corners[0], corners[1], corners[2], corners[0], corners[2], corners[3]};
    Triangles(texture, world, triangles);
}

void DrawList::Quad(const std::shared_ptr<Texture>& texture, const Affine& world, Rect place, Rect source,
                    const Color& tint, const PictureEffect& effect) {
    Color faded = tint.WithAlpha(tint.a * effect.opacity);
    // Whole screens fade, and the shader for effects takes far longer for each pixel.
    if (!texture || effect.OnlyFades()) return Quad(texture, world, place, source, faded);
    // Triangles finds the texture already selected and stamps its vertices with the _kind that is
    // set here.
    UseEffect(texture, source, effect);
    Quad(texture, world, place, source, faded);
    LeaveEffect();
}

void DrawList::UseEffect(const std::shared_ptr<Texture>& texture, Rect source, const PictureEffect& effect) {
    _withEffect = true;
    // _withEffect is already set, so the new batch is marked for effects. Select may open yet
    // another one, which is why the batch is fetched only after it.
    if (!_batches.empty() && _batches.back().effects == MaxEffects) NewBatch();
    Select(texture);
    Batch& batch = _batches.back();
    _kind.effect = batch.effects++;
    float angle = effect.rotation * std::numbers::pi_v<float> / 180;
    bool moves = effect.offset != Vector2() || effect.rotation != 0;
    const auto& [dark, light, tint, dodge] = std::tie(effect.dark, effect.light, effect.tint, effect.dodge);
    // Places within the texture are given as parts of it, from 0 to 1. The fourth numbers of the
    // colours carry single values that have no room of their own.
    _effects.push_back({
        .region = {source.x * _texel.x, source.y * _texel.y, source.width * _texel.x,
                   source.height * _texel.y},
        .turn = {effect.offset.x, effect.offset.y, std::sin(angle), std::cos(angle)},
        .other = {effect.other.x * _texel.x, effect.other.y * _texel.y, effect.otherRatio, effect.brightness},
        .dark = {dark.r, dark.g, dark.b, effect.monochrome},
        .light = {light.r, light.g, light.b, effect.tintRatio},
        .tint = {tint.r, tint.g, tint.b, source.height / source.width},
        .dodge = {dodge.r, dodge.g, dodge.b, moves ? 1.0f : 0.0f},
    });
}

void DrawList::LeaveEffect() {
    _withEffect = false;
    // Forces the next drawing through Select, which then leaves the batch with effects. If another
    // effect follows instead, it can join the same batch.
    _selected = &NothingSelected;
    _kind.effect = 0;
}

void DrawList::NinePatch(const std::shared_ptr<Texture>& texture, const Affine& world, Rect place,
                         Rect source, const Insets& border, float borderScale, const Color& tint,
                         const PictureEffect& effect) {
    if (!texture) return;
    bool plain = effect.OnlyFades();
    // Entered once for all nine parts, with the whole source as its region, so the effect runs
    // across the picture instead of starting anew in each part.
    if (!plain) UseEffect(texture, source, effect);
    Color color = tint.WithAlpha(tint.a * effect.opacity);
    float across = border.left + border.right, upwards = border.top + border.bottom;
    // Borders shrink together when the place is too narrow for them: borders of 20 and 20 in a
    // width of 30 are scaled by 0.75 to 15 each, and the middle column has no width left.
    float scaleX = across > 0 ? std::min(borderScale, place.width / across) : 1;
    float scaleY = upwards > 0 ? std::min(borderScale, place.height / upwards) : 1;
    float x[] = {place.x, place.x + border.left * scaleX, place.Right() - border.right * scaleX,
                 place.Right()};
    float y[] = {place.y, place.y + border.bottom * scaleY, place.Top() - border.top * scaleY, place.Top()};
    float u[] = {source.x, source.x + border.left, source.x + source.width - border.right,
                 source.x + source.width};
    // From the bottom row up, to match y, so the values fall while y rises.
    float v[] = {source.y + source.height, source.y + source.height - border.bottom, source.y + border.top,
                 source.y};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            Rect part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            Rect from{u[column], v[row + 1], u[column + 1] - u[column], v[row] - v[row + 1]};
            if (!part.Empty()) Quad(texture, world, part, from, color);
        }
    }
    if (!plain) LeaveEffect();
}

void DrawList::Triangles(const std::shared_ptr<Texture>& texture, const Affine& world,
                         std::span<const MeshPoint> points) {
    // Points beyond the last full three are ignored as well: five points give one triangle.
    if (points.size() < 3) return;
    if (texture.get() != _selected) Select(texture);
    auto vertex = [&](const MeshPoint& point) {
        Vector2 place = world.Apply(point.place), source = point.source * _texel;
        return Vertex{place.x, place.y, source.x, source.y, Pack(point.color), _kind};
    };
    for (size_t i = 0; i + 2 < points.size(); i += 3) {
        // A quad whose last corner stands on the one before.
        Vertex* out = Reserve();
        for (int corner = 0; corner < 3; ++corner) out[corner] = vertex(points[i + corner]);
        out[3] = out[2];
        // Works on the four vertices written just now, so it has to follow each group and not the
        // whole loop.
        if (!_clips.empty()) Cut();
    }
}

void DrawList::PushClip(const Affine& world, Rect place) {
    Clip clip;
    clip.outline = {world.Apply({place.x, place.y}), world.Apply({place.Right(), place.y}),
                    world.Apply({place.Right(), place.Top()}), world.Apply({place.x, place.Top()})};
    // A mirrored world turns the corners clockwise, and CutShape would then keep the outside.
    if (world.Determinant() < 0) std::reverse(clip.outline.begin(), clip.outline.end());
    clip.upright = world.Upright();
    if (const Clip* outer = _clips.empty() ? nullptr : &_clips.back()) {
        // The outer clip is already cut by those around it, so the innermost one alone holds the
        // limits of all.
        clip.outline = CutShape(std::move(clip.outline), outer->outline,
                                [](Vector2 a, Vector2 b, float part) { return Lerp(a, b, part); });
        clip.upright = clip.upright && outer->upright;
    }
    clip.bounds = BoundsOf(clip.outline);
    // An empty outline also leaves nothing of any clip that is pushed inside this one.
    if (clip.bounds.Empty()) clip.outline.clear();
    _clips.push_back(std::move(clip));
}

void DrawList::Cut() {
    const Clip& clip = _clips.back();
    Vertex* quad = _vertices.data() + _count - 4;
    auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
    auto [bottom, top] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
    const Rect& bounds = clip.bounds;
    // Merely touching an edge counts as outside. The vertices are given back by lowering _count.
    if (bounds.Empty() || right <= bounds.x || left >= bounds.Right() || top <= bounds.y ||
        bottom >= bounds.Top()) {
        _count -= 4;
        return;
    }
    bool inside = left >= bounds.x && right <= bounds.Right() && bottom >= bounds.y && top <= bounds.Top();
    // Only an upright clip fills its bounds; in a tilted one a shape can lie within the bounds and
    // still stick out of the outline.
    if (inside && clip.upright) return;

    // A copy, because the vertices are changed in place below, or their room is used again while
    // CutTriangle still reads them.
    Vertex whole[4] = {quad[0], quad[1], quad[2], quad[3]};
    bool upright =
        quad[0].x == quad[3].x && quad[1].x == quad[2].x && quad[0].y == quad[1].y && quad[2].y == quad[3].y;
    bool oneColor = quad[0].color == quad[1].color && quad[0].color == quad[2].color;
    if (clip.upright && upright && oneColor) {
        // Across the quad u follows x and v follows y.
        float perX = (whole[1].u - whole[0].u) / (whole[1].x - whole[0].x);
        float perY = (whole[3].v - whole[0].v) / (whole[3].y - whole[0].y);
        for (int i = 0; i < 4; ++i) {
            quad[i].x = std::clamp(quad[i].x, bounds.x, bounds.Right());
            quad[i].y = std::clamp(quad[i].y, bounds.y, bounds.Top());
            // Moves the texture along with the corner: if x runs from 0 to 10 and u from 0 to 1, a
            // left edge pushed to 4 gets u = 0.4, and the picture is cut, not squeezed.
            quad[i].u += (quad[i].x - whole[i].x) * perX;
            quad[i].v += (quad[i].y - whole[i].y) * perY;
        }
        return;
    }
    _count -= 4;
    CutTriangle(whole[0], whole[1], whole[2]);
    // When the last corner repeats the third there is no second triangle.
    if (whole[3].x != whole[2].x || whole[3].y != whole[2].y) CutTriangle(whole[0], whole[2], whole[3]);
}

void DrawList::CutTriangle(const Vertex& a, const Vertex& b, const Vertex& c) {
    auto mix = [](const Vertex& from, const Vertex& to, float part) {
        return Vertex{Lerp(from.x, to.x, part),
                      Lerp(from.y, to.y, part),
                      Lerp(from.u, to.u, part),
                      Lerp(from.v, to.v, part),
                      MixColor(from.color, to.color, part),
                      from.kind};
    };
    std::vector<Vertex> shape = CutShape(std::vector<Vertex>{a, b, c}, _clips.back().outline, mix);
    // A fan around the first point, two triangles to a group. Five points give 0, 1, 2, 3 and then
    // 0, 3, 4, 4, the last corner being repeated when none is left. Fewer than three points give
    // nothing.
    for (size_t i = 1; i + 1 < shape.size(); i += 2) {
        Vertex* out = Reserve();
        out[0] = shape[0];
        out[1] = shape[i];
        out[2] = shape[i + 1];
        out[3] = shape[std::min(i + 2, shape.size() - 1)];
    }
}

}  // namespace engine
