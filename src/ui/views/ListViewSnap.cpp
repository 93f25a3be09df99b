/*
 * Each frame, eases the scroll offset of the view beside it onto the nearest step of the grid,
 * both axes apart. Each axis has its own clock, which a drag or a fast scroll sets back to zero.
 */
#include "ui/views/ListViewSnap.h"

#include <cmath>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(ListViewSnap);

namespace {
constexpr float slowOfGrid = 0.2f;  // a second: faster it goes on by itself
constexpr float snapSeconds = 4;
}  // namespace

void ListViewSnap::Describe(Description& d) { d.Field("grid", &ListViewSnap::_gridSize); }

void ListViewSnap::LateUpdate() {
    ScrollView* view = Get<ScrollView>();
    if (!view) return;
    Vector2 offset = view->Offset(), velocity = view->Velocity();
    if (view->IsDragged()) {
        _lerpSec = {};
        return;
    }
    Vector2 end = view->Content()->Size() - GetNode().Size();
    view->SetOffset({Snap(offset.x, velocity.x, _gridSize.x, end.x, _lerpSec.x),
                     Snap(offset.y, velocity.y, _gridSize.y, end.y, _lerpSec.y)});
}

float ListViewSnap::Snap(float offset, float velocity, float grid, float end, float& seconds) const {
    // A grid below 1 also ends here, before anything is divided by it.
    if (grid < 1 || std::abs(velocity) > grid * slowOfGrid) {
        seconds = 0;
        return offset;
    }
    seconds = std::min(seconds + GetGame().Time().Delta(), snapSeconds);
    // With a grid of 100, -260 leads to -300, or to -280 when the content is only 280 larger than
    // the view.
    float target =
        std::copysign(std::min(std::round(std::abs(offset) / grid) * grid, std::max(0.0f, end)), offset);
    // Starts from the present offset, not from where the easing began, so the growing share is
    // taken of what is left.
    return Lerp(offset, target, seconds / snapSeconds);
}

}  // namespace rosarium
