#pragma once

#include <vector>

#include "engine/scene/Object.h"
#include "story/driver/ColorLayer.h"

namespace rosarium {

// A layer that holds one picture at a time. Without one it reads as untouched, and ignores what is asked of
// it.
class ImageLayer : public virtual IImageLayer, public ColorLayer {
  public:
    engine::Rect Rect() const override { return _image ? _image->Rect() : engine::Rect{}; }
    Vector3 GetPosition() const override { return _image ? _image->GetPosition() : Vector3{}; }
    void SetPosition(Vector3 position) override;
    Vector3 GetScale() const override { return _image ? _image->GetScale() : Vector3{1, 1, 1}; }
    void SetScale(Vector3 scale) override;
    Vector3 GetRotation() const override { return _image ? _image->GetRotation() : Vector3{}; }
    void SetRotation(Vector3 rotation) override;
    void SetUvScrollVelocity(Vector2 velocity) override;
    IAnimator* GetAnimator() override { return _image ? _image->GetAnimator() : nullptr; }
    void Show() override;
    void Hide() override;

    bool HasImage(const std::string& imageName) const override {
        return _image && _image->Name() == imageName;
    }
    void SetImage(IImageLoader& loader) override;
    INovelImage* GetImage() const override { return _image.Get(); }
    void EnableColorConversion(bool isEnable) override { _convertsColors = isEnable; }
    void Clear() override;

    // The colours of the whole screen, which lie over the layer's own from its next change on.
    void ApplyMaster(const ColorProperty& master) { _masterColorProperty = &master; }
    void ApplyColorProperty() override;

  protected:
    // The node below which the pictures live.
    virtual Node& ImageParent() = 0;

  private:
    Ref<INovelImage> _image;
    const ColorProperty* _masterColorProperty = nullptr;
    bool _convertsColors = true;
};

// The whole screen, named "screen". It moves and scales with its node; colours and turning it hands to each
// picture.
class MasterLayer : public virtual ITransformableLayer, public ColorLayer {
  public:
    const std::string& Name() const override;
    void SetRotation(Vector3 rotation) override;

    void Lead(ImageLayer& layer) { _followers.push_back(&layer); }

  protected:
    void ApplyColorProperty() override;

  private:
    std::vector<ImageLayer*> _followers;
};

}  // namespace rosarium
