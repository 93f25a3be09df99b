/*
 * Shows a single picture whose turning, scrolling and colours all live in one PictureEffect. Each
 * setter changes its part and hands the whole to the Image, while position and scale belong to the
 * node.
 */
#include "story/view/RawImage2D.h"

#include <cmath>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Stage.h"
#include "story/view/PictureColors.h"
#include "ui/SetCanvasBounds.h"

namespace rosarium {

REGISTER_COMPONENT(RawImage2D);

namespace {

float OwnScale() { return SetCanvasBounds::IsIPhoneX(Game::Current().Keep<Stage>().ScreenSize()) ? 0.9f : 1; }

}  // namespace

RawImage2D& RawImage2D::Make(Node& parent, const std::string& name, SpriteRef picture, float preferedHeight) {
    Node& node = parent.AddChild(name);
    node.SetActive(false);
    Vector2 size = picture->Size();
    // A picture of 1000 by 500 with a wanted height of 250 becomes 500 by 250; both sides keep one
    // factor.
    node.SetSize(size * (preferedHeight > 0 ? preferedHeight / size.y : OwnScale()));
    node.Add<Image>().SetSprite(std::move(picture));
    return node.Add<RawImage2D>();
}

engine::Rect RawImage2D::Rect() const {
    Vector2 size = GetNode().Size();
    return {0, -size.y / 2, size.x, size.y};
}

void RawImage2D::SetRotation(Vector3 rotation) {
    _effect.rotation = rotation.z;
    ShowEffect();
}

void RawImage2D::SetColorProperty(const ColorProperty& property) {
    PictureEffect effect = ToPictureEffect(property);
    // The new effect knows only colours, so rotation and scrolling are carried over.
    effect.rotation = _effect.rotation;
    effect.offset = _effect.offset;
    _effect = effect;
    ShowEffect();
}

void RawImage2D::Update() {
    if (_velocity == Vector2()) return;
    Vector2 offset = _effect.offset + _velocity * GetGame().Time().Delta();
    // Keeps only the fraction, so the offset never grows: 1.2 becomes 0.2, and -0.3 becomes 0.7.
    _effect.offset = {offset.x - std::floor(offset.x), offset.y - std::floor(offset.y)};
    ShowEffect();
}

}  // namespace rosarium
