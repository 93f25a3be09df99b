#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Signal.h"
#include "foundations/Using.h"

namespace rosarium {

// Tells a tap from a swipe, which goes sideways by more than a tenth of its width.
class SwipeArea : public Component, public Touched, public Dragged {
  public:
    static void Describe(Description& d);

    Signal<> onTap;
    Signal<int> onSwipe;  // 1: to the left, where the next page is pulled in; −1: to the right

    void OnPress(const Touch&) override { _isPressed = true; }
    void OnRelease(const Touch&) override { _isPressed = false; }
    void OnClick(const Touch&) override { onTap(); }
    void OnDragEnd(const Touch& touch) override;

  private:
    bool _isPressed = false;  // a swipe may also begin on a button, or with a tap that came too soon
};

}  // namespace rosarium
