/*
 * Works out what each colour effect does to its layer at a given progress, and how it begins and
 * ends. The base classes find the layer and drive the clock; here progress from 0 to 1 becomes an
 * opacity or a blend towards a colour. `StartInner` can end an effect before its first step by
 * returning false.
 */
#include "story/driver/effects/ColorEffects.h"

namespace rosarium {

void FadeEffect::Apply(IColorOperationLayer& layer, float progress) {
    layer.SetOpacity(Lerp(_start, _end, Easing::EaseOutSine(progress)));
    layer.Show();
}

bool FadeEffect::UpdateInner(NovelContext& context, IColorOperationLayer& layer) {
    if (TimedEffect::UpdateInner(context, layer)) return true;
    auto* image = dynamic_cast<IImageLayer*>(&layer);
    // The base has already applied the last step, so the picture is cleared only once it is fully
    // transparent.
    if (_end == 0 && image) image->Clear();
    return false;
}

void FadeEffect::FlushInner(NovelContext& context, IColorOperationLayer& layer) {
    layer.SetOpacity(_end);
    if (_end == 0 && dynamic_cast<IImageLayer*>(&layer)) ClearLayerService::Clear(layer);
}

void FlashEffect::Apply(IColorOperationLayer& layer, float progress) {
    // Each half rises, stays and falls, in equal parts.
    float part = std::fmod(progress * 2, 1.0f) * 3;
    // At progress 0.25 `part` is 1.5 and the ratio is held at 1; at progress 1 the remainder is 0,
    // so the layer ends without the white.
    float ratio = std::clamp(std::min(part, 3 - part), 0.0f, 1.0f);
    if (ratio > 0) {
        layer.SetSaturation(Color::White(), ratio);
    } else {
        layer.UnsetSaturation();
    }
}

void FlashEffect::FlushInner(NovelContext& context, IColorOperationLayer& layer) {
    layer.SetOpacity(1);
    layer.UnsetSaturation();
}

bool MonochromeEffect::StartInner(NovelContext& context, IColorOperationLayer& layer) {
    float ratio = layer.Property().MonochromeRatio;
    if (!_setMonochrome) return ratio != 0;
    // From one pair of tones to another there is no way through the colours.
    bool hasTones = ratio >= 1;
    // Tones that are already full are swapped at once and the effect is over; a ratio below 1
    // starts again from 0.
    layer.SetMonochrome(_backColor, _shadeColor, hasTones ? 1 : 0);
    return !hasTones;
}

bool SaturationEffect::StartInner(NovelContext& context, IColorOperationLayer& layer) {
    layer.Show();
    return true;
}

void SaturationEffect::Apply(IColorOperationLayer& layer, float progress) {
    float ratio = Lerp(_start, _end, _easingMap(progress));
    if (ratio == 0) {
        layer.UnsetSaturation();
    } else {
        layer.SetSaturation(_color, ratio);
    }
}

}  // namespace rosarium
