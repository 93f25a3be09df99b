#pragma once

#include <limits>

#include "engine/graphics/DrawList.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"

namespace engine {

// How the world of a text meets the pixels of the screen: letters at rest stand on whole pixels.
struct TextScreen {
    Vector2 origin;    // a place in the world that lies on a pixel's corner
    float pixels = 1;  // in a unit of the world
    float letters =
        1;  // in a unit of the text at rest; while a dialog grows, its letters are scaled, not drawn anew
};

class TextPainter {
  public:
    static constexpr int All = std::numeric_limits<int>::max();

    explicit TextPainter(Fonts& fonts) : _atlas(fonts) {}

    // `corner` is where the layout's box has its lower left corner. Of the letters only the first `visible`
    // are shown.
    void Draw(DrawList& list, const TextLayout& text, const Affine& world, Vector2 corner, const Color& tint,
              const TextScreen& screen, int visible = All);

    void BeginFrame() { _atlas.BeginFrame(); }

  private:
    struct Layer;
    template <typename Show>
    static void ForEachLayer(const TextStyle& style, Show show);
    static GlyphKey KeyOf(const TextLayout::Glyph& glyph, const TextLook& look, const Layer& layer,
                          float letters);
    void Draw(DrawList& list, const TextLayout& text, const Affine& world, Vector2 corner, const Color& tint,
              const TextScreen& screen, int visible, const Layer& layer);

    GlyphAtlas _atlas;
};

}  // namespace engine
