/*
 * Declares effects that move, scale, shake or animate a layer, one that vibrates the device, and a
 * container that runs several as one. Those with a fixed course derive from the timed base and
 * turn progress into a position or a scale; the shakes and the animation keep clocks or counters
 * of their own. An effect must be started before it is updated, as the layer and the starting
 * values are taken then. `IsFlushable` tells whether it may be cut short.
 */
#pragma once

#include <limits>

#include "story/driver/ImagePosition.h"
#include "story/driver/effects/IEffect.h"

namespace rosarium {

// Moves from where the layer is when the effect starts, so it can follow a command that has just
// placed it. Starting also shows the layer.
class MoveEffect : public TimedEffect<IRelocatableLayer> {
  public:
    MoveEffect(std::string layerName, ImagePosition imagePosition, float duration,
               Easing::Map easingMap = Easing::EaseUpCos)
        : TimedEffect(std::move(layerName), duration),
          _imagePosition(imagePosition),
          _easingMap(std::move(easingMap)) {}

  protected:
    bool StartInner(NovelContext& context, IRelocatableLayer& layer) override;
    void Apply(IRelocatableLayer& layer, float progress) override {
        layer.SetPosition(Lerp(_start, _end, _easingMap(progress)));
    }

  private:
    ImagePosition _imagePosition;
    Easing::Map _easingMap;
    Vector3 _start, _end;
};

// Along an arc that passes a place half way. Where it is not told to begin or to end, the layer is already.
class BezierMoveEffect : public TimedEffect<IRelocatableLayer> {
  public:
    BezierMoveEffect(std::string layerName, ImagePosition halfWayPoint, float duration)
        : TimedEffect(std::move(layerName), duration), _b(halfWayPoint) {}
    BezierMoveEffect(std::string layerName, ImagePosition a, ImagePosition b, ImagePosition c, float duration)
        : TimedEffect(std::move(layerName), duration), _a(a), _b(b), _c(c) {}

  protected:
    bool StartInner(NovelContext& context, IRelocatableLayer& layer) override;
    void Apply(IRelocatableLayer& layer, float progress) override;

  private:
    Option<ImagePosition> _a;
    ImagePosition _b;
    Option<ImagePosition> _c;
    // Worked out once in `StartInner`. All three have the depth of the layer, so the arc does not
    // bring it nearer or take it away.
    Vector3 _start, _bend, _end;
};

// Scales between two fixed sizes, whatever scale the layer had before. It does not show the layer,
// so a hidden one needs another effect beside it that does.
class ZoomEffect : public TimedEffect<ITransformableLayer> {
  public:
    enum class Type { ZoomIn, ZoomOut, ZoomUpDown };

    ZoomEffect(std::string layerName, Vector3 start, Vector3 max, float duration, Easing::Map easingMap)
        : TimedEffect(std::move(layerName), duration),
          _start(start),
          _max(max),
          _easingMap(std::move(easingMap)) {}
    // Zooming in begins at `max` and ends at `start`.
    ZoomEffect(std::string layerName, Type type, Vector3 start, Vector3 max, float duration);

  protected:
    void Apply(ITransformableLayer& layer, float progress) override {
        layer.SetScale(Lerp(_start, _max, _easingMap(progress)));
    }

  private:
    Vector3 _start, _max;
    Easing::Map _easingMap;
};

// There and back, in one breath that no tap cuts short.
class ZoomInOutEffect : public ZoomEffect {
  public:
    ZoomInOutEffect(std::string layerName, Vector3 start, Vector3 max, float apex, float duration)
        : ZoomEffect(std::move(layerName), start, max, duration, Easing::EaseTriangle(apex)) {}
    // Inside a container this holds for the whole group.
    bool IsFlushable() const override { return false; }
};

// Throws the layer from side to side around its place, at random.
class TranslateShakeEffect : public LayerEffectBase<IRelocatableLayer> {
  public:
    // The two maxima are the full span, so a width of 20 throws the layer at most 10 to either
    // side. `frequency` is the time between two throws: a larger value shakes more slowly.
    TranslateShakeEffect(std::string layerName, float maxWidth, float maxHeight, float duration,
                         float frequency)
        : LayerEffectBase(std::move(layerName)),
          _maximum(maxWidth, maxHeight),
          _duration(duration),
          _gate(frequency) {}
    // Until a tap ends it.
    TranslateShakeEffect(std::string layerName, float maxWidth, float maxHeight, float frequency)
        : TranslateShakeEffect(std::move(layerName), maxWidth, maxHeight,
                               std::numeric_limits<float>::infinity(), frequency) {}

  protected:
    bool StartInner(NovelContext& context, IRelocatableLayer& layer) override;
    bool UpdateInner(NovelContext& context, IRelocatableLayer& layer) override;
    void FlushInner(NovelContext& context, IRelocatableLayer& layer) override { layer.SetPosition(_origin); }

  private:
    Vector2 _maximum;
    DurationFunction _duration;
    DurationFunction _gate;  // between two throws
    Vector3 _origin;
    Vector2 _offset;
    // True after a random throw, when the next offset is to be its mirror image.
    bool _swingsBack = false;
};

// Tilts the layer to the left and to the right, `count` times.
class RotateShakeEffect : public LayerEffectBase<ITransformableLayer> {
  public:
    // `duration` is that of one quarter: 0.05 with a count of 2 lasts about 0.05 * 4 * 2 = 0.4 in
    // all.
    RotateShakeEffect(std::string layerName, float degree, int count, float duration);

  protected:
    bool StartInner(NovelContext& context, ITransformableLayer& layer) override;
    bool UpdateInner(NovelContext& context, ITransformableLayer& layer) override;
    void FlushInner(NovelContext& context, ITransformableLayer& layer) override { layer.SetRotation({}); }

  private:
    float Angle() const;

    float _radian;
    int _count;
    DurationFunction _duration;  // of a quarter: to the left, back, to the right, back
    int _quarter = 0;
};

// Lets the picture's texture run.
class UvScrollEffect : public LayerEffectBase<ITexturedLayer> {
  public:
    UvScrollEffect(std::string layerName, Vector2 velocity)
        : LayerEffectBase(std::move(layerName)), _velocity(velocity) {}

  protected:
    // Leaves the velocity with the layer and is over at once by returning false, so `UpdateInner`
    // and `FlushInner` are never reached and nothing in this effect stops the texture again.
    bool StartInner(NovelContext& context, ITexturedLayer& layer) override {
        layer.SetUvScrollVelocity(_velocity);
        return false;
    }
    bool UpdateInner(NovelContext& context, ITexturedLayer& layer) override { return false; }
    void FlushInner(NovelContext& context, ITexturedLayer& layer) override {}

  private:
    Vector2 _velocity;
};

// A movement of the character's own, `count` times.
class AnimationEffect : public LayerEffectBase<IAnimatorLayer> {
  public:
    AnimationEffect(std::string layerName, std::string type, int count)
        : LayerEffectBase(std::move(layerName)), _type(std::move(type)), _restPlayCount(count) {}
    // If a caller flushes it all the same, `FlushInner` stops the animator.
    bool IsFlushable() const override { return false; }

  protected:
    bool StartInner(NovelContext& context, IAnimatorLayer& layer) override;
    bool UpdateInner(NovelContext& context, IAnimatorLayer& layer) override;
    void FlushInner(NovelContext& context, IAnimatorLayer& layer) override;

  private:
    std::string _type;
    // Includes the run that is playing now.
    int _restPlayCount;
};

// Shakes the device itself, once.
class VibrationEffect : public IEffect {
  public:
    bool IsBusy() const override { return _isBusy; }
    bool IsFlushable() const override { return false; }
    // Only arms the effect: the device shakes in the first `Update`.
    void Start(NovelContext& context) override { _isBusy = true; }
    void Update(NovelContext& context) override;
    void Flush(NovelContext& context) override { _isBusy = false; }

  private:
    bool _isBusy = false;
};

// Several effects as one.
class MultiEffectContainer : public IEffect {
  public:
    // Takes over the effects, none of which may be null, as they are called without a check.
    explicit MultiEffectContainer(std::vector<std::unique_ptr<IEffect>> effects)
        : _effects(std::move(effects)) {}

    bool IsBusy() const override;
    bool IsFlushable() const override;
    void Start(NovelContext& context) override;
    void Update(NovelContext& context) override;
    void Flush(NovelContext& context) override;

  private:
    // Their order counts, since they are started one after another.
    std::vector<std::unique_ptr<IEffect>> _effects;
};

}  // namespace rosarium
