#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

namespace engine {

class Arranger;
class Canvas;
class Visual;

// A place in the tree, with a rectangle, children and components. The parent owns it; everyone else holds a
// Ref.
//
// The rectangle hangs between four anchors, given as parts of the parent's rectangle. `SizeDelta` is what it
// measures beyond them, `AnchoredPosition` the way from the anchors' reference point to the pivot. The pivot
// is the origin of the node's own coordinates, and what it turns and scales around.
class Node final : public Object {
  public:
    explicit Node(std::string name = {}) : _name(std::move(name)) {}
    ~Node() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    // --- tree ---
    Node* Parent() const { return _parent; }
    std::span<const std::unique_ptr<Node>> Children() const { return _children; }
    Node& AddChild(std::string name = {});
    Node& AddChild(std::unique_ptr<Node> child);
    void SetParent(Node& parent, bool keepWorldPlace = false);
    size_t SiblingIndex() const;
    void SetSiblingIndex(size_t index);  // beyond the end means last, which is drawn on top
    void BringToFront() { SetSiblingIndex(SIZE_MAX); }
    bool IsBelow(const Node& ancestor) const;
    // The first node of that name at any depth, inactive ones included.
    Node* Find(std::string_view name) const;
    // A copy beside this one or below `parent`, in its present state; references inside the tree point into
    // the copy.
    Node& Copy();
    Node& Copy(Node& parent);
    void Destroy();
    void DestroyChildren();

    // --- activity ---
    bool IsActive() const { return _active; }
    bool IsActiveInTree() const { return _activeInTree; }
    void SetActive(bool active);

    // --- components ---
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(std::make_unique<T>()));
    }
    Component& Add(std::unique_ptr<Component> component);
    Object* FindPart(bool (*fits)(Object&)) override;
    std::span<const std::unique_ptr<Component>> Components() const { return _components; }
    template <class T>
    T* Get() const;
    template <class T>
    T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    // On this node or the nearest above it.
    template <class T>
    T* GetAbove() const;
    // On this node or the first below it, in tree order.
    template <class T>
    T* GetBelow(bool alsoInactive = false) const;
    template <class T>
    std::vector<T*> GetAllBelow(bool alsoInactive = false) const;

    // --- place ---
    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    Vector2 Pivot() const { return _pivot; }
    Vector2 AnchoredPosition() const { return _anchoredPosition; }
    Vector2 SizeDelta() const { return _sizeDelta; }
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot);
    void SetAnchoredPosition(Vector2 position);
    void SetSizeDelta(Vector2 delta);
    // Distances from the parent's four sides; the anchors go to its corners.
    void Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0);

    Vector2 Size() const { return Refreshed()._standing.size; }
    void SetSize(Vector2 size);
    // The rectangle in the node's own coordinates.
    Rect LocalRect() const {
        Vector2 size = Size();
        return {-_pivot.x * size.x, -_pivot.y * size.y, size.x, size.y};
    }

    // The pivot in the parent's coordinates.
    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    Vector3 Rotation() const { return _rotation; }
    void SetRotation(Vector3 degrees);
    void SetRotation(float degrees) { SetRotation({_rotation.x, _rotation.y, degrees}); }
    Vector3 Scale() const { return _scale; }
    void SetScale(Vector3 scale);
    void SetScale(float scale) { SetScale({scale, scale, scale}); }

    const Affine& World() const { return Refreshed()._standing.world; }
    float WorldDepth() const { return Refreshed()._standing.z; }
    Vector3 WorldPosition() const;
    void SetWorldPosition(Vector3 position);
    Vector2 ToWorld(Vector2 local) const { return World().Apply(local); }
    Vector2 ToLocal(Vector2 world) const { return World().Inverse().Apply(world); }
    // Lower left, upper left, upper right, lower right, in the world.
    std::array<Vector2, 4> WorldCorners() const;

    // --- drawing order ---
    int Layer() const { return _layer; }
    void SetLayer(int layer, bool wholeTree = true);
    // Below such a node the smaller world depth is nearer; elsewhere the later one in the tree is.
    bool SortsByDepth() const { return _sortsByDepth; }
    void SetSortsByDepth(bool sorts) { _sortsByDepth = sorts; }

    // --- for the engine ---
    std::span<Visual* const> Visuals() const { return _visuals; }
    // Those of them that work on all below the node as well.
    std::span<Visual* const> Wrappers() const { return {_visuals.data(), _wrappers}; }
    void AddVisual(Visual& visual);
    void AddArranger(Arranger& arranger) { _arrangers.push_back(&arranger); }
    Canvas* GetCanvas() const { return _canvas; }
    void SetCanvas(Canvas* canvas) { _canvas = canvas; }
    // Something that decides this node's wanted size has changed.
    void WantedSizeChanged();
    // Part of a running game; false inside templates, and from the moment its end begins.
    bool IsLive() const { return _live; }
    // A copy that has no parent yet; `counterparts` tells which new object stands for which old one.
    std::unique_ptr<Node> MakeCopy(ObjectTable::Counterparts* counterparts = nullptr) const;

  private:
    friend class Game;
    friend class Component;

    Node(const Node& other);

    const Node& Refreshed() const {
        if (_dirty) Refresh();
        return *this;
    }
    void Refresh() const;
    void MarkMoved();
    void MarkDirty();
    void MarkResized();
    Vector2 ParentSize() const { return _parent ? _parent->Size() : Vector2{}; }
    Vector2 AnchorReference() const;
    Vector2 AnchorReference(Vector2 parentSize) const;

    void Reserve(ObjectTable::Counterparts& counterparts) const;
    // These call hooks, which may change the tree as they like; they do nothing where it is done already.
    void BecomeLive();
    void RefreshActive();
    void Die();
    void ReleaseTree();
    std::unique_ptr<Node> Detach();
    std::unique_ptr<Component> Detach(Component& component);

    // What every frame looks at lies together.
    bool _active = true;
    bool _activeInTree = false;
    bool _live = false;
    bool _dying = false;
    bool _sortsByDepth = false;
    bool _isTurned = false;
    mutable bool _dirty = true;
    int _layer = 0;
    Node* _parent = nullptr;
    std::vector<std::unique_ptr<Node>> _children;
    std::vector<Visual*> _visuals;  // the wrappers first
    size_t _wrappers = 0;
    Canvas* _canvas = nullptr;

    // What follows from the members below and from the parent; when a node's is out of date, so is that of
    // all below it.
    struct Standing {
        Vector2 size;
        Affine world;
        float z = 0;
        float scaleZ = 1;
    };
    mutable Standing _standing;

    Vector2 _anchorMin{0.5f, 0.5f};
    Vector2 _anchorMax{0.5f, 0.5f};
    Vector2 _pivot{0.5f, 0.5f};
    Vector2 _anchoredPosition;
    Vector2 _sizeDelta;
    float _z = 0;
    Vector3 _rotation;
    Vector3 _scale{1, 1, 1};

    std::string _name;
    std::vector<std::unique_ptr<Component>> _components;
    std::vector<Arranger*> _arrangers;
};

template <class T>
T* Node::Get() const {
    for (auto& component : _components) {
        if (T* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
}

template <class T>
T* Node::GetAbove() const {
    for (const Node* node = this; node; node = node->_parent) {
        if (T* found = node->Get<T>()) return found;
    }
    return nullptr;
}

template <class T>
T* Node::GetBelow(bool alsoInactive) const {
    if (T* found = Get<T>()) return found;
    for (auto& child : _children) {
        if (!alsoInactive && !child->_active) continue;
        if (T* found = child->GetBelow<T>(alsoInactive)) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> Node::GetAllBelow(bool alsoInactive) const {
    std::vector<T*> all;
    auto collect = [&](auto& self, const Node& node) -> void {
        for (auto& component : node._components) {
            if (T* found = dynamic_cast<T*>(component.get())) all.push_back(found);
        }
        for (auto& child : node._children) {
            if (alsoInactive || child->_active) self(self, *child);
        }
    };
    collect(collect, *this);
    return all;
}

template <class T>
T* Component::Get() const {
    return _node->Get<T>();
}

}  // namespace engine
