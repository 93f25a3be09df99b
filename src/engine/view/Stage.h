#pragma once

#include <functional>
#include <vector>

#include "engine/graphics/ShownView.h"
#include "engine/scene/Game.h"
#include "engine/view/Camera.h"
#include "engine/view/Graphic.h"

namespace engine {

// Draws the game's cameras, and tells what lies under a point: in the same order, so that what is seen on top
// also gets the tap.
class Stage {
  public:
    Stage();

    // Without a display nothing is drawn, and the screen has the size given here.
    void SetDisplay(Display* display);
    Display* GetDisplay() const { return _display; }
    // None while nothing is drawn.
    Renderer* GetRenderer() const { return _isUnseen ? nullptr : _renderer.get(); }
    // For a while in which nobody looks: nothing is drawn, but what the renderer has is kept.
    void SetUnseen(bool isUnseen);
    bool IsUnseen() const { return _isUnseen; }
    Vector2 ScreenSize() const { return _screenSize; }
    void SetScreenSize(Vector2 pixels);
    Signal<> onResized;

    // Sees the canvases that name no camera.
    Camera& ScreenCamera();

    struct Hit {
        Graphic* graphic;
        Camera* camera;
        Vector2 world;
    };
    // Topmost first. Layers of the mask only; a point of the screen in pixels from its lower left corner.
    std::vector<Hit> Under(Vector2 screen, uint32_t layers = ~0u);
    // The same for one camera's view, whatever it draws into.
    void Under(Camera& camera, Vector2 world, uint32_t layers, std::vector<Hit>& hits);

    // Cameras may have moved or changed their shape.
    void FitCanvases();
    void Draw(Camera& camera);
    // Only writes down what the camera sees.
    void Record(Camera& camera, DrawList& list);
    // What changes in the coming frame is drawn with the one after it.
    void PutOffDrawing() { _isPutOff = true; }
    // How often something was drawn on the screen: a still one is not drawn again.
    int DrawnFrames() const { return _drawnFrames; }

    void Add(Camera& camera);
    void Add(Canvas& canvas) { _canvases.push_back(canvas); }

  private:
    enum class Within { NoCanvas, OwnCanvas, OtherCanvas };

    template <class Visitor>
    void Walk(Camera& camera, Visitor& visitor);
    template <class Visitor>
    void WalkBelow(Node& parent, Camera& camera, Within parentWithin, Visitor& visitor);
    template <class Visitor>
    void WalkByDepth(Node& top, Camera& camera, Visitor& visitor);

    std::vector<Camera*> CamerasInOrder();
    void DrawFrame();
    std::vector<Rect> ReplaceShown();

    Display* _display = nullptr;
    std::unique_ptr<Renderer> _renderer;
    Vector2 _screenSize{750, 1334};
    Ref<Camera> _screenCamera;
    std::vector<Ref<Camera>> _cameras;
    std::vector<Ref<Canvas>> _canvases;
    DrawList _list;
    std::vector<ShownView> _shown;  // by the cameras that draw on the screen, in their order
    int _drawnFrames = 0;
    bool _isPutOff = false;
    bool _isUnseen = false;
};

}  // namespace engine
