#pragma once

#include <optional>
#include <string>

#include "engine/input/Input.h"
#include "engine/view/Graphic.h"

namespace engine {

enum class ButtonState { Normal, Highlighted, Pressed, Selected, Disabled };

struct ButtonColors {
    Color normal = Color::White();
    Color highlighted = Color::White();
    Color pressed = Color::White();
    Color selected = Color::White();
    Color disabled = Color::White();

    const Color& Of(ButtonState state) const { return (&normal)[static_cast<int>(state)]; }
};

// How all buttons of a game feel.
struct ButtonFeel {
    float pause = 0;                           // seconds for which a button ignores further taps after one
    std::optional<Color> disabledLabel;        // of the words on a `_disabled` drawing
    ButtonColors undrawn;                      // laid over a button that has no drawing for its state
    std::function<void(bool positive)> sound;  // of a tap that goes on, or back
};

// Something to press that shows its state: by colours, and by the sprites whose names end in `_pressed`, `_disabled`,
// `_highlighted` and `_selected`, where there are any.
class Selectable : public Component, public Touched {
  public:
    static void Describe(Description& d);

    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable);
    // Interactable, and no group above it has taps off.
    bool Works() const;

    // What changes its looks; the node's own graphic by default.
    void SetTarget(Graphic* target) { _target = target; }
    ButtonState State() const;
    void ShowState();

    void OnPress(const Touch&) override;
    void OnRelease(const Touch&) override;
    void OnHover(bool over) override;

  protected:
    void Start() override;
    void Enabled() override;
    void Disabled() override;
    virtual bool ShowsSelected() const { return false; }

  private:
    template <Color ButtonColors::* Member>
    void SetOneColor(Color color) {
        _colors.*Member = color;
    }

    bool _interactable = true;
    bool _pressed = false;
    bool _hovered = false;
    ButtonColors _colors;
    Ref<Graphic> _target;
};

class Button : public Selectable {
  public:
    static void Describe(Description& d);

    // What a tap sounds like: going on, or back.
    enum class Sound { Positive, Negative, None };
    void SetSound(Sound sound) { _sound = sound; }
    // Ignores taps for so long from now on.
    void Pause(float seconds);

    Signal<> onClick;

    void OnClick(const Touch&) override;
    // As if it had been tapped.
    void Click();

  private:
    Sound _sound = Sound::Positive;
    float _pause = -1;
    double _deafUntil = 0;
};

}  // namespace engine
