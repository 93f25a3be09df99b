/*
 * Shows a text in the rectangle of its node and tells how much room it wants. A new text, style,
 * rim or shadow goes through Restyled, which voids the layout; Layout sets the text again when it
 * is next asked for, or when the node has another size. The count of visible letters and the state
 * colour only mark the picture as changed, since they first matter in Draw. Fonts, painter and
 * translation come from the one Texts that the game keeps.
 */
#include "engine/view/Label.h"

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace engine {

template <>
struct Words<FontFamily> {
    static constexpr std::pair<std::string_view, FontFamily> all[] = {{"gothic", FontFamily::Gothic},
                                                                      {"mincho", FontFamily::Mincho}};
};
template <>
struct Words<TextAlign> {
    static constexpr std::pair<std::string_view, TextAlign> all[] = {{"left", TextAlign::Left},
                                                                     {"centre", TextAlign::Centre},
                                                                     {"right", TextAlign::Right},
                                                                     {"justify", TextAlign::Justify}};
};
template <>
struct Words<TextVerticalAlign> {
    static constexpr std::pair<std::string_view, TextVerticalAlign> all[] = {
        {"top", TextVerticalAlign::Top},
        {"middle", TextVerticalAlign::Middle},
        {"bottom", TextVerticalAlign::Bottom}};
};

REGISTER_COMPONENT(Label);

namespace {
Texts& TheTexts() { return Game::Current().Keep<Texts>(); }
}  // namespace

void Label::Describe(Description& d) {
    Graphic::Describe(d);
    d.Field("text", &Label::SetTranslated)
        .Field("font", &Label::SetStyleField<&TextStyle::family, FontFamily>)
        .Field("bold", &Label::SetStyleField<&TextStyle::bold, bool>)
        .Field("textSize", &Label::SetStyleField<&TextStyle::size, float>)
        .Field("spacing", &Label::SetStyleField<&TextStyle::letterSpacing, float>)
        .Field("lineHeight", &Label::SetStyleField<&TextStyle::lineHeight, float>)
        .Field("align", &Label::SetStyleField<&TextStyle::align, TextAlign>)
        .Field("valign", &Label::SetStyleField<&TextStyle::verticalAlign, TextVerticalAlign>)
        .Field("wrap", &Label::SetStyleField<&TextStyle::wrap, bool>)
        .Field("phrases", &Label::SetStyleField<&TextStyle::phrases, bool>)
        .Field("cut", &Label::SetStyleField<&TextStyle::cut, bool>)
        .Field("markup", &Label::SetStyleField<&TextStyle::markup, bool>)
        .Field("shrink", &Label::SetShrink)
        .Field("rim", &Label::SetRim)
        .Field("shadow", &Label::SetShadow);
}

// The colour of a label is that of its letters: what its style says of colour would only tint it once more.
Label::Label() {
    // Graphics take taps unless told otherwise; a text on a button would catch those meant for the
    // button.
    SetTakesTaps(false);
    SetColor(_style.color);
    // Must follow the line above, which still reads the style's colour. White times the tint is
    // the tint itself, and letters that markup gives another colour are told apart by differing
    // from it.
    _style.color = Color::White();
}

void Label::Restyled() {
    // Stands for no layout: it differs from the size of any node that is not negative, so the next
    // Layout sets the text anew.
    _laidOutFor = {-1, -1};
    GetNode().WantedSizeChanged();
    Changed();
}

// Wide enough to be read over any picture.
void Label::SetRim(Color color) {
    _style.rim = {.width = 3, .color = color};
    Restyled();
}

void Label::SetShadow(Color color) {
    _style.shadow.color = color;
    Restyled();
}

void Label::SetText(std::string text) {
    if (text == _text) return;
    _text = std::move(text);
    Restyled();
}

void Label::SetTranslated(std::string text) {
    auto& translate = TheTexts().translate;
    // Without a translation set, the text is shown as it was given.
    SetText(translate ? translate(text) : std::move(text));
}

void Label::SetStyle(const TextStyle& style) {
    if (style == _style) return;
    _style = style;
    Restyled();
}

void Label::SetVisibleLetters(int count) {
    if (count == _visible) return;
    _visible = count;
    Changed();
}

const TextLayout& Label::Layout() const {
    Vector2 size = GetNode().Size();
    if (size != _laidOutFor) {
        _layout.Set(TheTexts().fonts, _text, StyleFor(size.x), size);
        _laidOutFor = size;
    }
    return _layout;
}

// Makes letters smaller until the longest unwrapped line fits, but not below the part in _shrink.
// At a width of 300, a line of 400 gives 0.75: with a _shrink of 0.5, size 28 becomes 21 and the
// text is not wrapped. A line of 1200 gives 0.25, so the size stops at 14 and wrapping stays on if
// the style has it.
TextStyle Label::StyleFor(float width) const {
    if (_shrink >= 1 || width <= 0) return _style;
    // A text of no width gives an infinite part, which leaves the style as it is.
    float part = width / TextWidth(TheTexts().fonts, _text, _style);
    if (part >= 1) return _style;
    TextStyle style = _style;
    // Has to come before the part is raised to _shrink; after that it could not be smaller, and no
    // text would wrap.
    style.wrap = style.wrap && part < _shrink;
    part = std::max(part, _shrink);
    style.size *= part;
    style.letterSpacing *= part;
    style.lineHeight *= part;
    return style;
}

void Label::SetStateColor(const std::optional<Color>& color) {
    if (color == _stateColor) return;
    _stateColor = color;
    Changed();
}

// Measured in the unshrunk style, so that a label asks for its full size first. Rounded up, since
// a box a fraction too narrow would already wrap or shrink the text.
float Label::WantedWidth() { return std::ceil(TextWidth(TheTexts().fonts, _text, _style)); }
float Label::WantedHeight(float width) {
    // Uses the same style as Layout does at this width, so that the height suits the letters as
    // they are shown.
    return std::ceil(TextHeight(TheTexts().fonts, _text, StyleFor(width), width));
}

void Label::Draw(Painter& painter) {
    if (_text.empty()) return;
    Rect rect = GetNode().LocalRect();
    Color tint = Tint(painter);
    // Replaces the colour but keeps the alpha, so that the label still fades with its groups.
    if (_stateColor) tint = _stateColor->WithAlpha(tint.a);
    TheTexts().painter.Draw(painter.list, Layout(), GetNode().World(), {rect.x, rect.y}, tint, painter.screen,
                            _visible);
}

}  // namespace engine
