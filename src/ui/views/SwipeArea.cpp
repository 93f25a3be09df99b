/*
 * Decides at the end of a drag between a swipe and a tap.
 */
#include "ui/views/SwipeArea.h"

#include <cmath>

#include "engine/scene/Description.h"
#include "engine/scene/Node.h"

namespace rosarium {

REGISTER_COMPONENT(SwipeArea);

void SwipeArea::Describe(Description& d) {
    d.Event("tap", &SwipeArea::onTap).Event("swipe", &SwipeArea::onSwipe);
}

void SwipeArea::OnDragEnd(const Touch& touch) {
    float way = GetNode().ToLocal(touch.place).x - GetNode().ToLocal(touch.begin).x;
    // At a width of 600, 61 to the left sends 1, while exactly 60 is no swipe.
    if (std::abs(way) * 10 > GetNode().Size().x) return onSwipe(way < 0 ? 1 : -1);
    if (_isPressed) onTap();
}

}  // namespace rosarium
