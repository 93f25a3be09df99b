#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/scene/Arranger.h"
#include "engine/text/TextPainter.h"
#include "engine/view/Graphic.h"

namespace engine {

// What all labels share.
struct Texts {
    explicit Texts(std::filesystem::path fontFolder = "content/fonts") : fonts(std::move(fontFolder)) {}

    Fonts fonts;
    TextPainter painter{fonts};
    // Turns what a layout gives as a text into what the player reads.
    std::function<std::string(const std::string&)> translate;
};

// A text in its node's rectangle.
class Label : public Graphic, public Measured {
  public:
    static void Describe(Description& d);

    Label();

    const std::string& Text() const { return _text; }
    void SetText(std::string text);
    const TextStyle& Style() const { return _style; }
    void SetStyle(const TextStyle& style);
    // Only the first letters, for texts that appear one by one.
    void SetVisibleLetters(int count);
    int Letters() const { return Layout().Letters(); }
    const TextLayout& Layout() const;
    // A text that is too wide for its place gets smaller, at most down to this part of its size.
    void SetShrink(float least) {
        _shrink = least;
        Restyled();
    }

    // In place of its own colour, while a button shows its state with it.
    void SetStateColor(const std::optional<Color>& color);
    const std::optional<Color>& StateColor() const { return _stateColor; }

    float WantedWidth() override;
    float WantedHeight(float width) override;
    void Draw(Painter& painter) override;

  private:
    void Restyled();
    TextStyle StyleFor(float width) const;
    void SetTranslated(std::string text);
    template <auto Member, class T>
    void SetStyleField(T value) {
        _style.*Member = value;
        Restyled();
    }

    void SetRim(Color color);
    void SetShadow(Color color);

    std::string _text;
    TextStyle _style;
    std::optional<Color> _stateColor;
    float _shrink = 1;
    int _visible = TextPainter::All;
    mutable TextLayout _layout;
    mutable Vector2 _laidOutFor{-1, -1};
};

}  // namespace engine
