#pragma once

#include <string>

#include "story/driver/NovelImage.h"

// What a layer of the story screen can be asked for. Commands and effects name a layer, and do nothing when
// it lacks what they need.
namespace rosarium {

class ILayer {
  public:
    virtual ~ILayer() = default;
    virtual const std::string& Name() const = 0;
    virtual Vector3 Origin() const { return {}; }  // in parts of the screen's width
    virtual engine::Rect Rect() const = 0;
    virtual Vector3 GetPosition() const = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

class IRelocatableLayer : public virtual ILayer {
  public:
    virtual void SetPosition(Vector3 position) = 0;
};

class ITransformableLayer : public virtual IRelocatableLayer {
  public:
    virtual Vector3 GetScale() const = 0;
    virtual void SetScale(Vector3 scale) = 0;
    virtual Vector3 GetRotation() const = 0;  // degrees
    virtual void SetRotation(Vector3 rotation) = 0;
};

class IAnimatorLayer : public virtual ILayer {
  public:
    virtual IAnimator* GetAnimator() = 0;
};

class ITexturedLayer : public virtual ILayer {
  public:
    virtual void SetUvScrollVelocity(Vector2 velocity) = 0;
};

class IColorOperationLayer : public virtual ILayer {
  public:
    virtual const ColorProperty& Property() const = 0;
    virtual void ResetColor() = 0;
    virtual void SetOpacity(float opacity) = 0;
    virtual void SetBrightness(float brightness) = 0;
    virtual void SetMonochromeRatio(float ratio) = 0;
    virtual void SetMonochrome(Color backColor, Color shadeColor, float ratio) = 0;
    virtual void SetSaturation(Color color, float ratio) = 0;
    virtual void UnsetSaturation() = 0;
};

class IImageLayer : public virtual ITransformableLayer,
                    public virtual IAnimatorLayer,
                    public virtual IColorOperationLayer,
                    public virtual ITexturedLayer {
  public:
    virtual bool HasImage(const std::string& imageName) const = 0;
    // Takes the loaded picture in place of the one it holds; a missing one changes nothing.
    virtual void SetImage(IImageLoader& loader) = 0;
    virtual INovelImage* GetImage() const = 0;
    // Without it the picture keeps its colours when the screen turns to two tones or to one.
    virtual void EnableColorConversion(bool isEnable) = 0;
    virtual void Clear() = 0;
};

// The background, which decides how much of the story's canvas the device shows.
class IBackgroundLayer : public virtual IImageLayer {
  public:
    virtual void OptimizeAspect() = 0;
    virtual void ExpandAspect() = 0;
};

namespace ClearLayerService {

// Back to where and how the layer began, without a picture.
void Clear(ILayer& layer);

}  // namespace ClearLayerService

}  // namespace rosarium
