#include "engine/text/TextPainter.h"

namespace engine {
namespace {

// Larger letters are drawn at this size, in pixels, and scaled.
constexpr float LargestLetter = 256;

uint8_t ToQuarters(float pixels) { return uint8_t(std::clamp(pixels * 4, 0.0f, 255.0f)); }

// Of a long text in a scroll view most lines are. Generous: letters and their shadows stand out of their
// line.
bool IsClippedAway(const DrawList& list, const Affine& world, Vector2 start, float lineHeight) {
    const Rect* clip = list.ClipBounds();
    if (!clip || !world.Upright()) return false;
    float y = world.Apply(start).y, reach = std::abs(world.d) * lineHeight * 2;
    return y + reach < clip->y || y - reach > clip->Top();
}

}  // namespace

// One pass over the letters: their shadow, their rim, or themselves.
struct TextPainter::Layer {
    const Color* color = nullptr;  // none: each letter's own
    Vector2 offset;
    float rim = 0;
    float blur = 0;
};

template <typename Show>
void TextPainter::ForEachLayer(const TextStyle& style, Show show) {
    if (style.shadow.color.a > 0) {
        show(Layer{&style.shadow.color, style.shadow.offset, style.rim.width, style.shadow.blur});
    }
    if (style.rim.width > 0) show(Layer{&style.rim.color, {}, style.rim.width, 0});
    show(Layer{});
}

GlyphKey TextPainter::KeyOf(const TextLayout::Glyph& glyph, const TextLook& look, const Layer& layer,
                            float letters) {
    float size = std::min(look.size * letters, LargestLetter);
    return {glyph.glyph,
            glyph.face,
            look.italic,
            uint16_t(std::lround(size * 4)),
            ToQuarters(layer.rim * letters),
            ToQuarters(layer.blur * letters)};
}

void TextPainter::Draw(DrawList& list, const TextLayout& text, const Affine& world, Vector2 corner,
                       const Color& tint, const TextScreen& screen, int visible) {
    ForEachLayer(text.Style(),
                 [&](const Layer& layer) { Draw(list, text, world, corner, tint, screen, visible, layer); });
}

void TextPainter::Draw(DrawList& list, const TextLayout& text, const Affine& world, Vector2 corner,
                       const Color& tint, const TextScreen& screen, int visible, const Layer& layer) {
    bool atRest = world.Upright() &&
                  std::abs(world.a * screen.pixels - screen.letters) < 0.001f * screen.letters &&
                  world.a == world.d;
    const float pixel = 1 / screen.letters;
    auto run = text.Runs().begin();
    for (const TextLayout::Line& line : text.Lines()) {
        if (int64_t(line.begin) >= visible) break;
        Vector2 start = corner + layer.offset + Vector2{line.x, line.baseline};
        if (IsClippedAway(list, world, start, line.height)) continue;
        if (atRest) {
            Vector2 place = (world.Apply(start) - screen.origin) * screen.pixels;
            start = start + Vector2{std::round(place.x) - place.x, std::round(place.y) - place.y} * pixel;
        }
        uint32_t end = std::min(line.end, uint32_t(visible));
        for (uint32_t i = line.begin; i < end; ++i) {
            while (run->end <= i) ++run;
            const TextLook& look = run->look;
            const GlyphAtlas::Place& glyph =
                _atlas.Find(KeyOf(text.Glyphs()[i], look, layer, screen.letters));
            if (!glyph.page) continue;
            // Whole pixels between letters too, so that they move as one.
            float pen = std::round((text.PenAt(line, i) - line.x) * screen.letters) * pixel;
            float scale = pixel * std::max(1.0f, look.size * screen.letters / LargestLetter);
            Rect place{start.x + pen + glyph.corner.x * scale, start.y + glyph.corner.y * scale,
                       glyph.source.width * scale, glyph.source.height * scale};
            // Rim, shadow and words with a colour of their own fade with the tint, but keep their colour.
            const Color* own = layer.color || look.color == text.Style().color ? layer.color : &look.color;
            Color color = own ? own->WithAlpha(own->a * tint.a) : look.color * tint;
            list.Quad(glyph.page, world, place, glyph.source, color);
        }
    }
}

}  // namespace engine
