/*
 * Turns passing time into a swell from 0 to 1, which the subclasses apply to alpha or scale. Their
 * Start keeps the original value, and each Show reckons from that, so that no error adds up.
 */
#include "ui/views/Pulses.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(AlphaUpDown);
REGISTER_COMPONENT(ScaleUpDown);

void Pulse::Describe(Description& d) { d.Field("frequency", &Pulse::_frequency); }

void Pulse::Update() {
    if (_frequency <= 0) return;
    if (_progress >= 1) _progress = 0;
    _progress = std::min(1.0f, _progress + GetGame().Time().Delta() / _frequency);
    // Over a cycle of 2 seconds the swell is full at 0.5 and 1.5, and 0 in between at 1.
    Show(std::abs(std::sin(2 * std::numbers::pi_v<float> * _progress)));
}

void AlphaUpDown::Start() {
    _image = Get<Graphic>();
    if (_image) _originalAlpha = _image->Alpha();
}

void AlphaUpDown::Show(float swell) {
    // An original alpha of 0.8 moves between 0.24 and 0.8.
    if (_image) _image->SetAlpha(_originalAlpha * std::lerp(MinimumAlpha, 1.0f, swell));
}

void ScaleUpDown::Describe(Description& d) {
    Pulse::Describe(d);
    d.Field("height", &ScaleUpDown::_height);
}

void ScaleUpDown::Start() { _originalScale = GetNode().Scale(); }

void ScaleUpDown::Show(float swell) {
    float factor = 1 + std::abs(_height) * swell;
    GetNode().SetScale({_originalScale.x * factor, _originalScale.y * factor, _originalScale.z * factor});
}

}  // namespace rosarium
