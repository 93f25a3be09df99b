/*
 * Scrolls a content node inside the view's rectangle by fingers, wheel, code or leftover speed.
 * Drags, wheel turns and the setters all end in MoveBy, which shifts the content and then tells
 * onScroll. OnDrag also gathers the speed with which LateUpdate carries on once the finger is
 * gone. Overshoot measures how far the content must go back, and _dragging keeps LateUpdate from
 * pulling against the finger.
 */
#include "engine/input/ScrollView.h"

#include <cmath>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace engine {

template <>
struct Words<ScrollView::Movement> {
    static constexpr std::pair<std::string_view, ScrollView::Movement> all[] = {
        {"clamped", ScrollView::Movement::Clamped}, {"elastic", ScrollView::Movement::Elastic}};
};

REGISTER_COMPONENT(ScrollView);

namespace {
// Speed decays exponentially, so a flick of 1000 units a second coasts about 500 units before it
// dies away.
constexpr float keptAfterSecond = 0.135f;  // of the speed, once let go
constexpr float slowest = 10;              // units a second: below this it stands still
constexpr float returnSeconds = 0.1f;      // for most of the way back from beyond the end
constexpr float wheelStep = 120;
}  // namespace

void ScrollView::Describe(Description& d) {
    d.Field("content", &ScrollView::_content)
        .Field("horizontal", &ScrollView::_horizontal)
        .Field("vertical", &ScrollView::_vertical)
        .Field("movement", &ScrollView::_movement)
        .Field("inertia", &ScrollView::_inertia)
        .Event("scroll", &ScrollView::onScroll);
}

Rect ScrollView::ContentRect() const {
    if (!_content) return {};
    Rect rect = _content->LocalRect();
    Vector3 place = _content->LocalPosition(), scale = _content->Scale();
    return {place.x + rect.x * scale.x, place.y + rect.y * scale.y, rect.width * scale.x,
            rect.height * scale.y};
}

Vector2 ScrollView::Overshoot() const {
    Rect view = GetNode().LocalRect(), content = ContentRect();
    auto back = [](float viewLow, float viewHigh, float low, float high, bool keepsHigh) {
        // What is smaller than the view stands at its beginning: at the left, or at the top.
        if (high - low <= viewHigh - viewLow) return keepsHigh ? viewHigh - high : viewLow - low;
        // With a view from 0 to 100, content from 20 to 220 gives -20, and content from -150 to 50
        // gives 50.
        if (low > viewLow) return viewLow - low;
        return high < viewHigh ? viewHigh - high : 0;
    };
    return {_horizontal ? back(view.x, view.Right(), content.x, content.Right(), false) : 0,
            _vertical ? back(view.y, view.Top(), content.y, content.Top(), true) : 0};
}

// Not clamped: beyond an end it goes below 0 or above 1. With a view 100 high and content 300 high
// whose bottom lies 150 below the view's, it is 150 / 200 = 0.75.
Vector2 ScrollView::NormalisedPosition() const {
    Rect view = GetNode().LocalRect(), content = ContentRect();
    auto part = [](float hidden, float longer, float otherwise) {
        return longer > 0 ? hidden / longer : otherwise;
    };
    return {part(view.x - content.x, content.width - view.width, 0),
            part(view.y - content.y, content.height - view.height, 1)};
}

void ScrollView::SetNormalisedPosition(Vector2 position) {
    Rect view = GetNode().LocalRect(), content = ContentRect();
    Vector2 longer{std::max(0.0f, content.width - view.width), std::max(0.0f, content.height - view.height)};
    // The inverse of NormalisedPosition: it works out where the content's low edge belongs and
    // moves by the difference. Content that is no higher than the view is aligned at the top, as
    // in Overshoot.
    MoveBy({_horizontal ? view.x - position.x * longer.x - content.x : 0,
            _vertical
                ? (longer.y > 0 ? view.y - position.y * longer.y : view.Top() - content.height) - content.y
                : 0});
}

Vector2 ScrollView::Offset() const { return _content ? _content->AnchoredPosition() : Vector2{}; }

void ScrollView::SetOffset(Vector2 offset) { MoveBy(offset - Offset()); }

void ScrollView::MoveBy(Vector2 way) {
    // Without a real move onScroll stays silent, so callers may pass a zero way freely.
    if (!_content || way == Vector2{}) return;
    _content->SetAnchoredPosition(_content->AnchoredPosition() + way);
    onScroll(NormalisedPosition());
}

// --- fingers ---

// A list that shows all it has leaves the drag to one that it lies in.
bool ScrollView::TakesDrag(Vector2 way) const {
    Rect view = GetNode().LocalRect(), content = ContentRect();
    return std::abs(way.x) > std::abs(way.y) ? _horizontal && content.width > view.width
                                             : _vertical && content.height > view.height;
}

void ScrollView::OnDragBegin(const Touch&) {
    _dragging = true;
    onDragBegin();
}

void ScrollView::OnDrag(const Touch& touch) {
    Vector2 now = GetNode().ToLocal(touch.place), before = GetNode().ToLocal(touch.place - touch.moved);
    Vector2 way{_horizontal ? now.x - before.x : 0, _vertical ? now.y - before.y : 0};
    float delta = GetGame().Time().Delta();
    // Blends over about a tenth of a second, so one jerky frame doesn't decide the flick; at 60
    // frames a second each frame counts for a sixth.
    if (delta > 0) _velocity = Lerp(_velocity, way * (1 / delta), std::min(1.0f, delta * 10));
    if (_movement == Movement::Elastic) {
        // The further beyond the end, the harder it pulls.
        Vector2 over = Overshoot(), size = GetNode().Size();
        auto softened = [](float way, float over, float size) {
            // Overshoot points back inwards, so opposite signs mean pulling further out. In a view
            // of 400 that is 100 beyond its end, 0.55 - 0.25 leaves 30% of the way; from 220 on
            // nothing moves.
            return way * over < 0 && size > 0 ? way * std::max(0.0f, 0.55f - std::abs(over) / size) : way;
        };
        way = {softened(way.x, over.x, size.x), softened(way.y, over.y, size.y)};
    }
    MoveBy(way);
    if (_movement == Movement::Clamped) MoveBy(Overshoot());
}

void ScrollView::OnDragEnd(const Touch&) {
    _dragging = false;
    if (!_inertia) _velocity = {};
    onDragEnd();
}

void ScrollView::OnWheel(float turned) {
    // Turning upwards moves the content down and so shows what lies above. The ends hold firmly
    // here, even for Elastic.
    MoveBy(_vertical ? Vector2{0, -turned * wheelStep} : Vector2{turned * wheelStep, 0});
    MoveBy(Overshoot());
}

// A view disabled in the middle of a drag must forget it, or LateUpdate would go on waiting for
// its end.
void ScrollView::Rest() {
    _dragging = false;
    _velocity = {};
}

void ScrollView::LateUpdate() {
    if (_dragging || !_content) return;
    float delta = GetGame().Time().Delta();
    if (_velocity.Length() > slowest) {
        MoveBy(_velocity * delta);
        // The power of delta makes the decay the same at any frame rate.
        _velocity = _velocity * std::pow(keptAfterSecond, delta);
    } else {
        _velocity = {};
    }
    Vector2 over = Overshoot();
    if (over == Vector2{}) return;
    // The soft return only ever covers a part of what is left, so the last half unit is taken in
    // one step.
    if (_movement == Movement::Clamped || over.Length() < 0.5f) {
        _velocity = {};
        return MoveBy(over);
    }
    // Beyond the end the speed dies away at once, and the content comes back softly.
    _velocity = _velocity * std::pow(0.001f, delta);
    // After a tenth of a second about 37% of the overshoot is left, whatever the frame rate.
    MoveBy(over * (1 - std::exp(-delta / returnSeconds)));
}

}  // namespace engine
