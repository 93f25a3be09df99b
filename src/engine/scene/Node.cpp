/*
 * Keeps a tree of rectangles with components, leads them from creation to burial and works out
 * where each stands. Nodes enter and leave through AddChild and Detach; the former makes a subtree
 * live, then active, and those walks call hooks that may change the tree under them. Setters of
 * place mark nodes dirty, and Refresh computes size, transform and depth from the parent once they
 * are asked for. Changes of size or membership are also queued with the current Game for its
 * layout step. An end runs as Die, then ReleaseTree, then burial until the game frees the memory.
 */
#include "engine/scene/Node.h"

#include <algorithm>
#include <numbers>

#include "engine/base/Log.h"
#include "engine/scene/Arranger.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Camera.h"
#include "engine/view/Visual.h"

namespace engine {
namespace {

// The flat part of a turn around x, y and z, then of the scale.
[[gnu::noinline]] Affine Turned(Vector3 degrees, Vector3 scale) {
    constexpr float radians = std::numbers::pi_v<float> / 180;
    float cz = std::cos(degrees.z * radians), sz = std::sin(degrees.z * radians);
    float cx = 1, sx = 0, cy = 1, sy = 0;
    if (degrees.x != 0) cx = std::cos(degrees.x * radians), sx = std::sin(degrees.x * radians);
    if (degrees.y != 0) cy = std::cos(degrees.y * radians), sy = std::sin(degrees.y * radians);
    // The turn around z comes first, then x, then y, and the resulting depth is dropped. A turn of
    // 60 degrees around y alone therefore halves the width.
    return {(cy * cz + sy * sx * sz) * scale.x,
            cx * sz * scale.x,
            (sy * sx * cz - cy * sz) * scale.y,
            cx * cz * scale.y,
            0,
            0};
}

// Calls something for each entry of a list that this may change. It begins anew then, so what has been called
// before must do nothing the second time.
template <class List, class Action>
void ForEach(List& list, Action action) {
    for (size_t i = 0; i < list.size();) {
        auto* entry = list[i].get();
        action(*entry);
        // With A, B, C, if B's action removes A, C now stands at B's index. The walk restarts,
        // meets B again and then reaches C. The old pointer is merely compared, so the entry may
        // be gone by then.
        i = i < list.size() && list[i].get() == entry ? i + 1 : 0;
    }
}

}  // namespace

Node::~Node() = default;

// --- tree ---

Node& Node::AddChild(std::string name) { return AddChild(std::make_unique<Node>(std::move(name))); }

// The order matters: place is marked out of date before hooks can ask for it, and RefreshActive
// needs _live to be set. A node that was live already gets no second Create, and one moved between
// two active parents sees no change of activity.
Node& Node::AddChild(std::unique_ptr<Node> child) {
    Node& added = *child;
    added._parent = this;
    _children.push_back(std::move(child));
    added.MarkMoved();
    if (_live) added.BecomeLive();
    added.RefreshActive();
    WantedSizeChanged();
    return added;
}

void Node::SetParent(Node& parent, bool keepWorldPlace) {
    if (_dying || !_parent) return;
    // IsBelow counts the node itself, so this also refuses a node as its own parent. Otherwise the
    // detached tree would end up owning itself.
    if (parent.IsBelow(*this)) return LOG_ERROR("\"{}\" cannot move below itself", _name);
    Affine world = World();
    Vector3 position = WorldPosition();
    // Up to date because World() has just refreshed it. These values must be taken before the
    // move, which makes them depend on the new parent.
    float depthScale = _standing.scaleZ;
    parent.AddChild(Detach());
    if (!keepWorldPlace) return;
    // Turn and size are taken over as far as a turned and scaled plane allows. What was mirrored stays so,
    // instead of being turned around.
    Affine local = parent.World().Inverse() * world;
    // The image of the x axis gives width and angle, the determinant the height. For a scale of
    // (-2, 3) without a turn, a is -2 and the determinant -6, which gives width -2, height 3 and
    // no turn. Without the sign it would be 2, -3 and 180 degrees. A width of zero makes the
    // height zero too.
    float side = _scale.x < 0 ? -1 : 1, width = side * std::hypot(local.a, local.b);
    float height = width ? local.Determinant() / width : 0;
    SetRotation({0, 0, std::atan2(side * local.b, side * local.a) * 180 / std::numbers::pi_v<float>});
    SetScale({width, height, parent._standing.scaleZ ? depthScale / parent._standing.scaleZ : _scale.z});
    SetWorldPosition(position);
}

// Needs a parent. Calls no end hooks: the caller owns the node and either adds it elsewhere or
// buries it.
std::unique_ptr<Node> Node::Detach() {
    auto place = _parent->_children.begin() + SiblingIndex();
    std::unique_ptr<Node> self = std::move(*place);
    _parent->_children.erase(place);
    _parent->WantedSizeChanged();
    if (_live) Game::Current().MarkChanged();
    _parent = nullptr;
    return self;
}

size_t Node::SiblingIndex() const {
    if (!_parent) return 0;
    auto& siblings = _parent->_children;
    return std::ranges::find(siblings, this, &std::unique_ptr<Node>::get) - siblings.begin();
}

void Node::SetSiblingIndex(size_t index) {
    if (!_parent) return;
    auto& siblings = _parent->_children;
    // The node is in the list, so the size is at least 1 and SIZE_MAX becomes the last index.
    size_t from = SiblingIndex(), to = std::min(index, siblings.size() - 1);
    if (from == to) return;
    auto begin = siblings.begin();
    if (from < to) {
        // From 1 to 3, A B C D becomes A C D B; the other branch, from 3 to 1, gives A D B C.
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

// Looks through a child's whole subtree before its next sibling, and does not compare the node
// itself.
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
      _active(other._active),
      _sortsByDepth(other._sortsByDepth),
      _isTurned(other._isTurned),
      _layer(other._layer),
      _anchorMin(other._anchorMin),
      _anchorMax(other._anchorMax),
      _pivot(other._pivot),
      _anchoredPosition(other._anchoredPosition),
      _sizeDelta(other._sizeDelta),
      _z(other._z),
      _rotation(other._rotation),
      _scale(other._scale),
      _name(other._name) {
    // Parent, life and the lists of visuals and arrangers are not taken over, since they belong to
    // the original's place. Attached lets a component enter itself in the new node, as Arranger
    // does.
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

// Gives each object of the tree its new table entry before the first is copied, so that a
// reference to a later object has a counterpart too.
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
    ObjectTable::Copying copying(all);
    return std::unique_ptr<Node>(new Node(*this));
}

Node& Node::Copy(Node& parent) { return parent.AddChild(MakeCopy()); }
Node& Node::Copy() { return Copy(*_parent); }

// --- life ---

void Node::BecomeLive() {
    if (std::exchange(_live, true)) return;
    ForEach(_components, [this](Component& component) {
        // An earlier Create may have destroyed this node; Die clears _live, and the remaining
        // components are then not created.
        if (_live) component.Create();
    });
    ForEach(_children, [this](Node& child) {
        if (_live) child.BecomeLive();
    });
}

void Node::SetActive(bool active) {
    if (active == _active) return;
    _active = active;
    RefreshActive();
    if (_parent) _parent->WantedSizeChanged();
}

void Node::RefreshActive() {
    bool active = _live && _active && (!_parent || _parent->_activeInTree);
    // Nothing below can differ when this node's state stays the same, so the walk ends here.
    if (active == _activeInTree) return;
    _activeInTree = active;
    Game::Current().MarkChanged();
    ForEach(_components, [this](Component& component) { component.RefreshActive(_activeInTree); });
    ForEach(_children, [](Node& child) { child.RefreshActive(); });
    // ArrangeNow drops requests of inactive nodes, so a layout has to be asked for again on
    // activation.
    if (_activeInTree && !_arrangers.empty()) Game::Current().AskToArrange(*this);
}

Component& Node::Add(std::unique_ptr<Component> component) {
    Component& added = *component;
    added._node = this;
    _components.push_back(std::move(component));
    added.Attached(*this);
    if (_live) {
        added.Create();
        added.RefreshActive(_activeInTree);
        WantedSizeChanged();
    }
    return added;
}

Object* Node::FindPart(bool (*fits)(Object&)) {
    for (auto& component : _components) {
        if (fits(*component)) return component.get();
    }
    return nullptr;
}

// The node's plain pointers to the component must go before the caller may free it. The wrappers
// fill the front of _visuals, so removing one of them also lowers their count.
std::unique_ptr<Component> Node::Detach(Component& component) {
    auto visual = std::ranges::find(_visuals, &component);
    if (visual != _visuals.end()) {
        if (size_t(visual - _visuals.begin()) < _wrappers) --_wrappers;
        _visuals.erase(visual);
    }
    std::erase(_arrangers, &component);
    if (_canvas == &component) _canvas = nullptr;
    auto place = std::ranges::find(_components, &component, &std::unique_ptr<Component>::get);
    std::unique_ptr<Component> detached = std::move(*place);
    _components.erase(place);
    WantedSizeChanged();
    Game::Current().MarkChanged();
    return detached;
}

// Roots and nodes already dying are left alone, which makes a second call from an end hook
// harmless. The memory outlives the call, so a hook of this very node can still return into it.
void Node::Destroy() {
    if (_dying || !_parent) return;
    Die();
    ReleaseTree();
    Game& game = Game::Current();
    game.MarkChanged();
    game.Bury(Detach());
}

// Those that are there now: what their end brings forth stays.
void Node::DestroyChildren() {
    // Destroying one child may destroy others, so references are held and checked before use. The
    // last child goes first.
    std::vector<Ref<Node>> children;
    for (auto& child : _children) children.push_back(*child);
    for (; !children.empty(); children.pop_back()) {
        if (children.back()) children.back()->Destroy();
    }
}

void Node::Die() {
    _dying = true;
    // Cleared before the hooks run, so that a BecomeLive still in progress stops and size changes
    // queue no more layouts.
    _live = false;
    ForEach(_components, [](Component& component) { component.Die(); });
    ForEach(_children, [](Node& child) { child.Die(); });
}

void Node::ReleaseTree() {
    // Set directly, after Die has gone through the tree: ArrangeNow now passes over the node and
    // MarkMoved asks for no redraw.
    _activeInTree = false;
    for (auto& component : _components) component->Release();
    for (auto& child : _children) child->ReleaseTree();
    Release();
}

// --- place ---

void Node::MarkMoved() {
    // A node still dirty has not been read since it went out of date, so a further move needs no
    // new redraw.
    if (_activeInTree && !_dirty) Game::Current().MarkChanged();
    MarkDirty();
}

void Node::MarkDirty() {
    // Refreshing a node refreshes its parents first, so below a dirty node everything is dirty
    // already and the walk can stop.
    if (std::exchange(_dirty, true)) return;
    for (auto& child : _children) child->MarkDirty();
}

// The own size may have changed, and with it that of every child that stretches.
void Node::MarkResized() {
    MarkMoved();
    WantedSizeChanged();
    if (!_live) return;
    auto tell = [](auto& self, Node& node) -> void {
        if (!node._arrangers.empty()) Game::Current().AskToArrange(node);
        for (auto& child : node._children) {
            // Children whose anchors coincide keep their size, and so do those below them. Double
            // requests are harmless, as ArrangeNow skips repeats.
            if (child->_anchorMin != child->_anchorMax) self(self, *child);
        }
    };
    tell(tell, *this);
}

void Node::WantedSizeChanged() {
    if (!_live) return;
    if (!_arrangers.empty()) Game::Current().AskToArrange(*this);
    // A group's own wish changes with that of its members.
    for (Node* node = _parent; node && !node->_arrangers.empty(); node = node->_parent)
        Game::Current().AskToArrange(*node);
}

Vector2 Node::AnchorReference() const { return AnchorReference(ParentSize()); }

// Measured from the parent's pivot. With a parent 200 wide and pivot 0.5, anchors 0 to 1 and an
// own pivot of 0.25 give (0.25 - 0.5) * 200 = -50.
Vector2 Node::AnchorReference(Vector2 parentSize) const {
    Vector2 pivot = _parent ? _parent->_pivot : Vector2{};
    return {(Lerp(_anchorMin.x, _anchorMax.x, _pivot.x) - pivot.x) * parentSize.x,
            (Lerp(_anchorMin.y, _anchorMax.y, _pivot.y) - pivot.y) * parentSize.y};
}

void Node::Refresh() const {
    static constexpr Standing nowhere;
    const Standing& above = _parent ? _parent->Refreshed()._standing : nowhere;
    Vector2 place = AnchorReference(above.size) + _anchoredPosition;
    // Anchors 0 to 1 in a width of 200 with a delta of -20 give 180; where the anchors coincide,
    // the delta is the size.
    _standing.size = (_anchorMax - _anchorMin) * above.size + _sizeDelta;
    Affine moved = above.world.Moved(place);
    _standing.world = _isTurned ? moved * Turned(_rotation, _scale) : moved.Scaled(_scale.Flat());
    // Turns do not enter the depth. A parent at 10 with depth scale 2 puts a z of 3 at 16.
    _standing.z = above.z + _z * above.scaleZ;
    _standing.scaleZ = above.scaleZ * _scale.z;
    _dirty = false;
}

void Node::SetAnchors(Vector2 min, Vector2 max) {
    if (min == _anchorMin && max == _anchorMax) return;
    _anchorMin = min;
    _anchorMax = max;
    MarkResized();
}

void Node::SetPivot(Vector2 pivot) {
    // The anchored position stays, so the rectangle shifts around it. The size does not change,
    // but the children do move, as they are placed from this pivot.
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
    // With left 10, right 30, a parent 200 wide and both pivots 0.5, the width is 160 and the
    // position -10, which spans -90 to 70 between sides at -100 and 100.
    SetAnchoredPosition({Lerp(left, -right, _pivot.x), Lerp(bottom, -top, _pivot.y)});
}

// Solves Refresh's size for the delta. Between spread anchors the result holds until the parent's
// size changes.
void Node::SetSize(Vector2 size) { SetSizeDelta(size - (_anchorMax - _anchorMin) * ParentSize()); }

Vector3 Node::LocalPosition() const { return {AnchorReference() + _anchoredPosition, _z}; }

void Node::SetLocalPosition(Vector3 position) {
    // Handled apart, because SetAnchoredPosition returns early when the flat position is the same.
    if (position.z != _z) {
        _z = position.z;
        MarkMoved();
    }
    SetAnchoredPosition(position.Flat() - AnchorReference());
}

void Node::SetRotation(Vector3 degrees) {
    if (degrees == _rotation) return;
    _rotation = degrees;
    _isTurned = degrees != Vector3{};
    MarkMoved();
}

void Node::SetScale(Vector3 scale) {
    if (scale == _scale) return;
    _scale = scale;
    MarkMoved();
}

Vector3 Node::WorldPosition() const {
    // Must come before _standing.z is read, since this call refreshes it.
    const Affine& world = World();
    return {world.tx, world.ty, _standing.z};
}

void Node::SetWorldPosition(Vector3 position) {
    if (!_parent) return SetLocalPosition(position);
    // WorldDepth() refreshes the parent, so its scaleZ is current when read after it. A depth
    // scale of zero cannot be undone, and z becomes 0.
    float depth = position.z - _parent->WorldDepth(), scale = _parent->_standing.scaleZ;
    SetLocalPosition({_parent->ToLocal(position.Flat()), scale ? depth / scale : 0});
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
    if (!visual.Wraps()) return _visuals.push_back(&visual);
    // Goes behind the earlier wrappers and before the plain visuals: W1, P becomes W1, W2, P.
    // Wrappers() relies on this when it hands out the front of the list.
    _visuals.insert(_visuals.begin() + _wrappers++, &visual);
}

void Arranger::Attached(Node& node) { node.AddArranger(*this); }

}  // namespace engine
