#pragma once

#include <array>
#include <bit>
#include <cstddef>
#include <cstring>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/graphics/PictureEffect.h"
#include "engine/graphics/Texture.h"

namespace engine {

enum class Blend : uint8_t { Normal, Additive };

// From the lower left corner on, against the clock.
using CornerColors = std::array<Color, 4>;

// A corner of a free mesh: where it stands, the texture's pixel there, its colour.
struct MeshPoint {
    Vector2 place;
    Vector2 source;
    Color color;
};

// What is to be drawn, in painter's order. Places are in the space of `world`, y upwards; sources are in
// pixels from the texture's top left corner, y downwards. A recorded list can be drawn many times.
class DrawList {
  public:
    void Clear();
    int Quads() const { return int(_count / 4); }
    int Batches() const { return int(_batches.size()); }

    void Fill(const Affine& world, Rect place, const Color& color);
    // A missing texture draws nothing.
    void Quad(const std::shared_ptr<Texture>& texture, const Affine& world, Rect place, Rect source,
              const Color& tint);
    void Quad(const std::shared_ptr<Texture>& texture, const Affine& world, Rect place, Rect source,
              const CornerColors& tints);
    void Quad(const std::shared_ptr<Texture>& texture, const Affine& world, Rect place, Rect source,
              const Color& tint, const PictureEffect& effect);
    // The border keeps its size, times `borderScale`; where the place is too small for that, it shrinks to
    // fit.
    void NinePatch(const std::shared_ptr<Texture>& texture, const Affine& world, Rect place, Rect source,
                   const Insets& border, float borderScale, const Color& tint,
                   const PictureEffect& effect = {});
    // Three points a triangle. Without a texture the colours are drawn plain.
    void Triangles(const std::shared_ptr<Texture>& texture, const Affine& world,
                   std::span<const MeshPoint> points);

    // Holds until it is set again. Costs no batch.
    void SetBlend(Blend blend) { _kind.cover = blend == Blend::Normal ? 255 : 0; }

    // What follows shows only inside this rectangle and those pushed before. It may be turned. Costs no
    // batch.
    void PushClip(const Affine& world, Rect place);
    void PopClip() { _clips.pop_back(); }
    // Encloses what the clips leave visible; where it is empty nothing need be recorded. None without a clip.
    const Rect* ClipBounds() const { return _clips.empty() ? nullptr : &_clips.back().bounds; }

  private:
    friend class Renderer;
    friend class ShownView;

    static constexpr int MaxTextures = 8;
    static constexpr int MaxEffects = 16;

    // How the shader takes a vertex.
    struct Kind {
        uint8_t slot = 0;     // of the batch's textures
        uint8_t cover = 255;  // 0 lets the background shine through: additive
        uint8_t effect = 0;   // of the batch's effects
        uint8_t unused = 0;
    };
    struct Vertex {
        float x, y;
        float u, v;
        uint32_t color;  // straight, red in the lowest byte
        Kind kind;
    };
    struct ShaderEffect {
        float region[4];  // left, top, width, height of the source
        float turn[4];    // offset, sine, cosine
        float other[4];   // offset, ratio, brightness
        float dark[4];    // colour, monochrome ratio
        float light[4];   // colour, tint ratio
        float tint[4];    // colour, height to width of the picture
        float dodge[4];   // colour, whether it moves
    };
    struct Batch {
        size_t firstVertex = 0;
        size_t firstEffect = 0;
        bool withEffect = false;
        int effects = 0;
        int textures = 0;
        std::array<std::shared_ptr<Texture>, MaxTextures> texture;  // none: plain colour
    };
    struct Clip {
        Rect bounds;
        bool upright = true;
        std::vector<Vector2> outline;  // against the clock
    };

    std::span<const Vertex> VerticesOf(size_t batch) const;
    std::span<const ShaderEffect> EffectsOf(size_t batch) const;

    static uint32_t Pack(const Color& color);
    void Select(const std::shared_ptr<Texture>& texture);
    Batch& NewBatch();
    void UseEffect(const std::shared_ptr<Texture>& texture, Rect source, const PictureEffect& effect);
    void LeaveEffect();
    Vertex* Reserve();
    void Grow();
    void Place(const Affine& world, Rect place, Rect source, uint32_t color);
    // Cuts the quad recorded last.
    void Cut();
    void CutTriangle(const Vertex& a, const Vertex& b, const Vertex& c);

    static inline const char NothingSelected = 0;

    std::vector<Vertex> _vertices;  // only _count of them are in use
    size_t _count = 0;
    size_t _room = 0;  // their size; four at a time, as they are taken
    std::vector<Batch> _batches;
    std::vector<ShaderEffect> _effects;
    std::vector<Clip> _clips;

    // The texture that the next quad takes without a search: its address, null for plain colour.
    const void* _selected = &NothingSelected;
    Vector2 _texel;  // one pixel of it, as a share of its size
    Kind _kind;
    bool _withEffect = false;
};

// All four parts at once, since every quad comes by here.
inline uint32_t DrawList::Pack(const Color& color) {
    using Parts = float __attribute__((ext_vector_type(4)));
    using Bytes = uint8_t __attribute__((ext_vector_type(4)));
    Parts parts = __builtin_elementwise_max(std::bit_cast<Parts>(color), Parts(0));
    parts = __builtin_elementwise_min(parts, Parts(1)) * 255 + 0.5f;
    return std::bit_cast<uint32_t>(__builtin_convertvector(parts, Bytes));
}

inline DrawList::Vertex* DrawList::Reserve() {
    if (_count == _room) Grow();
    Vertex* first = _vertices.data() + _count;
    _count += 4;
    return first;
}

// The same for a corner: its place in the world, then in the texture.
inline void DrawList::Place(const Affine& world, Rect place, Rect source, uint32_t color) {
    using Parts = float __attribute__((ext_vector_type(4)));
    static_assert(offsetof(Vertex, color) == sizeof(Parts));
    Parts axes{world.a, world.b, world.c, world.d};
    Parts start = axes * Parts{place.x, place.x, place.y, place.y};
    Parts sides = axes * Parts{place.width, place.width, place.height, place.height};
    Parts piece = std::bit_cast<Parts>(source) * Parts{_texel.x, _texel.y, _texel.x, _texel.y};

    Parts low{start.x + start.z + world.tx, start.y + start.w + world.ty, piece.x, piece.y + piece.w};
    Parts across{sides.x, sides.y, piece.z, 0};
    Parts up{sides.z, sides.w, 0, -piece.w};
    Vertex* out = Reserve();
    auto put = [&](Vertex& corner, Parts parts) {
        std::memcpy(&corner, &parts, sizeof(parts));
        corner.color = color;
        corner.kind = _kind;
    };
    put(out[0], low);
    put(out[1], low + across);
    put(out[2], low + across + up);
    put(out[3], low + up);
    if (!_clips.empty()) Cut();
}

inline void DrawList::Quad(const std::shared_ptr<Texture>& texture, const Affine& world, Rect place,
                           Rect source, const Color& tint) {
    if (!texture) return;
    if (texture.get() != _selected) Select(texture);
    Place(world, place, source, Pack(tint));
}

}  // namespace engine
