#pragma once

#include "engine/graphics/Pixels.h"
#include "engine/text/Fonts.h"

namespace engine {

// A letter to be drawn. Lengths are in quarters of a pixel.
struct GlyphKey {
    uint16_t glyph = 0;
    FontFace face = FontFace::None;
    bool italic = false;
    uint16_t size = 0;
    uint8_t rim = 0;  // not the letter, but a line of that width on both sides of its edge
    uint8_t blur = 0;

    friend bool operator==(const GlyphKey&, const GlyphKey&) = default;
};

struct GlyphPicture {
    Pixels pixels;  // one byte each, with one transparent pixel around; empty for a space
    int left = 0;   // of the lower left corner, from the pen on the base line
    int bottom = 0;
};

GlyphPicture DrawGlyph(Fonts& fonts, const GlyphKey& key);

}  // namespace engine
