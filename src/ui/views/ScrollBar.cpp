/*
 * Sizes, places and fades a scroll bar from the ScrollView above it, once in each LateUpdate.
 */
#include "ui/views/ScrollBar.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(ScrollBar);

namespace {
constexpr float barStays = 0.9f, barFades = 0.3f;  // seconds
constexpr float leastShown = 0.1f;                 // of the longest list, too: a line and no dot
}  // namespace

void ScrollBar::LateUpdate() {
    ScrollView* view = GetNode().GetAbove<ScrollView>();
    if (!view || !view->Content()) return;
    float window = view->GetNode().Size().y, length = view->Content()->Size().y;
    float shown = length > window ? std::max(window / length, leastShown) : 1;
    // With a window of 500 and a list of 2000, shown is 0.25; position 0.5 then gives anchors from
    // 0.375 to 0.625.
    float low = view->NormalisedPosition().y * (1 - shown);
    Vector2 place{std::clamp(low, 0.0f, 1.0f), std::clamp(low + shown, 0.0f, 1.0f)};
    double now = GetGame().Time().Now();
    if (std::exchange(_place, place) != place) {
        _restSince = now;
        GetNode().SetAnchors({1, place.x}, {1, place.y});
    }
    // Full until 0.9 s after the last move, then down to 0 within 0.3 s: at 1.05 s it is about
    // 0.5.
    float alpha =
        shown < 1 ? std::clamp(float(_restSince + barStays + barFades - now) / barFades, 0.0f, 1.0f) : 0;
    auto& line = *Get<Graphic>();
    if (line.Alpha() != alpha) line.SetAlpha(alpha);
}

}  // namespace rosarium
