#include "engine/text/TextLayout.h"

#include "engine/text/TextMarkup.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

// Of the square that an ideograph fills, this much stands above the base line.
constexpr float AboveBaseLine = 0.88f;
constexpr float NaturalLineHeight = 1.45f;
// A line that would have to be spread further than this share of its letters' size stays as it is.
constexpr float WidestGap = 0.12f;
// A box made as wide as its text may have lost as much to rounding.
constexpr float Slack = 0.01f;

constexpr bool IsOneOf(LetterKind kind, std::initializer_list<LetterKind> kinds) {
    return std::ranges::find(kinds, kind) != kinds.end();
}

constexpr bool MayBreak(LetterKind before, LetterKind after) {
    using enum LetterKind;
    if (IsOneOf(after, {Space, Close, Stop, Inner, CloseNarrow})) return false;
    if (IsOneOf(before, {Open, OpenNarrow})) return false;
    if (IsOneOf(before, {Word, CloseNarrow}) && IsOneOf(after, {Word, OpenNarrow})) return false;
    return !(before == Joined && after == Joined);
}

// Where two blank halves of squares would meet, one is enough.
constexpr bool ShareBlank(LetterKind before, LetterKind after) {
    using enum LetterKind;
    if (IsOneOf(before, {Close, Stop})) return IsOneOf(after, {Close, Stop, Open});
    return before == Open && after == Open;
}

// How much of a letter may stand outside of the right edge.
constexpr float Overhang(LetterKind kind) {
    return kind == LetterKind::Stop ? 1.0f : kind == LetterKind::Close ? 0.5f : 0.0f;
}

constexpr bool IsFlushLeft(const TextStyle& style) {
    return style.align == TextAlign::Left || style.align == TextAlign::Justify;
}

struct PairRule {
    bool mayBreak;
    bool shareBlank;
};

constexpr size_t Kinds = size_t(LetterKind::CloseNarrow) + 1;
constexpr auto PairRules = [] {
    std::array<std::array<PairRule, Kinds>, Kinds> rules{};
    for (size_t before = 0; before < Kinds; ++before) {
        for (size_t after = 0; after < Kinds; ++after) {
            rules[before][after] = {MayBreak(LetterKind(before), LetterKind(after)),
                                    ShareBlank(LetterKind(before), LetterKind(after))};
        }
    }
    return rules;
}();

}  // namespace

// Walks a text once. Glyphs keep their place in the paragraph; a line remembers where in it it begins.
class TextLayout::Setter {
  public:
    // `atStops`: lines end behind 、 and 。 where they can.
    Setter(TextLayout& out, Fonts& fonts, float limit, bool atStops = false)
        : _out(out), _fonts(fonts), _limit(limit), _atStops(atStops) {}

    void AddAll(std::string_view text) {
        _out._glyphs.clear();
        _out._runs.clear();
        _out._lines.clear();
        const TextStyle& style = _out._style;
        TextLook look{style.size, style.bold, style.italic, style.color};
        if (style.markup) {
            AddMarked(text, look);
        } else {
            Add(text, 0, look);
        }
        EndParagraph(uint32_t(text.size()), uint32_t(text.size()));
    }

    // Lines end behind 、 and 。 where that makes no more of them. Otherwise centred ones become as narrow as
    // their number allows, which leaves none with a letter or two.
    static void Balance(TextLayout& out, Fonts& fonts, std::string_view text, float widest) {
        size_t lines = out._lines.size();
        Setter stopping(out, fonts, widest, true);
        stopping.AddAll(text);
        if (!stopping._isTorn && out._lines.size() == lines) return;
        float narrow = out._style.align == TextAlign::Centre ? widest / 2 : widest;
        while (widest - narrow > out._style.size / 4) {
            float middle = (narrow + widest) / 2;
            Setter(out, fonts, middle).AddAll(text);
            (out._lines.size() > lines ? narrow : widest) = middle;
        }
        Setter(out, fonts, widest).AddAll(text);
    }

  private:
    // A place where the line can end, and what it would be then.
    struct Break {
        uint32_t glyph = 0;
        uint32_t source = 0;
        float pen = 0;     // of the letter behind it
        float end = 0;     // behind the last letter
        float inkEnd = 0;  // behind the last one that is not a space
        uint32_t spaces = 0;
        float indent = 0;  // blank of the letter behind it, when that begins a line
    };

    void AddMarked(std::string_view text, const TextLook& look) {
        TextMarkup markup(look);
        size_t plain = 0;
        for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at)) {
            TextLook before = markup.Look();
            size_t length = markup.Take(text.substr(at));
            if (length > 0) {
                Add(text.substr(plain, at - plain), uint32_t(plain), before);
                plain = at + length;
            }
            at += std::max<size_t>(length, 1);
        }
        Add(text.substr(plain), uint32_t(plain), markup.Look());
    }

    void Add(std::string_view piece, uint32_t source, const TextLook& look) {
        FontFace face = FaceOf(_out._style.family, look.bold);
        size_t begin = _out._glyphs.size();
        for (std::string_view rest = piece; !rest.empty();) {
            auto at = source + uint32_t(piece.size() - rest.size());
            char32_t character = TakeCharacter(rest);
            if (character == '\n') {
                EndParagraph(at, at + 1);
                continue;
            }
            const FontLetter& letter = _fonts.Find(face, character);
            if (letter.kind != LetterKind::Hidden) Add(letter, at, look.size);
        }
        size_t end = _out._glyphs.size();
        if (end > begin || _out._runs.empty()) _out._runs.push_back({look, uint32_t(end)});
    }

    void EndParagraph(uint32_t sourceEnd, uint32_t next) {
        EndLine({uint32_t(_out._glyphs.size()), sourceEnd, _pen, _end, _end}, false);
        _line.source = next;
        _lineX = _pen = _end = _inkEnd = 0;
        _before = LetterKind::Unknown;
    }

    void Add(const FontLetter& letter, uint32_t source, float size) {
        auto index = uint32_t(_out._glyphs.size());
        const PairRule& rule = PairRules[size_t(_before)][size_t(letter.kind)];
        if (rule.shareBlank) _pen -= size / 2;
        Break here{
            index, source, _pen, _end, _inkEnd, _spaces, letter.kind == LetterKind::Open ? size / 2 : 0};
        if (rule.mayBreak) _break = here;
        if (rule.mayBreak && _atStops && _before == LetterKind::Stop) _stop = here;
        // A text that begins with a bracket stands flush with what is above and below it.
        if (_pen == 0 && index == _line.begin && IsFlushLeft(_out._style)) {
            _line.x = -here.indent;
            _lineX = here.indent;
        }
        _out._glyphs.push_back({_pen, source, letter.glyph, letter.face});

        _end = _pen + letter.advance * size;
        bool space = letter.kind == LetterKind::Space;
        float needed = space ? 0 : _end - Overhang(letter.kind) * size;
        while (needed - _lineX > _limit + Slack && index > _line.begin) {
            const Break& usual = _break.glyph > _line.begin ? _break : here;
            bool stops = _stop.glyph > _line.begin;
            _isTorn |= !stops;
            EndLine(stops ? _stop : usual, true);
        }
        _spaces = space ? _spaces + 1 : 0;
        if (!space) _inkEnd = _end;
        _pen = _end + _out._style.letterSpacing;
        _before = letter.kind;
    }

    void EndLine(const Break& at, bool wrapped) {
        _line.end = at.glyph;
        _line.sourceEnd = at.source;
        _line.after = at.end - _lineX;
        _line.width = std::min((wrapped ? at.inkEnd : at.end) - _lineX, _limit);
        bool stops = at.glyph == _stop.glyph;  // early, behind a phrase
        if (wrapped && !stops && _out._style.align == TextAlign::Justify) {
            auto gaps = float(_line.end - _line.begin - at.spaces) - 1;
            float gap = gaps > 0 ? (_limit - _line.width) / gaps : 0;
            if (gap <= _out._style.size * WidestGap) _line.gap = gap;
        }
        _out._lines.push_back(_line);
        _line = {.begin = at.glyph, .source = at.source, .x = -at.indent};
        _lineX = at.pen + at.indent;
    }

    TextLayout& _out;
    Fonts& _fonts;
    float _limit;
    bool _atStops;
    bool _isTorn = false;  // a line ended elsewhere

    Line _line;
    Break _break;
    Break _stop;
    float _lineX = 0;  // the place in the paragraph where the line has its left edge
    float _pen = 0;
    float _end = 0;
    float _inkEnd = 0;
    uint32_t _spaces = 0;  // at the end
    LetterKind _before = LetterKind::Unknown;
};

void TextLayout::Set(Fonts& fonts, std::string_view text, const TextStyle& style, Vector2 box) {
    _style = style;
    float widest = style.wrap ? box.x : std::numeric_limits<float>::infinity();
    Setter(*this, fonts, widest).AddAll(text);

    bool wrapped = _lines.size() > 1 + size_t(std::ranges::count(text, '\n'));
    if (wrapped && (style.phrases || style.align == TextAlign::Centre))
        Setter::Balance(*this, fonts, text, widest);
    Arrange(box);
}

void TextLayout::Arrange(Vector2 box) {
    _size = {};
    size_t run = 0;
    for (Line& line : _lines) {
        while (run + 1 < _runs.size() && _runs[run].end <= line.begin) ++run;
        float size = _runs[run].look.size;
        for (size_t next = run + 1; next < _runs.size() && _runs[next - 1].end < line.end; ++next) {
            size = std::max(size, _runs[next].look.size);
        }
        line.height = _style.lineHeight > 0 ? _style.lineHeight : size * NaturalLineHeight;
        line.baseline = -_size.y - (line.height - size) / 2 - size * AboveBaseLine;
        _size = {std::max(_size.x, line.width), _size.y + line.height};
    }

    float shown = _size.y;
    while (_style.cut && shown > box.y && _lines.size() > 1) {
        shown -= _lines.back().height;
        _lines.pop_back();
    }
    float free = box.y - shown;
    float top = box.y - free * float(_style.verticalAlign) / 2;
    for (Line& line : _lines) {
        float shift = IsFlushLeft(_style) ? 0 : (box.x - line.width) * float(_style.align) / 2;
        line.x += shift;
        line.after += shift;
        line.baseline += top;
    }
}

Vector2 TextLayout::CaretAt(size_t source) const {
    if (_lines.empty()) return {};
    auto next = std::ranges::upper_bound(_lines, source, {}, &Line::source);
    const Line& line = next == _lines.begin() ? *next : *std::prev(next);
    Vector2 place{line.after, line.baseline - _style.size * (1 - AboveBaseLine)};
    for (uint32_t i = line.begin; i < line.end; ++i) {
        if (_glyphs[i].source < source) continue;
        place.x = PenAt(line, i);
        break;
    }
    return place;
}

size_t TextLayout::SourceAt(Vector2 point) const {
    if (_lines.empty()) return 0;
    const Line* line = &_lines.front();
    for (const Line& candidate : _lines) {
        // The upper edge of its line; what lies above belongs to the line before.
        float above = (candidate.height - _style.size) / 2 + _style.size * AboveBaseLine;
        if (point.y <= candidate.baseline + above) line = &candidate;
    }
    for (uint32_t i = line->begin; i < line->end; ++i) {
        float next = i + 1 < line->end ? PenAt(*line, i + 1) : line->after;
        if (point.x < (PenAt(*line, i) + next) / 2) return _glyphs[i].source;
    }
    return line->sourceEnd;
}

float TextWidth(Fonts& fonts, std::string_view text, const TextStyle& style) {
    TextStyle unwrapped = style;
    unwrapped.wrap = false;
    return TextLayout(fonts, text, unwrapped, {}).Size().x;
}

float TextHeight(Fonts& fonts, std::string_view text, const TextStyle& style, float width) {
    return TextLayout(fonts, text, style, {width, 0}).Size().y;
}

}  // namespace engine
