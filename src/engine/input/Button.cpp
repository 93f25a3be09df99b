/*
 * Turns touches into the look of a control and into clicks. The touch and hover handlers set
 * flags, from which ShowState works out one state and puts it on the target graphic, as a tint or
 * another drawing, and on the labels there. Whether a control works is asked apart from its look,
 * since that also depends on its node and the groups above. Button adds the click, which has to
 * pass Works and a deaf time before the sound and onClick follow.
 */
#include "engine/input/Button.h"

#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"

namespace engine {

template <>
struct Words<Button::Sound> {
    static constexpr std::pair<std::string_view, Button::Sound> all[] = {
        {"positive", Button::Sound::Positive},
        {"negative", Button::Sound::Negative},
        {"none", Button::Sound::None}};
};

namespace {

// Those that are written straight on the face. A tag, or another button, has a ground of its own.
void ColorLabelsOn(const Graphic& face, Node& node, const std::optional<Color>& color) {
    if (Label* label = node.Get<Label>()) label->SetStateColor(color);
    for (const auto& child : node.Children()) {
        // The way down goes on through a child without a Graphic, through the face itself and
        // through one with a Label. Any other Graphic ends it, along with all that lies below.
        Graphic* ground = child->Get<Graphic>();
        if (!ground || ground == &face || child->Get<Label>()) ColorLabelsOn(face, *child, color);
    }
}

}  // namespace

REGISTER_COMPONENT(Button);

void Selectable::Describe(Description& d) {
    d.Field("interactable", &Selectable::SetInteractable)
        .Field("target", &Selectable::_target)
        .Field("normalColor", &Selectable::SetOneColor<&ButtonColors::normal>)
        .Field("highlightedColor", &Selectable::SetOneColor<&ButtonColors::highlighted>)
        .Field("pressedColor", &Selectable::SetOneColor<&ButtonColors::pressed>)
        .Field("selectedColor", &Selectable::SetOneColor<&ButtonColors::selected>)
        .Field("disabledColor", &Selectable::SetOneColor<&ButtonColors::disabled>);
}

void Selectable::SetInteractable(bool interactable) {
    _interactable = interactable;
    ShowState();
}

bool Selectable::Works() const {
    if (!_interactable || !IsActive()) return false;
    for (const Node* node = &GetNode(); node; node = node->Parent()) {
        // Starts with the control's own node and goes up to the root; one enabled group that takes
        // no taps is enough. State doesn't ask the groups, so such a control doesn't work but
        // isn't shown as disabled.
        for (Visual* visual : node->Visuals()) {
            auto* group = dynamic_cast<Group*>(visual);
            if (group && group->IsEnabled() && !group->TakesTaps()) return false;
        }
    }
    return true;
}

ButtonState Selectable::State() const {
    // The order decides when several hold: pressed wins over selected, and selected over hovered.
    if (!_interactable) return ButtonState::Disabled;
    if (_pressed) return ButtonState::Pressed;
    if (ShowsSelected()) return ButtonState::Selected;
    return _hovered ? ButtonState::Highlighted : ButtonState::Normal;
}

void Selectable::ShowState() {
    // Setters may come before the node is live; Start shows the state then.
    if (!GetNode().IsLive()) return;
    const ButtonFeel& feel = GetGame().Keep<ButtonFeel>();
    ButtonState state = State();
    Graphic* target = _target ? _target.Get() : Get<Graphic>();
    if (!target) return;
    Color tint = _colors.Of(state);
    bool hasGreyFace = false;
    if (auto* image = dynamic_cast<Image*>(target); image && image->GetSprite()) {
        // Indexed by the state's number, so the order has to be that of ButtonState. A sprite "ok"
        // looks for "ok_pressed" while pressed; the normal state looks for none and so takes the
        // override away.
        constexpr const char* endings[] = {"", "_highlighted", "_pressed", "_selected", "_disabled"};
        const char* ending = endings[static_cast<int>(state)];
        SpriteRef drawing =
            *ending ? GetGame().Keep<Layouts>().FindSprite(image->GetSprite()->name + ending) : nullptr;
        // Without a drawing of its own the state has to show by colour, so the general tint is
        // multiplied onto the control's.
        if (!drawing) tint = tint * feel.undrawn.Of(state);
        hasGreyFace = drawing && state == ButtonState::Disabled;
        image->SetOverrideSprite(std::move(drawing));
    }
    target->SetStateTint(tint);
    ColorLabelsOn(*target, GetNode(), hasGreyFace ? feel.disabledLabel : std::nullopt);
}

void Selectable::Start() {
    _pressed = _hovered = false;  // whatever the one was of which this is a copy
    ShowState();
}

void Selectable::OnPress(const Touch&) {
    if (!Works()) return;
    _pressed = true;
    ShowState();
}

void Selectable::OnRelease(const Touch&) {
    // Asks nothing of Works, as the control may have stopped working since the press and would
    // else stay pressed.
    _pressed = false;
    ShowState();
}

void Selectable::OnHover(bool over) {
    _hovered = over && Works();
    ShowState();
}

void Selectable::Enabled() { ShowState(); }
void Selectable::Disabled() { _pressed = _hovered = false; }

void Button::Describe(Description& d) {
    Selectable::Describe(d);
    d.Field("sound", &Button::_sound).Field("pause", &Button::_pause).Event("click", &Button::onClick);
}

void Button::OnClick(const Touch&) { Click(); }

void Button::Click() {
    if (!Works() || GetGame().Time().Now() < _deafUntil) return;
    const ButtonFeel& feel = GetGame().Keep<ButtonFeel>();
    // A negative pause means the general one, 0 means none. It begins before onClick runs, so a
    // further Click from in there is already ignored while the pause lasts.
    Pause(_pause >= 0 ? _pause : feel.pause);
    if (feel.sound && _sound != Sound::None) feel.sound(_sound == Sound::Positive);
    onClick();
}

// Sets the end anew instead of adding to it: at 10 s, 0.5 gives 10.5, even if a longer pause was
// running.
void Button::Pause(float seconds) { _deafUntil = GetGame().Time().Now() + seconds; }

}  // namespace engine
