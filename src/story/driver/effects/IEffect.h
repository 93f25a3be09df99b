#pragma once

#include "story/driver/Easing.h"
#include "story/driver/NovelContext.h"

namespace rosarium {

// A change to one layer over time.
class IEffect {
  public:
    virtual ~IEffect() = default;
    virtual bool IsBusy() const = 0;
    virtual bool IsFlushable() const { return true; }
    virtual void Start(NovelContext& context) = 0;
    virtual void Update(NovelContext& context) = 0;
    virtual void Flush(NovelContext& context) = 0;
};

// Finds its layer by name. Without one that can do what it needs, the effect is over at once.
template <class Layer>
class LayerEffectBase : public IEffect {
  public:
    explicit LayerEffectBase(std::string layerName) : LayerName(std::move(layerName)) {}

    bool IsBusy() const final { return _isBusy; }
    void Start(NovelContext& context) final {
        _target = context.LayerManager.Find<Layer>(LayerName);
        _isBusy = _target && StartInner(context, *_target);
    }
    void Update(NovelContext& context) final { _isBusy = _isBusy && UpdateInner(context, *_target); }
    void Flush(NovelContext& context) final {
        if (std::exchange(_isBusy, false)) FlushInner(context, *_target);
    }

  protected:
    // These return whether there is more to do.
    virtual bool StartInner(NovelContext& context, Layer& layer) { return true; }
    virtual bool UpdateInner(NovelContext& context, Layer& layer) = 0;
    virtual void FlushInner(NovelContext& context, Layer& layer) = 0;

    const std::string LayerName;

  private:
    Layer* _target = nullptr;
    bool _isBusy = false;
};

// Lasts for a given time, and ends flushed as it ends by itself.
template <class Layer>
class TimedEffect : public LayerEffectBase<Layer> {
  public:
    TimedEffect(std::string layerName, float duration)
        : LayerEffectBase<Layer>(std::move(layerName)), _duration(duration) {}

  protected:
    virtual void Apply(Layer& layer, float progress) = 0;

    bool UpdateInner(NovelContext& context, Layer& layer) override {
        _duration.Update(context.DeltaTime);
        Apply(layer, _duration.Value);
        return !_duration.IsFinished();
    }
    void FlushInner(NovelContext& context, Layer& layer) override { Apply(layer, 1); }

  private:
    DurationFunction _duration;
};

}  // namespace rosarium
