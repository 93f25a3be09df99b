#pragma once

#include <optional>

#include "engine/graphics/Sprite.h"
#include "engine/view/Visual.h"

namespace engine {

using SpriteRef = std::shared_ptr<const Sprite>;

// Something to see that fills its node's rectangle, and that a finger can touch.
class Graphic : public Visual, public Fading {
  public:
    static void Describe(Description& d);

    const Color& GetColor() const { return _color; }
    void SetColor(Color color);
    float Alpha() const override { return _color.a; }
    void SetAlpha(float alpha) override { SetColor(_color.WithAlpha(alpha)); }

    // What a button lays over the colour to show its state.
    void SetStateTint(Color tint);

    // Whether it stops taps from going through to what lies behind; alpha never matters.
    bool TakesTaps() const { return _takesTaps; }
    void SetTakesTaps(bool takes) { _takesTaps = takes; }
    bool Covers(Vector2 worldPoint) const;
    Graphic* AsGraphic() override { return this; }

  protected:
    Color Tint(const Painter& painter) const {
        Color tint = _color * _stateTint;
        tint.a *= painter.alpha;
        return tint;
    }

  private:
    Color _color;
    Color _stateTint;
    bool _takesTaps = true;
};

// A sprite, stretched over the rectangle; as a nine-patch when it has a border. Without a sprite it draws
// nothing.
class Image : public Graphic {
  public:
    static void Describe(Description& d);

    const SpriteRef& GetSprite() const { return _sprite; }
    void SetSprite(SpriteRef sprite);
    // Shown in place of the sprite for as long as it is set.
    void SetOverrideSprite(SpriteRef sprite);
    const SpriteRef& ShownSprite() const { return _override ? _override : _sprite; }

    void SetEffect(const PictureEffect& effect);
    // Whether the sprite keeps its proportions: as a whole inside the rectangle, or cut so that it covers all
    // of it.
    enum class Shape { Stretched, Whole, Covering };
    void SetShape(Shape shape);
    // Only that part from the left, 0 to 1: gauges.
    void SetFilled(float part);
    void SetAdditive(bool additive);

    void SetNativeSize();

    void Draw(Painter& painter) override;

  private:
    bool _hasEffect = false;
    bool _additive = false;
    Shape _shape = Shape::Stretched;
    float _filled = 1;
    SpriteRef _sprite;
    SpriteRef _override;
    PictureEffect _effect;  // last, since most pictures have none and never look at it
};

// A plain colour, which may fade away towards the left and right ends.
class Fill : public Graphic {
  public:
    static void Describe(Description& d);
    // The part of the width that each end takes for it, up to a half.
    void SetFade(float part) {
        _fade = part;
        Changed();
    }
    void Draw(Painter& painter) override;

  private:
    float _fade = 0;
};

// Takes taps and shows nothing.
class TapArea : public Graphic {};

}  // namespace engine
