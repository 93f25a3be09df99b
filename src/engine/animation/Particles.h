#pragma once

#include <random>
#include <vector>

#include "engine/view/Graphic.h"

namespace engine {

// Small pictures on their way: petals, sparks, rain. Each begins somewhere on the node's rectangle and ends
// by itself. Where two numbers are given, chance picks one between them.
class Particles : public Visual {
  public:
    static void Describe(Description& d);

    void Burst(float count);
    // None new from now on.
    void SetRate(float perSecond) { _rate = perSecond; }
    void SetColor(Color color) { _color = color; }
    bool IsEmpty() const { return _particles.empty(); }

    void Draw(Painter& painter) override;

  protected:
    void Start() override;
    void Update() override;

  private:
    struct Particle {
        size_t sprite = 0;
        Vector2 place, velocity;
        float size = 1;
        float angle = 0, spin = 0;
        float age = 0, life = 1;
        float phase = 0;  // where it is in swaying and turning over, as a part of a round
    };

    float Pick(Vector2 range);
    void Advance(float seconds);

    std::vector<SpriteRef> _sprites;
    Color _color;
    bool _additive = false;
    float _burst = 0;   // at the start
    float _rate = 0;    // new ones a second
    float _before = 0;  // seconds that have passed already when it is first seen
    Vector2 _life{1, 1};
    Vector2 _speed;
    Vector2 _direction{0, 360};
    Vector2 _pull;  // what the speed grows by in a second, to the right and upwards
    Vector2 _size{1, 1};
    Vector2 _angle{0, 360};
    Vector2 _spin;
    Vector2 _sway;              // how far to each side, and how often a second
    float _flip = 0;            // how often a second it turns over
    Vector2 _fade{0.2f, 0.5f};  // seconds to appear, and to vanish

    std::vector<Particle> _particles;
    float _due = 0;
    std::minstd_rand _chance;
};

}  // namespace engine
