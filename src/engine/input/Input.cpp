#include "engine/input/Input.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Game.h"

namespace engine {
namespace {

// How far a finger may slip on the reference screen before a press becomes a drag.
constexpr float slipOfWidth = 12 / 750.0f;
// How far apart, and how many seconds, the two taps of a double tap may lie.
constexpr float doubleTapOfWidth = 60 / 750.0f;
constexpr double doubleTapSeconds = 0.4;
// For how long a dialog takes no taps, and one that opens by itself.
constexpr double dialogSeconds = 0.3;
constexpr double uninvitedSeconds = 1;
// For how long a finger rests before it answers a question that has come up under it.
constexpr double questionSeconds = 0.7;

template <class T>
T* As(const Ref<Component>& component) {
    return dynamic_cast<T*>(component.Get());
}

Stage& StageOf() { return Game::Current().Keep<Stage>(); }

bool IsOnePlace(Vector2 a, Vector2 b) {
    return (a - b).Length() < StageOf().ScreenSize().x * doubleTapOfWidth;
}

}  // namespace

Input::Input() {
    Game::Current().At(Game::Phase::Input, [this] { Step(); });
}

void Input::SetOn(bool on) {
    _on = on;
    if (!on && !_only) End(false);
}

void Input::SetOnly(Node* root) {
    _only = root;
    const Component* held = _touched ? _touched.Get() : _dragged.Get();
    if (held && !IsReached(held->GetNode())) End(false);
}

bool Input::IsReached(const Node& node) const { return _only ? node.IsBelow(*_only) : _on; }

template <class T>
Component* Input::FirstAbove(Node* node) const {
    for (; node && IsReached(*node); node = node->Parent()) {
        for (auto& component : node->Components()) {
            if (component->IsActive() && dynamic_cast<T*>(component.get())) return component.get();
        }
    }
    return nullptr;
}

void Input::Opens(Node& dialog, bool byItself) {
    _restingSince = Game::Current().Time().Now();
    _opened = {dialog, _restingSince, byItself ? uninvitedSeconds : dialogSeconds};
}

bool Input::IsDropped(Vector2 tap) const {
    auto hits = StageOf().Under(tap);
    return !hits.empty() && IsDropped(tap, FirstAbove<Touched>(&hits[0].graphic->GetNode()));
}

bool Input::IsDropped(Vector2 tap, const Component* touched) const {
    if (!touched) return false;
    const Node& node = touched->GetNode();
    const double now = Game::Current().Time().Now();
    if (_opened.dialog && now - _opened.time < _opened.deafSeconds && node.IsBelow(*_opened.dialog))
        return true;

    // Whoever taps on at the same place means what she has touched there, and not what has come since.
    if (!IsOnePlace(tap, _lastPress.place) || touched == _lastPress.touched.Get()) return false;
    const Asking* dialog = node.GetAbove<Asking>();
    return dialog && dialog->Asks() ? now - _restingSince < questionSeconds
                                    : now - _lastPress.time < doubleTapSeconds;
}

void Input::Move(Vector2 place) { _next.place = place; }
void Input::SetDown(bool down) {
    // Impatient taps during a slow frame count once: the next ones would hit whatever has come since.
    if (!down && _changes.size() > 2) return _changes.pop_back();
    _changes.push_back({down, _next.place});
}

void Input::Step() {
    _now.place = _next.place;
    _now.wheel = std::exchange(_next.wheel, 0);
    _now.pressed = _now.released = false;
    if (!_changes.empty()) {
        auto [down, place] = _changes.front();
        _changes.erase(_changes.begin());
        _now.place = place;
        _now.pressed = down && !_now.down;
        _now.released = !down && _now.down;
        _now.down = down;
    }

    if (_now.pressed) Begin();
    // A quick finger may have gone its whole way within one frame.
    if (_now.down || (_now.released && _now.place != _last)) Drag();
    if (_now.released) End(true);
    if (!_now.down && !_now.released && _now.place != _last) Hover();
    if (_now.wheel != 0) {
        auto hits = StageOf().Under(_now.place);
        Component* under = hits.empty() ? nullptr : FirstAbove<Dragged>(&hits[0].graphic->GetNode());
        if (under) dynamic_cast<Dragged&>(*under).OnWheel(_now.wheel);
    }
    _last = _now.place;
    if (_selected && !_selected->IsActive()) Select(nullptr);
    Type();
    for (int presses = std::exchange(_backPresses, 0); presses > 0; --presses) {
        auto* typed = As<Typed>(_selected);
        if (typed) typed->OnKey(Key::Escape);
        // Like a phone's keyboard, a text field goes first.
        if (!typed || _selected) onBack();
    }
}

Touch Input::At(Camera& camera, Vector2 from) const {
    Vector2 place = camera.ToWorld(_now.place);
    return {camera.ToWorld(_begin), place, place - camera.ToWorld(from)};
}

void Input::Hover() {
    auto hits = StageOf().Under(_now.place);
    Component* over = hits.empty() ? nullptr : FirstAbove<Touched>(&hits[0].graphic->GetNode());
    if (_hovered == over) return;
    Ref<Component> left = std::exchange(_hovered, Ref<Component>(over));
    if (auto* touched = As<Touched>(left)) touched->OnHover(false);
    if (auto* touched = As<Touched>(_hovered)) touched->OnHover(true);
}

void Input::Begin() {
    _begin = _last = _now.place;
    auto hits = StageOf().Under(_now.place);
    Node* node = hits.empty() ? nullptr : &hits[0].graphic->GetNode();
    Component* touched = FirstAbove<Touched>(node);
    const bool isDropped = IsDropped(_now.place, touched);
    const double now = Game::Current().Time().Now();
    const bool tapsOn = IsOnePlace(_now.place, _lastPress.place) && now - _restingSince < questionSeconds;
    // A miss is no tap, unless she taps on. While input is off all are: she is waiting for something.
    const bool isTap = touched || !_on;
    if (isTap || tapsOn) _restingSince = now;
    if (tapsOn) _lastPress.place = _now.place;  // it goes with her finger
    if (isTap && !isDropped) _lastPress = {now, _now.place, touched};
    _touched = isDropped ? nullptr : touched;
    if (!node) {
        if (_selected && IsReached(_selected->GetNode())) Select(nullptr);
        return;
    }
    if (!IsReached(*node)) return;
    _camera = *hits[0].camera;
    _dragged = FirstAbove<Dragged>(node);
    for (Component* held = _dragged.Get(); held; held = FirstAbove<Dragged>(held->GetNode().Parent())) {
        dynamic_cast<Dragged&>(*held).OnHold();
    }
    if (isDropped) return;
    if (_selected && _selected != _touched) Select(nullptr);
    if (auto* pressed = As<Touched>(_touched)) pressed->OnPress(At(*_camera, _last));
}

// Whoever is told of anything here may take away what is touched, or the touch itself.
void Input::Drag() {
    if (!_dragging && !BeginDrag()) return;
    if (auto* dragged = As<Dragged>(_dragged); dragged && _camera) dragged->OnDrag(At(*_camera, _last));
}

bool Input::BeginDrag() {
    Vector2 way = _now.place - _begin;
    if (!_camera || !_dragged || way.Length() < StageOf().ScreenSize().x * slipOfWidth) return false;
    // A list that scrolls the other way leaves the drag to one above it.
    while (_dragged && !As<Dragged>(_dragged)->TakesDrag(way)) {
        _dragged = FirstAbove<Dragged>(_dragged->GetNode().Parent());
    }
    if (!_dragged) return false;
    _dragging = true;
    if (_touched != _dragged) {
        if (auto* touched = As<Touched>(std::exchange(_touched, nullptr)))
            touched->OnRelease(At(*_camera, _last));
    }
    if (auto* dragged = As<Dragged>(_dragged); dragged && _camera) dragged->OnDragBegin(At(*_camera, _begin));
    return _dragging;
}

void Input::End(bool click) {
    Ref<Camera> camera = std::exchange(_camera, nullptr);
    Ref<Component> touched = std::exchange(_touched, nullptr), dragged = std::exchange(_dragged, nullptr);
    bool dragging = std::exchange(_dragging, false);
    if (!touched && !dragged) return;
    Touch touch = At(camera ? *camera : StageOf().ScreenCamera(), _last);
    if (auto* target = dragging ? As<Dragged>(dragged) : nullptr) target->OnDragEnd(touch);
    if (auto* target = As<Touched>(touched)) target->OnRelease(touch);
    if (!click || dragging || !touched || !touched->IsActive()) return;
    auto hits = StageOf().Under(_now.place);
    if (!hits.empty() && FirstAbove<Touched>(&hits[0].graphic->GetNode()) == touched.Get()) {
        As<Touched>(touched)->OnClick(touch);
    }
}

void Input::Select(Component* component) {
    if (_selected == component) return;
    Ref<Component> old = std::exchange(_selected, Ref<Component>(component));
    if (auto* typed = As<Typed>(old)) typed->OnSelected(false);
    if (auto* typed = As<Typed>(_selected); typed && _selected == component) typed->OnSelected(true);
}

void Input::Type() {
    for (TypedEvent& event : std::exchange(_typed, {})) {
        Typed* typed = As<Typed>(_selected);
        if (!typed || !_selected->IsActive() || !IsReached(_selected->GetNode())) continue;
        switch (event.kind) {
            case TypedEvent::Kind::Text: typed->OnText(event.text); break;
            case TypedEvent::Kind::Composing: typed->OnComposing(event.text); break;
            case TypedEvent::Kind::Key: typed->OnKey(event.key); break;
        }
    }
}

void Input::Type(std::string text) { _typed.push_back({TypedEvent::Kind::Text, std::move(text)}); }
void Input::Compose(std::string text) { _typed.push_back({TypedEvent::Kind::Composing, std::move(text)}); }
void Input::Press(Key key) { _typed.push_back({TypedEvent::Kind::Key, {}, key}); }

}  // namespace engine
