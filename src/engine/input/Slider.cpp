/*
 * Turns the place of a press or drag into a value within the range, which SetValue clamps and
 * rounds before it moves the knob and fill and tells onChanged.
 */
#include "engine/input/Slider.h"

#include <algorithm>

#include "engine/scene/Description.h"

namespace engine {

REGISTER_COMPONENT(Slider);

void Slider::Describe(Description& d) {
    Selectable::Describe(d);
    d.Field("range", &Slider::SetRangeField)
        .Field("value", &Slider::SetDescribedValue)
        .Field("whole", &Slider::SetWhole)
        .Field("knob", &Slider::_knob)
        .Field("fill", &Slider::_fill)
        .Event("changed", &Slider::onChanged);
}

void Slider::Start() {
    Selectable::Start();
    SetValue(_value, false);  // a layout may say anything
    // SetValue returns early when the value was already fine, so the first drawing has to be asked
    // for here.
    ShowValue();
}

void Slider::SetRange(float min, float max) {
    _min = min;
    _max = max;
    // The range may run backwards, but std::clamp needs its bounds in order.
    _value = std::clamp(_value, std::min(min, max), std::max(min, max));
    ShowValue();
}

void Slider::SetValue(float value, bool tell) {
    value = std::clamp(value, std::min(_min, _max), std::max(_min, _max));
    if (_whole) value = std::round(value);
    if (value == _value) return;
    _value = value;
    ShowValue();
    if (tell) onChanged(value);
}

void Slider::ShowValue() {
    float part = _max == _min ? 0 : (_value - _min) / (_max - _min);
    if (_knob) _knob->SetAnchors({part, 0.5f}, {part, 0.5f});
    if (_fill) _fill->SetAnchors({0, _fill->AnchorMin().y}, {part, _fill->AnchorMax().y});
}

void Slider::OnPress(const Touch& touch) {
    Selectable::OnPress(touch);
    Follow(touch);
}

void Slider::Follow(const Touch& touch) {
    if (!Works()) return;
    Rect rect = GetNode().LocalRect();
    // On a line from -100 to 100, a touch at 50 gives 150 / 200 = 0.75 of the range.
    if (rect.width > 0) SetValue(Lerp(_min, _max, (GetNode().ToLocal(touch.place).x - rect.x) / rect.width));
}

}  // namespace engine
