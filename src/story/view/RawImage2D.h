#pragma once

#include "engine/scene/Component.h"
#include "engine/view/Graphic.h"
#include "story/driver/NovelImage.h"

namespace rosarium {

// A single picture: a background or a cut-in. Below a node of its own, in the middle of its place.
class RawImage2D : public Component, public INovelImage {
  public:
    // As high as wanted; 0: as drawn. Hidden until it is shown.
    static RawImage2D& Make(Node& parent, const std::string& name, SpriteRef picture,
                            float preferedHeight = 0);

    const std::string& Name() const override { return GetNode().Name(); }
    engine::Rect Rect() const override;
    Vector3 GetPosition() const override { return GetNode().LocalPosition(); }
    void SetPosition(Vector3 position) override { GetNode().SetLocalPosition(position); }
    Vector3 GetScale() const override { return GetNode().Scale(); }
    void SetScale(Vector3 scale) override { GetNode().SetScale(scale); }
    Vector3 GetRotation() const override { return {0, 0, _effect.rotation}; }
    // Turns inside its rectangle, so that no corner of the screen is left empty.
    void SetRotation(Vector3 rotation) override;
    void SetUvScrollVelocity(Vector2 velocity) override { _velocity = velocity; }
    void SetColorProperty(const ColorProperty& property) override;
    void Show() override { GetNode().SetActive(true); }
    void Hide() override { GetNode().SetActive(false); }
    void Clear() override { GetNode().Destroy(); }

  protected:
    void Update() override;

  private:
    void ShowEffect() { Get<Image>()->SetEffect(_effect); }

    PictureEffect _effect;
    Vector2 _velocity;
};

}  // namespace rosarium
