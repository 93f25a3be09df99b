/*
 * Draws a bar by stretching its fill from the left edge over a part of the width, at once or in a
 * movement.
 */
#include "ui/look/Gauge.h"

#include <algorithm>

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(Gauge);

void Gauge::Describe(Description& d) { d.Field("part", &Gauge::_part).Part("fill", &Gauge::_fill); }

// 30 of 120 gives 0.25, and 150 of 120 is held at 1.
float Gauge::PartOf(int64_t value, int64_t whole) {
    return whole > 0 ? float(std::clamp(double(value) / double(whole), 0.0, 1.0)) : 0;
}

void Gauge::SetPart(float part) {
    // Otherwise a movement under way would draw over the new part.
    _moving.Stop();
    Draw(part);
}

Tween::Handle Gauge::MoveTo(float part, float seconds) {
    _moving.Stop();
    _moving = Tween(*this)
                  .Value<float>([this] { return _part; }, part, [this](float now) { Draw(now); }, seconds,
                                Ease::OutCubic)
                  .Play();
    return _moving;
}

void Gauge::Draw(float part) {
    // Written this way round, the comparison turns NaN into 0 as well.
    _part = part > 0 ? std::min(part, 1.0f) : 0;
    _fill->SetActive(_part > 0);
    _fill->SetAnchors({0, 0}, {_part, 1});
}

}  // namespace rosarium
