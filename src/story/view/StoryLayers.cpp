/*
 * Fits the story's canvas to the screen, and changes backgrounds and colours without gaps. A
 * background copies its shown picture before a new one is set, and drops the copy once the new one
 * is shown at full opacity, or on hiding or clearing. The colour covers switch their nodes off at
 * zero alpha.
 */
#include "story/view/StoryLayers.h"

namespace rosarium {

bool ScalingLayer::GetIsOblong() const {
    constexpr float ReferenceAspectRatio = 16 / 9.0f, AspectRatioError = 0.05f;
    Vector2 screen = _canvas.GetCamera().PixelSize();
    // 768 by 1024 counts as oblong, since 1024 is below 16 / 9 * 768 * 0.95, about 1297; 750 by
    // 1334 does not.
    return screen.y < ReferenceAspectRatio * screen.x * (1 - AspectRatioError);
}

void ScalingLayer::Fit(bool expands) {
    _expands = expands;
    _canvas.SetMatch(!expands && GetIsOblong() ? 0 : 1);
    _canvas.Fit();  // a new one has no size yet
    // Must follow the fit: Rect reads the size and match that it sets.
    _ground = Rect().y;
}

float ScalingLayer::Refit() {
    float before = _ground;
    Fit(_expands);
    return _ground - before;
}

engine::Rect ScalingLayer::Rect() const {
    Vector2 size = _canvas.GetNode().Size();
    // Matched by width, a canvas of 750 by 1000 gets its bottom at -700, while its top stays at
    // 500.
    float below = _canvas.Match() == 0 ? 0.2f * size.y : 0;
    return {-size.x / 2, -size.y / 2 - below, size.x, size.y + below};
}

// --- background ---

void BackgroundLayer::SetImage(IImageLoader& loader) {
    INovelImage* last = GetImage();
    Ref<Node> before = last && _isShown ? &dynamic_cast<Component*>(last)->GetNode().Copy() : nullptr;
    PictureLayer::SetImage(loader);
    // The old pointer is only compared here, not followed. If the picture is the same, the copy
    // has nothing to bridge.
    if (GetImage() == last) {
        if (before) before->Destroy();
        return;
    }
    _before = before;
    _isShown = false;
}

void BackgroundLayer::Show() {
    PictureLayer::Show();
    _isShown = true;
    DropIfCovered();
}

void BackgroundLayer::Hide() {
    PictureLayer::Hide();
    _isShown = false;
    DropBefore();
}

void BackgroundLayer::Clear() {
    PictureLayer::Clear();
    DropBefore();
}

void BackgroundLayer::ApplyColorProperty() {
    PictureLayer::ApplyColorProperty();
    DropIfCovered();
}

void BackgroundLayer::DropIfCovered() {
    if (_isShown && Property().Opacity >= 1) DropBefore();
}

void BackgroundLayer::DropBefore() {
    if (_before) _before->Destroy();
}

// --- colours over the pictures ---

void ScreenFader::ApplyColorProperty() {
    const ColorProperty& property = Property();
    SetColor(GetFill(),
             property.SaturationColor.WithAlpha(property.SaturationFlag ? property.SaturationRatio : 0));
}

void FilterLayer::GlideTo(Color color) {
    // Stores the new target and compares it with the old one, so asking twice does not restart a
    // running glide.
    if (color == std::exchange(_target, color)) return;
    _gliding.Stop();
    Fill& fill = GetFill();
    // A hidden fill starts from the new colour at zero alpha, so its stale colour does not show.
    Color from = fill.GetNode().IsActive() ? fill.GetColor() : color.WithAlpha(0);
    auto set = [&fill](Color present) { SetColor(fill, present); };
    _gliding = Tween(fill).Value<Color>([from] { return from; }, color, set, 0.3f).Play();
}

}  // namespace rosarium
