#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// Mincho for titles, names and the story, gothic for everything small.
enum class FontFamily : uint8_t { Gothic, Mincho };

// Justify fills the width on every line but a paragraph's last.
enum class TextAlign : uint8_t { Left, Centre, Right, Justify };
enum class TextVerticalAlign : uint8_t { Top, Middle, Bottom };

struct TextShadow {
    Vector2 offset{0, -2};
    float blur = 0;
    Color color = Color::Clear();  // clear: none

    friend constexpr bool operator==(const TextShadow&, const TextShadow&) = default;
};

struct TextRim {
    float width = 0;  // 0: none
    Color color;

    friend constexpr bool operator==(const TextRim&, const TextRim&) = default;
};

// How a text looks. Lengths are in the units of the node that shows it.
struct TextStyle {
    FontFamily family = FontFamily::Gothic;
    bool bold = false;
    bool italic = false;
    float size = 28;
    Color color = Color::Hex(0x3A2144);
    float letterSpacing = 0;
    float lineHeight = 0;  // 0: as the size of the letters asks
    TextAlign align = TextAlign::Left;
    TextVerticalAlign verticalAlign = TextVerticalAlign::Top;
    bool wrap = true;  // at the width of the box
    // Lines end behind 、 and 。 where that makes no more of them. Centred ones always do.
    bool phrases = false;
    bool cut = false;     // leave away lines that the height of the box has no room for
    bool markup = false;  // <color=#RRGGBB> <size=32> <b> <i>; never for what players typed
    TextShadow shadow;
    TextRim rim;

    friend constexpr bool operator==(const TextStyle&, const TextStyle&) = default;
};

// What markup can change within a text.
struct TextLook {
    float size = 0;
    bool bold = false;
    bool italic = false;
    Color color;
};

}  // namespace engine
