#pragma once

#include <optional>

#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace engine {

class Canvas;

// Sees the canvases that belong to it and, of what belongs to no canvas, the layers of its mask. Its node is
// the middle of what it sees.
class Camera : public Component {
  public:
    static void Describe(Description& d);

    float Depth() const { return _depth; }  // the higher one is drawn later
    void SetDepth(float depth);
    uint32_t Layers() const { return _layers; }  // one bit a layer
    bool Shows(const Node& node) const { return _layers >> node.Layer() & 1; }
    void SetLayers(uint32_t layers);
    float HalfHeight() const { return _halfHeight; }  // of what it sees, in world units
    void SetHalfHeight(float halfHeight);
    const std::optional<Color>& Background() const { return _background; }
    void SetBackground(std::optional<Color> color);  // none: drawn over what is there
    const std::shared_ptr<Texture>& Target() const { return _target; }
    void SetTarget(std::shared_ptr<Texture> target);  // none: the screen

    // In pixels, of the screen or the target.
    Vector2 PixelSize() const;
    // What it sees of the world.
    Rect Seen() const;
    // Screen points count in pixels from the lower left corner.
    Vector2 ToWorld(Vector2 screen) const;
    Vector2 ToScreen(Vector2 world) const;

    // Draws now, in the middle of a frame, with all that is new started and laid out: for pictures of the
    // screen.
    void DrawNow();

  protected:
    void Enabled() override;
    void Disabled() override;

  private:
    void DescribedBackground(Color color) { SetBackground(color); }
    void Changed();

    float _depth = 0;
    uint32_t _layers = ~0u;
    float _halfHeight = 667;
    std::optional<Color> _background;
    std::shared_ptr<Texture> _target;
};

// The root of interface elements: fills the view of its camera, measured in the units of the reference
// screen.
class Canvas : public Component {
  public:
    static void Describe(Description& d);

    // The camera it belongs to; the screen's own without one. With the camera off it is neither drawn nor
    // tapped.
    Camera& GetCamera() const;
    void SetCamera(Camera* camera);
    void SetReference(Vector2 size);
    // 0: the reference's width fills the screen; 1: its height does; negative: whichever leaves the whole
    // reference on the screen.
    float Match() const { return _match; }
    void SetMatch(float match);

    // Takes over the camera's present shape.
    void Fit();

  protected:
    void Attached(Node& node) override;
    void Created() override;

  private:
    Ref<Camera> _camera;
    Vector2 _reference{750, 1334};
    float _match = -1;
};

}  // namespace engine
