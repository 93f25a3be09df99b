#pragma once

#include <string_view>
#include <vector>

#include "engine/text/Fonts.h"

namespace engine {

// A text set in lines. Places are in the units of the style, from the box's lower left corner, y upwards.
class TextLayout {
  public:
    struct Glyph {
        float x;          // of the pen, before the line is moved to its place
        uint32_t source;  // where its character begins in the text, in bytes
        uint16_t glyph;
        FontFace face;
    };
    // Letters of one look. Without markup there is one run.
    struct Run {
        TextLook look;
        uint32_t end;  // the first glyph behind it
    };
    struct Line {
        uint32_t begin = 0;
        uint32_t end = 0;
        uint32_t source = 0;  // the bytes of the text that it holds, without its line break
        uint32_t sourceEnd = 0;
        float x = 0;      // of the pen before the first letter
        float after = 0;  // of the pen behind the last one
        float gap = 0;    // added between letters to fill the width
        float width = 0;  // without what hangs over the edge
        float height = 0;
        float baseline = 0;
    };

    TextLayout() = default;
    TextLayout(Fonts& fonts, std::string_view text, const TextStyle& style, Vector2 box) {
        Set(fonts, text, style, box);
    }
    // Keeps its memory from one text to the next.
    void Set(Fonts& fonts, std::string_view text, const TextStyle& style, Vector2 box);

    const TextStyle& Style() const { return _style; }
    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<Run>& Runs() const { return _runs; }
    const std::vector<Line>& Lines() const { return _lines; }
    // What is shown one by one: every character but line breaks and markup.
    int Letters() const { return int(_glyphs.size()); }
    // Of what was set, whatever the box.
    Vector2 Size() const { return _size; }

    float PenAt(const Line& line, uint32_t glyph) const {
        return line.x + _glyphs[glyph].x - _glyphs[line.begin].x + line.gap * float(glyph - line.begin);
    }

    // For typing: the lower end of the caret before the character at this byte, and the byte nearest to a
    // point.
    Vector2 CaretAt(size_t source) const;
    size_t SourceAt(Vector2 point) const;

  private:
    class Setter;
    void Arrange(Vector2 box);

    TextStyle _style;
    std::vector<Glyph> _glyphs;
    std::vector<Run> _runs;
    std::vector<Line> _lines;
    Vector2 _size;
};

// Width of the longest line without wrapping.
float TextWidth(Fonts& fonts, std::string_view text, const TextStyle& style);
// Height when the text is wrapped at this width.
float TextHeight(Fonts& fonts, std::string_view text, const TextStyle& style, float width);

}  // namespace engine
