#include "engine/scene/Node.h"

#include <algorithm>
#include <numbers>

#include "engine/scene/Arranger.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Visual.h"

namespace engine {
namespace {

// The flat part of a turn around x, y and z, then of the scale.
Affine Turned(Vector3 degrees, Vector3 scale) {
    if (degrees == Vector3{}) return {scale.x, 0, 0, scale.y, 0, 0};
    constexpr float radians = std::numbers::pi_v<float> / 180;
    float cz = std::cos(degrees.z * radians), sz = std::sin(degrees.z * radians);
    float cx = 1, sx = 0, cy = 1, sy = 0;
    if (degrees.x != 0) cx = std::cos(degrees.x * radians), sx = std::sin(degrees.x * radians);
    if (degrees.y != 0) cy = std::cos(degrees.y * radians), sy = std::sin(degrees.y * radians);
    return {(cy * cz + sy * sx * sz) * scale.x, cx * sz * scale.x, (sy * sx * cz - cy * sz) * scale.y,
            cx * cz * scale.y, 0, 0};
}

}  // namespace

Node::~Node() = default;

// --- tree ---

Node& Node::AddChild(std::string name) { return AddChild(std::make_unique<Node>(std::move(name))); }

Node& Node::AddChild(std::unique_ptr<Node> child) {
    Node& added = *child;
    added._parent = this;
    _children.push_back(std::move(child));
    added.MarkMoved();
    if (_live && !added._live) added.BecomeLive();
    added.RefreshActive();
    WantedSizeChanged();
    return added;
}

void Node::SetParent(Node& parent, bool keepWorldPlace) {
    Affine world = World();
    Vector3 position = WorldPosition();
    parent.AddChild(Detach());
    if (!keepWorldPlace) return;
    // Turn and size are taken over as far as a turned and scaled plane allows.
    Affine local = parent.World().Inverse() * world;
    float width = std::hypot(local.a, local.b), height = local.Determinant() / (width ? width : 1);
    _rotation = {0, 0, std::atan2(local.b, local.a) * 180 / std::numbers::pi_v<float>};
    _scale = {width, height, _scale.z};
    SetWorldPosition(position);
    MarkMoved();
}

std::unique_ptr<Node> Node::Detach() {
    auto& siblings = _parent->_children;
    auto place = std::find_if(siblings.begin(), siblings.end(), [&](auto& node) { return node.get() == this; });
    std::unique_ptr<Node> self = std::move(*place);
    siblings.erase(place);
    _parent->WantedSizeChanged();
    if (_live) Game::Current().MarkChanged();
    _parent = nullptr;
    return self;
}

size_t Node::SiblingIndex() const {
    auto& siblings = _parent->_children;
    auto place = std::find_if(siblings.begin(), siblings.end(), [&](auto& node) { return node.get() == this; });
    return place - siblings.begin();
}

void Node::SetSiblingIndex(size_t index) {
    auto& siblings = _parent->_children;
    size_t from = SiblingIndex(), to = std::min(index, siblings.size() - 1);
    if (from == to) return;
    auto begin = siblings.begin();
    if (from < to) {
        std::rotate(begin + from, begin + from + 1, begin + to + 1);
    } else {
        std::rotate(begin + to, begin + from, begin + from + 1);
    }
    _parent->WantedSizeChanged();
    if (_live) Game::Current().MarkChanged();
}

bool Node::IsBelow(const Node& ancestor) const {
    for (const Node* node = this; node; node = node->_parent) {
        if (node == &ancestor) return true;
    }
    return false;
}

Node* Node::Find(std::string_view name) const {
    for (auto& child : _children) {
        if (child->_name == name) return child.get();
        if (Node* found = child->Find(name)) return found;
    }
    return nullptr;
}

// --- copies ---

Node::Node(const Node& other)
    : Object(other),
      _name(other._name),
      _anchorMin(other._anchorMin),
      _anchorMax(other._anchorMax),
      _pivot(other._pivot),
      _anchoredPosition(other._anchoredPosition),
      _sizeDelta(other._sizeDelta),
      _z(other._z),
      _rotation(other._rotation),
      _scale(other._scale),
      _layer(other._layer),
      _sortsByDepth(other._sortsByDepth),
      _active(other._active) {
    for (auto& component : other._components) {
        auto copy = component->Type().copy(*component);
        copy->_node = this;
        _components.push_back(std::move(copy));
        _components.back()->Attached(*this);
    }
    for (auto& child : other._children) {
        _children.push_back(std::unique_ptr<Node>(new Node(*child)));
        _children.back()->_parent = this;
    }
}

void Node::Reserve(ObjectTable::Counterparts& counterparts) const {
    auto reserve = [&](const Object& object) {
        counterparts[object.Id().slot] = ObjectTable::Current().Add(nullptr);
    };
    reserve(*this);
    for (auto& component : _components) reserve(*component);
    for (auto& child : _children) child->Reserve(counterparts);
}

std::unique_ptr<Node> Node::MakeCopy(ObjectTable::Counterparts* counterparts) const {
    ObjectTable::Counterparts own;
    ObjectTable::Counterparts& all = counterparts ? *counterparts : own;
    Reserve(all);
    ObjectTable::Current().SetCopying(&all);
    std::unique_ptr<Node> copy(new Node(*this));
    ObjectTable::Current().SetCopying(nullptr);
    return copy;
}

Node& Node::Copy(Node& parent) { return parent.AddChild(MakeCopy()); }
Node& Node::Copy() { return Copy(*_parent); }

// --- life ---

void Node::BecomeLive() {
    _live = true;
    for (size_t i = 0; i < _components.size(); ++i) {
        Component& component = *_components[i];
        if (std::exchange(component._created, true)) continue;
        component.Created();
    }
    for (size_t i = 0; i < _children.size(); ++i) {
        if (!_children[i]->_live) _children[i]->BecomeLive();
    }
}

void Node::SetActive(bool active) {
    if (active == _active) return;
    _active = active;
    RefreshActive();
    if (_parent) _parent->WantedSizeChanged();
}

void Node::RefreshActive() {
    bool active = _live && _active && (!_parent || _parent->_activeInTree);
    if (active == _activeInTree) return;
    _activeInTree = active;
    Game::Current().MarkChanged();
    for (size_t i = 0; i < _components.size(); ++i) _components[i]->RefreshActive(active);
    for (size_t i = 0; i < _children.size(); ++i) _children[i]->RefreshActive();
    if (active && !_arrangers.empty()) Game::Current().AskToArrange(*this);
}

Component& Node::Add(std::unique_ptr<Component> component) {
    Component& added = *component;
    added._node = this;
    _components.push_back(std::move(component));
    added.Attached(*this);
    if (_live) {
        added._created = true;
        added.Created();
        if (added.IsAlive()) added.RefreshActive(_activeInTree);
    }
    return added;
}

Object* Node::FindPart(bool (*fits)(Object&)) {
    for (auto& component : _components) {
        if (fits(*component)) return component.get();
    }
    return nullptr;
}

std::unique_ptr<Component> Node::Detach(Component& component) {
    std::erase_if(_visuals, [&](Visual* visual) { return static_cast<void*>(visual) == &component; });
    std::erase_if(_arrangers, [&](Arranger* arranger) { return static_cast<void*>(arranger) == &component; });
    if (static_cast<void*>(_canvas) == &component) _canvas = nullptr;
    auto place = std::find_if(_components.begin(), _components.end(), [&](auto& c) { return c.get() == &component; });
    std::unique_ptr<Component> detached = std::move(*place);
    _components.erase(place);
    Game::Current().MarkChanged();
    return detached;
}

void Node::Destroy() {
    if (_dying || !IsAlive()) return;
    Die();
    ReleaseTree();
    Game::Current().Bury(Detach());
}

void Node::DestroyChildren() {
    while (!_children.empty()) {
        Node& last = *_children.back();
        last.Destroy();
        if (!_children.empty() && _children.back().get() == &last) break;  // it is in the middle of its own end
    }
}

void Node::Die() {
    _dying = true;
    for (size_t i = 0; i < _components.size(); ++i) {
        Component& component = *_components[i];
        if (std::exchange(component._active, false)) component.Disabled();
        if (component._created) component.Destroyed();
    }
    for (size_t i = 0; i < _children.size(); ++i) _children[i]->Die();
}

void Node::ReleaseTree() {
    _activeInTree = false;
    for (auto& component : _components) component->Release();
    for (auto& child : _children) child->ReleaseTree();
    Release();
}

// --- place ---

void Node::MarkMoved() {
    if (_dirty) return;
    _dirty = true;
    if (_activeInTree) Game::Current().MarkChanged();
    for (auto& child : _children) child->MarkMoved();
}

// The own size may have changed, and with it that of every child that stretches.
void Node::MarkResized() {
    MarkMoved();
    WantedSizeChanged();
    if (!_live) return;
    auto tell = [](auto& self, Node& node) -> void {
        if (!node._arrangers.empty()) Game::Current().AskToArrange(node);
        for (auto& child : node._children) {
            if (child->_anchorMin != child->_anchorMax) self(self, *child);
        }
    };
    tell(tell, *this);
}

void Node::WantedSizeChanged() {
    if (!_live) return;
    if (!_arrangers.empty()) Game::Current().AskToArrange(*this);
    // A group's own wish changes with that of its members.
    for (Node* node = _parent; node && !node->_arrangers.empty(); node = node->_parent) Game::Current().AskToArrange(*node);
}

Vector2 Node::AnchorReference() const {
    Vector2 size = ParentSize(), pivot = _parent ? _parent->_pivot : Vector2{};
    return {(Lerp(_anchorMin.x, _anchorMax.x, _pivot.x) - pivot.x) * size.x,
            (Lerp(_anchorMin.y, _anchorMax.y, _pivot.y) - pivot.y) * size.y};
}

void Node::Refresh() const {
    if (_parent) _parent->Refreshed();
    Vector2 parentSize = _parent ? _parent->_size : Vector2{};
    _size = (_anchorMax - _anchorMin) * parentSize + _sizeDelta;
    Vector2 place = AnchorReference() + _anchoredPosition;
    Affine local = Turned(_rotation, _scale);
    local.tx = place.x;
    local.ty = place.y;
    _world = _parent ? _parent->_world * local : local;
    _worldZ = _parent ? _parent->_worldZ + _z * _parent->_scale.z : _z;
    _dirty = false;
}

void Node::SetAnchors(Vector2 min, Vector2 max) {
    if (min == _anchorMin && max == _anchorMax) return;
    _anchorMin = min;
    _anchorMax = max;
    MarkResized();
}

void Node::SetPivot(Vector2 pivot) {
    _pivot = pivot;
    MarkMoved();
}

void Node::SetAnchoredPosition(Vector2 position) {
    if (position == _anchoredPosition) return;
    _anchoredPosition = position;
    MarkMoved();
}

void Node::SetSizeDelta(Vector2 delta) {
    if (delta == _sizeDelta) return;
    _sizeDelta = delta;
    MarkResized();
}

void Node::Stretch(float left, float top, float right, float bottom) {
    SetAnchors({0, 0}, {1, 1});
    SetSizeDelta({-left - right, -top - bottom});
    SetAnchoredPosition({Lerp(left, -right, _pivot.x), Lerp(bottom, -top, _pivot.y)});
}

void Node::SetSize(Vector2 size) { SetSizeDelta(size - (_anchorMax - _anchorMin) * ParentSize()); }

Rect Node::LocalRect() const {
    Vector2 size = Size();
    return {-_pivot.x * size.x, -_pivot.y * size.y, size.x, size.y};
}

Vector3 Node::LocalPosition() const { return {AnchorReference() + _anchoredPosition, _z}; }

void Node::SetLocalPosition(Vector3 position) {
    if (position.z != _z) {
        _z = position.z;
        MarkMoved();
    }
    SetAnchoredPosition(position.Flat() - AnchorReference());
}

void Node::SetRotation(Vector3 degrees) {
    if (degrees == _rotation) return;
    _rotation = degrees;
    MarkMoved();
}

void Node::SetScale(Vector3 scale) {
    if (scale == _scale) return;
    _scale = scale;
    MarkMoved();
}

Vector3 Node::WorldPosition() const {
    const Affine& world = World();
    return {world.tx, world.ty, _worldZ};
}

void Node::SetWorldPosition(Vector3 position) {
    float parentZ = _parent ? _parent->WorldDepth() : 0, scale = _parent && _parent->_scale.z ? _parent->_scale.z : 1;
    Vector2 local = _parent ? _parent->ToLocal(position.Flat()) : position.Flat();
    SetLocalPosition({local, (position.z - parentZ) / scale});
}

std::array<Vector2, 4> Node::WorldCorners() const {
    Rect r = LocalRect();
    const Affine& world = World();
    return {world.Apply({r.x, r.y}), world.Apply({r.x, r.Top()}), world.Apply({r.Right(), r.Top()}),
            world.Apply({r.Right(), r.y})};
}

void Node::SetLayer(int layer, bool wholeTree) {
    _layer = layer;
    if (_live) Game::Current().MarkChanged();
    if (!wholeTree) return;
    for (auto& child : _children) child->SetLayer(layer);
}

// What works on all below the node works on its own picture as well.
void Node::AddVisual(Visual& visual) {
    auto place = visual.Wraps() ? std::ranges::find_if(_visuals, [](Visual* v) { return !v->Wraps(); }) : _visuals.end();
    _visuals.insert(place, &visual);
}

void Arranger::Attached(Node& node) { node.AddArranger(*this); }

}  // namespace engine
