#include "story/driver/effects/MovementEffects.h"

#include <algorithm>

#include "foundations/Random.h"

namespace rosarium {

bool MoveEffect::StartInner(NovelContext& context, IRelocatableLayer& layer) {
    _start = layer.GetPosition();
    _end = _imagePosition.GetRealPosition(context.LayerManager.MasterLayer().Rect(), layer.Origin().Flat(),
                                          layer.Rect());
    _end.z = _start.z;
    layer.Show();
    return true;
}

namespace {

Easing::Map ZoomMap(ZoomEffect::Type type) {
    switch (type) {
        case ZoomEffect::Type::ZoomIn: return Easing::EaseInSine;
        case ZoomEffect::Type::ZoomOut: return Easing::EaseOutSine;
        case ZoomEffect::Type::ZoomUpDown: break;
    }
    return Easing::EaseSemiCircle;
}

}  // namespace

ZoomEffect::ZoomEffect(std::string layerName, Type type, Vector3 start, Vector3 max, float duration)
    : ZoomEffect(std::move(layerName), start, max, duration, ZoomMap(type)) {}

bool TranslateShakeEffect::StartInner(NovelContext& context, IRelocatableLayer& layer) {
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

float RotateShakeEffect::Angle() const {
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
    return --_restPlayCount > 0 && animator->Play(_type);
}

void AnimationEffect::FlushInner(NovelContext& context, IAnimatorLayer& layer) {
    if (IAnimator* animator = layer.GetAnimator()) animator->Stop();
}

bool MultiEffectContainer::IsBusy() const {
    return std::ranges::any_of(_effects, [](auto& effect) { return effect->IsBusy(); });
}

bool MultiEffectContainer::IsFlushable() const {
    return std::ranges::all_of(_effects, [](auto& effect) { return effect->IsFlushable(); });
}

void MultiEffectContainer::Start(NovelContext& context) {
    for (auto& effect : _effects) {
        effect->Start(context);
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
