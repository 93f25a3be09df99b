/*
 * Moves, zooms, shakes and animates layers. Effects that need a starting point take it in
 * `StartInner`, where image positions are also resolved to real ones, once for the whole run.
 * After that each update sets the layer from those values and the progress, and the two shakes put
 * the layer back when they end. The container runs several effects side by side and is busy as
 * long as one of them is.
 */
#include "story/driver/effects/MovementEffects.h"

#include <algorithm>

#include "engine/scene/Game.h"
#include "foundations/Random.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

// Where that is for this layer, which stays as near as it is.
Vector3 RealPosition(const ImagePosition& position, const NovelContext& context,
                     const IRelocatableLayer& layer) {
    // Uses the sizes of the master layer and of this layer as they are now, so a layer that is
    // resized later keeps its old target.
    Vector3 real = position.GetRealPosition(context.LayerManager.MasterLayer().Rect(), layer.Origin().Flat(),
                                            layer.Rect());
    real.z = layer.GetPosition().z;
    return real;
}

Easing::Map ZoomMap(ZoomEffect::Type type) {
    switch (type) {
        case ZoomEffect::Type::ZoomIn: return Easing::EaseInSine;
        case ZoomEffect::Type::ZoomOut: return Easing::EaseOutSine;
        case ZoomEffect::Type::ZoomUpDown: break;
    }
    return Easing::EaseSemiCircle;
}

}  // namespace

bool MoveEffect::StartInner(NovelContext& context, IRelocatableLayer& layer) {
    _start = layer.GetPosition();
    _end = RealPosition(_imagePosition, context, layer);
    layer.Show();
    return true;
}

bool BezierMoveEffect::StartInner(NovelContext& context, IRelocatableLayer& layer) {
    auto real = [&](auto& position) { return RealPosition(position, context, layer); };
    _start = _a.Map(real).GetOrElse(layer.GetPosition());
    _end = _c.Map(real).GetOrElse(layer.GetPosition());
    // A curve comes only half way to the point that bends it.
    _bend = real(_b) * 2 - Lerp(_start, _end, 0.5f);
    return true;
}

void BezierMoveEffect::Apply(IRelocatableLayer& layer, float progress) {
    // With start 0, end 100 and a half way point of 80 the bend is 160 - 50 = 110; at progress 0.5
    // the inner values are 55 and 105, and their middle is 80.
    layer.SetPosition(Lerp(Lerp(_start, _bend, progress), Lerp(_bend, _end, progress), progress));
}

ZoomEffect::ZoomEffect(std::string layerName, Type type, Vector3 start, Vector3 max, float duration)
    : ZoomEffect(std::move(layerName), start, max, duration, ZoomMap(type)) {}

bool TranslateShakeEffect::StartInner(NovelContext& context, IRelocatableLayer& layer) {
    // Each throw is added to this place and not to the last one, so the layer cannot drift away.
    _origin = layer.GetPosition();
    return true;
}

bool TranslateShakeEffect::UpdateInner(NovelContext& context, IRelocatableLayer& layer) {
    _duration.Update(context.DeltaTime);
    if (_duration.IsFinished()) {
        layer.SetPosition(_origin);
        return false;
    }
    _gate.Update(context.DeltaTime);
    if (!_gate.IsFinished()) return true;
    _gate.Reset();
    constexpr Range throwing{-0.5f, 0.5f};
    // With a maximum of 20 a sample of 0.3 gives +6, the next turn gives -6, and then a new throw
    // is drawn.
    _offset = _swingsBack ? _offset * -1 : _maximum * Vector2{throwing.Sample(), throwing.Sample()};
    _swingsBack = !_swingsBack;
    layer.SetPosition(_origin + _offset);
    return true;
}

RotateShakeEffect::RotateShakeEffect(std::string layerName, float degree, int count, float duration)
    : LayerEffectBase(std::move(layerName)),
      _radian(degree * std::numbers::pi_v<float> / 180),
      _count(count),
      _duration(duration) {}

bool RotateShakeEffect::StartInner(NovelContext& context, ITransformableLayer& layer) {
    layer.Show();
    return true;
}

// Degrees, and no smooth swing: it is the jumps by a whole degree from quarter to quarter that one sees as a
// shake. The swing within a quarter is hardly more than a tremble.
float RotateShakeEffect::Angle() const {
    // For 5 degrees `_radian` is about 0.087, so the four quarters run from 0 to 0.087, 1 to
    // 0.913, 0 to -0.087 and -1 to -0.913.
    float swing = _radian * _duration.Value;
    switch (_quarter) {
        case 0: return swing;
        case 1: return 1 - swing;
        case 2: return -swing;
    }
    return -1 - swing;
}

bool RotateShakeEffect::UpdateInner(NovelContext& context, ITransformableLayer& layer) {
    _duration.Update(context.DeltaTime);
    layer.SetRotation({0, 0, Angle()});
    if (!_duration.IsFinished()) return true;
    _duration.Reset();
    // Four quarters make one swing, so a count of 2 takes eight of them; with a count of 0 it is
    // over after the first quarter.
    _quarter = (_quarter + 1) % 4;
    if (_quarter == 0) --_count;
    if (_count > 0) return true;
    layer.SetRotation({});
    return false;
}

bool AnimationEffect::StartInner(NovelContext& context, IAnimatorLayer& layer) {
    IAnimator* animator = layer.GetAnimator();
    return animator && animator->Play(_type);
}

bool AnimationEffect::UpdateInner(NovelContext& context, IAnimatorLayer& layer) {
    IAnimator* animator = layer.GetAnimator();
    if (!animator || animator->IsPlaying()) return animator;
    // The run begun in `StartInner` counts too: a count of 3 plays again at 2 and at 1 and stops
    // at 0.
    return --_restPlayCount > 0 && animator->Play(_type);
}

void AnimationEffect::FlushInner(NovelContext& context, IAnimatorLayer& layer) {
    if (IAnimator* animator = layer.GetAnimator()) animator->Stop();
}

void VibrationEffect::Update(NovelContext& context) {
    // The flag is cleared as it is read, so the device is asked once, and a flush that comes first
    // keeps it still.
    if (std::exchange(_isBusy, false)) Game::Current().Keep<Platform>().device->Vibrate();
}

bool MultiEffectContainer::IsBusy() const {
    return std::ranges::any_of(_effects, [](auto& effect) { return effect->IsBusy(); });
}

bool MultiEffectContainer::IsFlushable() const {
    // One effect that refuses is enough, even one that is already over, since its busy state is
    // not asked.
    return std::ranges::all_of(_effects, [](auto& effect) { return effect->IsFlushable(); });
}

void MultiEffectContainer::Start(NovelContext& context) {
    for (auto& effect : _effects) {
        effect->Start(context);
        // The first step comes before the next effect starts, so a later one finds the layer as
        // the earlier one has set it.
        effect->Update(context);
    }
}

void MultiEffectContainer::Update(NovelContext& context) {
    for (auto& effect : _effects) effect->Update(context);
}

void MultiEffectContainer::Flush(NovelContext& context) {
    for (auto& effect : _effects) effect->Flush(context);
}

}  // namespace rosarium
