#pragma once

#include <string>
#include <vector>

#include "engine/input/Input.h"
#include "engine/scene/Description.h"
#include "engine/view/Graphic.h"
#include "events/state/CollectEvent.h"
#include "foundations/Using.h"

namespace rosarium::collect {

// A pulsing place on the partner that may be touched.
class TouchMarker : public Component, public engine::Touched {
  public:
    static void Describe(Description& d);

    void SetIcon(SpriteRef icon) { _image->SetSprite(std::move(icon)); }
    void ShowLastEffect() { _particle->SetActive(true); }
    void DestroySelf(bool cancelEffect);
    void OnPress(const engine::Touch&) override;

  protected:
    void Start() override;
    void Update() override;

  private:
    Ref<Image> _image;
    Ref<Node> _particle;
    float _radian = 0, _velocity = 0;
    bool _isDying = false;
};

// The markers of a stage, below its node.
class TouchMarkerController : public Component {
  public:
    static void Describe(Description& d) { d.Event("touch", &TouchMarkerController::OnTouchEvent); }

    void RestoreMarkers(const std::vector<CollectEvent::Marker>& places, int count, const SpriteRef& icon);
    int NumMarkers() const { return int(_markers.size()); }
    void UpdateMarkerEffect(bool isLast);
    void NotifyMarkerTouch(TouchMarker& marker);
    // The one that was touched last gives way to the effect of that code.
    void RemoveTouched(const std::string& effectCode);
    void Remove(int removeCount, bool cancelEffect);
    void RemoveAll() { Remove(NumMarkers(), true); }

    Signal<> OnTouchEvent;

  private:
    std::vector<Ref<TouchMarker>> _markers;  // in an order that chance gave them
    Ref<TouchMarker> _touched;
};

}  // namespace rosarium::collect
