#pragma once

#include <string>

#include "engine/input/Button.h"
#include "engine/view/Label.h"

namespace engine {

// A text that the player types, also through an input method.
class TextField : public Selectable, public Typed {
  public:
    static void Describe(Description& d);

    const std::string& Text() const { return _text; }
    void SetText(std::string text);
    void SetLimit(int characters) { _limit = characters; }  // 0: none
    void SetSeveralLines(bool several) { _severalLines = several; }

    Signal<const std::string&> onChanged;
    Signal<const std::string&> onEnd;  // the player has left the field, or pressed Enter in a single line

    void OnClick(const Touch& touch) override;
    void OnSelected(bool selected) override;
    void OnText(const std::string& text) override;
    void OnComposing(const std::string& text) override;
    void OnKey(Key key) override;

  protected:
    void Start() override;
    void Update() override;
    bool ShowsSelected() const override { return _selected; }

  private:
    void Show();
    void Changed();
    void Erase(size_t from, size_t to);
    size_t Before(size_t place) const;
    size_t After(size_t place) const;
    void MoveCaret(Vector2 inText);

    std::string _text;
    std::string _composing;
    size_t _caretAt = 0;  // in bytes, always between characters
    int _limit = 0;
    bool _severalLines = false;
    bool _masked = false;
    bool _selected = false;
    float _blink = 0;
    Ref<Label> _label;
    Ref<Node> _hint;  // shown while the field is empty
    Ref<Node> _caret;
};

}  // namespace engine
