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

    void OnClick(const Touch&) override { onTap(); }
    void OnDragEnd(const Touch& touch) override;
};

}  // namespace rosarium
