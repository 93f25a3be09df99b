/*
 * Declares effects that change how a layer is coloured over time: opacity, brightness, white
 * flashes, two tones and a blend towards one colour. `TimedEffect` calls `Apply` on each update
 * with the progress so far, and a flush jumps to the end state, by `Apply` with 1 or by an
 * override. The layer is looked up in `Start`, so an effect must be started before it can do
 * anything.
 */
#pragma once

#include "story/driver/effects/IEffect.h"

namespace rosarium {

// Fades in or out. A picture that has faded away is gone.
class FadeEffect : public TimedEffect<IColorOperationLayer> {
  public:
    FadeEffect(std::string layerName, float start, float end, float duration)
        : TimedEffect(std::move(layerName), duration), _start(start), _end(end) {}
    // Shows the layer at once.
    explicit FadeEffect(std::string layerName) : FadeEffect(std::move(layerName), 1, 1, 0) {}

  protected:
    void Apply(IColorOperationLayer& layer, float progress) override;
    bool UpdateInner(NovelContext& context, IColorOperationLayer& layer) override;
    void FlushInner(NovelContext& context, IColorOperationLayer& layer) override;

  private:
    float _start, _end;
};

// A change in a single step: the duration is 0 and progress is ignored, so the first update or a
// flush sets the whole value.
class BrightnessEffect : public TimedEffect<IColorOperationLayer> {
  public:
    BrightnessEffect(std::string layerName, float brightness)
        : TimedEffect(std::move(layerName), 0), _brightness(brightness) {}

  protected:
    void Apply(IColorOperationLayer& layer, float) override { layer.SetBrightness(_brightness); }

  private:
    float _brightness;
};

// Two white flashes.
class FlashEffect : public TimedEffect<IColorOperationLayer> {
  public:
    using TimedEffect::TimedEffect;

  protected:
    void Apply(IColorOperationLayer& layer, float progress) override;
    void FlushInner(NovelContext& context, IColorOperationLayer& layer) override;
};

// To two tones, or back to colour.
class MonochromeEffect : public TimedEffect<IColorOperationLayer> {
  public:
    MonochromeEffect(std::string layerName, Color backColor, Color shadeColor, float seconds)
        : TimedEffect(std::move(layerName), seconds),
          _setMonochrome(true),
          _backColor(backColor),
          _shadeColor(shadeColor) {}
    // The colours are not given here, since `StartInner` returns before it would read them and
    // only the ratio is lowered.
    MonochromeEffect(std::string layerName, float seconds)
        : TimedEffect(std::move(layerName), seconds), _setMonochrome(false) {}

  protected:
    bool StartInner(NovelContext& context, IColorOperationLayer& layer) override;
    void Apply(IColorOperationLayer& layer, float progress) override {
        // On the way back to colour a progress of 0.25 gives 0.75, so the ratio falls from 1 to 0.
        layer.SetMonochromeRatio(_setMonochrome ? progress : 1 - progress);
    }

  private:
    bool _setMonochrome;
    Color _backColor, _shadeColor;
};

// Towards one colour, or away from it.
class SaturationEffect : public TimedEffect<IColorOperationLayer> {
  public:
    SaturationEffect(std::string layerName, Color color, float start, float end, float duration,
                     Easing::Map easingMap = Easing::EaseOutSine)
        : TimedEffect(std::move(layerName), duration),
          _color(color),
          _start(start),
          _end(end),
          _easingMap(std::move(easingMap)) {}

  protected:
    bool StartInner(NovelContext& context, IColorOperationLayer& layer) override;
    void Apply(IColorOperationLayer& layer, float progress) override;

  private:
    Color _color;
    // Shares of the colour: from 0 to 1 the layer takes it on, from 1 to 0 it gets its own colours
    // back.
    float _start, _end;
    Easing::Map _easingMap;
};

}  // namespace rosarium
