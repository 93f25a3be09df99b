/*
 * Lets small sprites be born on the node's rectangle, move, turn and fade until their life is
 * over. Start seeds the chance, makes the first burst and runs the time that is to have passed
 * already; from then on Update advances everything by the frame's time. Advance moves and removes
 * the particles and hands the births that are due to Burst, which keeps the total within
 * mostAlive. Draw changes no particle: swaying, turning over and fading are worked out from age
 * and phase.
 */
#include "engine/animation/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace engine {

REGISTER_COMPONENT(Particles);

namespace {
constexpr float fullRound = 2 * std::numbers::pi_v<float>;
// Far more than a layout needs. A faulty one may ask for more than the memory holds.
constexpr float mostAlive = 5000;
}  // namespace

void Particles::Describe(Description& d) {
    d.Field("sprites", &Particles::_sprites)
        .Field("color", &Particles::_color)
        .Field("additive", &Particles::_additive)
        .Field("burst", &Particles::_burst)
        .Field("rate", &Particles::_rate)
        .Field("before", &Particles::_before)
        .Field("life", &Particles::_life)
        .Field("speed", &Particles::_speed)
        .Field("direction", &Particles::_direction)
        .Field("pull", &Particles::_pull)
        .Field("grain", &Particles::_size)
        .Field("angle", &Particles::_angle)
        .Field("spin", &Particles::_spin)
        .Field("sway", &Particles::_sway)
        .Field("flip", &Particles::_flip)
        .Field("fade", &Particles::_fade);
}

float Particles::Pick(Vector2 range) {
    return Lerp(range.x, range.y, float(_chance()) / float(_chance.max()));
}

void Particles::Start() {
    // The sequence depends on the slot alone, so nodes in different slots don't scatter their
    // particles alike.
    _chance.seed(Id().slot);
    Burst(_burst);
    // Of more than a minute nothing would be left, and a faulty layout may name an age of the world.
    _before = std::min(_before, 60.0f);
    // Comes after the burst, so that its particles age too. Whole steps are taken: 0.25 seconds
    // become three of them, 0.3 in all.
    for (float step = 0.1f; _before > 0; _before -= step) Advance(step);
}

void Particles::Burst(float count) {
    // Without sprites the remainder below would divide by zero.
    if (_sprites.empty()) return;
    Rect area = GetNode().LocalRect();
    // Only whole particles are born: 2.7 makes two. At the limit the count is 0 and nothing
    // happens.
    for (count = std::min(count, mostAlive - float(_particles.size())); count >= 1; --count) {
        // From degrees to radians: 0 points to the right, 90 upwards.
        float direction = Pick(_direction) / 360 * fullRound, speed = Pick(_speed);
        _particles.push_back({.sprite = _chance() % _sprites.size(),
                              .place = {Pick({area.x, area.Right()}), Pick({area.y, area.Top()})},
                              .velocity = {std::cos(direction) * speed, std::sin(direction) * speed},
                              .size = Pick(_size),
                              .angle = Pick(_angle),
                              .spin = Pick(_spin),
                              .life = Pick(_life),
                              .phase = Pick({0, 1})});
    }
}

void Particles::Update() {
    // With nothing alive and nothing to come, no redraw is asked for. The frame in which the last
    // particle goes still passes, as the list is only emptied in Advance.
    if (_particles.empty() && _rate <= 0) return;
    Advance(GetGame().Time().Delta());
    Changed();
}

void Particles::Advance(float seconds) {
    for (Particle& particle : _particles) {
        particle.age += seconds;
        particle.velocity = particle.velocity + _pull * seconds;
        particle.place = particle.place + particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
    }
    // Before Burst, so that the dead make room under the limit.
    std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });
    _due = std::min(_due + _rate * seconds, mostAlive);
    Burst(_due);
    // Keeps the fraction for the next step. At 6 a second and steps of 0.25, 1.5 are due: one is
    // born and 0.5 stays, then 2 are due. Births beyond the limit are not made up for later.
    _due -= std::floor(_due);
}

void Particles::Draw(Painter& painter) {
    if (_additive) painter.list.SetBlend(Blend::Additive);
    for (const Particle& particle : _particles) {
        const SpriteRef& sprite = _sprites[particle.sprite];
        if (!sprite) continue;
        float sway = _sway.x * std::sin((particle.phase + particle.age * _sway.y) * fullRound);
        // Seen from the edge it would be a mere line.
        float over =
            _flip > 0 ? 0.2f + 0.8f * std::abs(std::cos((particle.phase + particle.age * _flip) * fullRound))
                      : 1;
        float angle = particle.angle / 360 * fullRound, sine = std::sin(angle), cosine = std::cos(angle);
        // The first pair is the picture's x axis, the second its y axis. Only the latter is
        // shortened by `over`, so it turns over about its own x axis.
        Affine place{cosine * particle.size,        sine * particle.size,    -sine * particle.size * over,
                     cosine * particle.size * over, particle.place.x + sway, particle.place.y};
        Color tint = _color;
        // The smaller of the two fades counts. With a fade of 0.2 and 0.5 and a life of 1, the
        // ages 0.1 and 0.75 both give half the alpha. The 0.001 keeps a fade of 0 from dividing by
        // zero.
        tint.a *=
            painter.alpha * std::clamp(std::min(particle.age / std::max(_fade.x, 0.001f),
                                                (particle.life - particle.age) / std::max(_fade.y, 0.001f)),
                                       0.0f, 1.0f);
        Vector2 size = sprite->Size();
        painter.list.Quad(sprite->texture, GetNode().World() * place,
                          {-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y},
                          sprite->rect, tint);
    }
    if (_additive) painter.list.SetBlend(Blend::Normal);
}

}  // namespace engine
