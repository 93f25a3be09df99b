/*
 * Works out which rectangle of the world a camera sees, converts points between it and pixels, and
 * fits canvases to it. The camera's setters store a value and mark the game as changed, but fit no
 * canvas themselves. Canvas::Fit reads the camera's state at that moment, so it has to run again
 * after the pixels, the half height or the camera's place have changed.
 */
#include "engine/view/Camera.h"

#include <cmath>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Stage.h"

namespace engine {

REGISTER_COMPONENT(Camera);
REGISTER_COMPONENT(Canvas);

namespace {
Stage& TheStage() { return Game::Current().Keep<Stage>(); }
}  // namespace

void Camera::Describe(Description& d) {
    d.Field("depth", &Camera::SetDepth)
        .Field("layers", &Camera::SetLayers)
        .Field("halfHeight", &Camera::SetHalfHeight)
        .Field("background", &Camera::DescribedBackground);
}

void Camera::Changed() { GetGame().MarkChanged(); }

void Camera::SetDepth(float depth) {
    _depth = depth;
    Changed();
}
void Camera::SetLayers(uint32_t layers) {
    _layers = layers;
    Changed();
}
void Camera::SetHalfHeight(float halfHeight) {
    _halfHeight = halfHeight;
    Changed();
}
void Camera::SetBackground(std::optional<Color> color) {
    _background = color;
    Changed();
}
void Camera::SetTarget(std::shared_ptr<Texture> target) {
    _target = std::move(target);
    Changed();
}

void Camera::Enabled() {
    TheStage().Add(*this);
    Changed();
}
void Camera::Disabled() { Changed(); }

Vector2 Camera::PixelSize() const { return _target ? _target->Size() : TheStage().ScreenSize(); }

Rect Camera::Seen() const {
    Vector2 pixels = PixelSize(), middle = GetNode().WorldPosition().Flat();
    // The height is given and the width follows from the pixels: 750 by 1334 at a half height of
    // 667 gives a half width of 375. Without any pixel height the width is 0 instead of a division
    // by zero.
    float halfWidth = pixels.y > 0 ? _halfHeight * pixels.x / pixels.y : 0;
    return {middle.x - halfWidth, middle.y - _halfHeight, halfWidth * 2, _halfHeight * 2};
}

Vector2 Camera::ToWorld(Vector2 screen) const {
    Rect seen = Seen();
    Vector2 pixels = PixelSize();
    return {seen.x + screen.x / pixels.x * seen.width, seen.y + screen.y / pixels.y * seen.height};
}

// The inverse of ToWorld; what is seen must have a width and a height.
Vector2 Camera::ToScreen(Vector2 world) const {
    Rect seen = Seen();
    Vector2 pixels = PixelSize();
    return {(world.x - seen.x) / seen.width * pixels.x, (world.y - seen.y) / seen.height * pixels.y};
}

// The order matters: canvases take their shape first, so that what MakeReady lays out is measured
// against it, and only then is anything drawn.
void Camera::DrawNow() {
    TheStage().FitCanvases();
    GetGame().MakeReady();
    TheStage().Draw(*this);
    Changed();  // its picture may be on the screen
}

void Canvas::Describe(Description& d) {
    d.Field("camera", &Canvas::_camera)
        .Field("reference", &Canvas::SetReference)
        .Field("match", &Canvas::SetMatch);
}

void Canvas::Attached(Node& node) { node.SetCanvas(this); }

void Canvas::Created() {
    TheStage().Add(*this);
    Fit();
}

Camera& Canvas::GetCamera() const { return _camera ? *_camera : TheStage().ScreenCamera(); }

void Canvas::SetCamera(Camera* camera) {
    _camera = camera;
    GetGame().MarkChanged();
    Fit();
}
void Canvas::SetReference(Vector2 size) {
    _reference = size;
    // Before the node is live only the value is kept; Created does the fitting.
    if (GetNode().IsLive()) Fit();
}
void Canvas::SetMatch(float match) {
    _match = match;
    if (GetNode().IsLive()) Fit();
}

void Canvas::Fit() {
    Camera& camera = GetCamera();
    Vector2 pixels = camera.PixelSize();
    // The divisions and logarithms below need sizes above zero; until there are some, the canvas
    // stays as it was.
    if (pixels.x <= 0 || pixels.y <= 0) return;
    // With wide 1 and high 4, a match of 0.5 gives a scale of 2, while a negative match takes the
    // smaller one, 1.
    float wide = pixels.x / _reference.x, high = pixels.y / _reference.y;
    // Halfway between the two fits lies their geometric mean, so that both directions count the same.
    float scale = _match < 0 ? std::min(wide, high) : std::exp(Lerp(std::log(wide), std::log(high), _match));
    Node& node = GetNode();
    node.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    // In reference units, and often larger than the reference: 750 by 1624 pixels with a negative
    // match have a scale of 1, so the canvas is 1624 high instead of 1334.
    node.SetSize(pixels * (1 / scale));
    // The canvas's height has to cover the camera's: 1624 units in a view of 1334 need a scale of
    // about 0.82. The parent's scale comes on top, so it is divided out, and one of 0 counts as 1.
    float above = node.Parent() ? node.Parent()->World().d : 1;
    node.SetScale(camera.HalfHeight() * 2 / (pixels.y / scale) / (above ? above : 1));
    Vector2 middle = camera.GetNode().WorldPosition().Flat();
    if (node.WorldPosition().Flat() != middle) node.SetWorldPosition({middle, node.WorldDepth()});
}

}  // namespace engine
