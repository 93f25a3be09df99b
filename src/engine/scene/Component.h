#pragma once

#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Signal.h"

namespace engine {

class Description;
class Game;
class Node;
struct ComponentType;

// A piece of behaviour or of looks on a node. A subclass stands in the table of component types
// (Description.h) and overrides the hooks that it needs. A hook may add, move or destroy anything, its own
// node included; what it throws is logged, and the others go on.
class Component : public Object {
  public:
    static void Describe(Description&) {}

    Component() = default;
    Component(const Component& other) : Object(other), _enabled(other._enabled) {}

    Node& GetNode() const { return *_node; }
    Game& GetGame() const;
    const ComponentType& Type() const;

    // The first component of this kind on the same node; T may be an interface.
    template <class T>
    T* Get() const;

    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    // Enabled, and its node with all above it active.
    bool IsActive() const { return _active; }

    RoutineHandle StartRoutine(Routine<> routine);
    void StopRoutines();

    // Takes only this component off its node.
    void Destroy();

  protected:
    virtual void Created() {}  // inside the call that makes it, before its maker can fill it
    virtual void Enabled() {}  // became active
    virtual void Start() {}    // before the first frame in which it is active is drawn
    virtual void Update() { _wantsUpdate = false; }
    virtual void LateUpdate() { _wantsLateUpdate = false; }
    virtual void Disabled() {}   // no longer active
    virtual void Destroyed() {}  // inside Destroy(); the memory lasts until the end of the frame
    // Before Created, in templates too: for what the node must know of it.
    virtual void Attached(Node& node) {}

  private:
    friend class Game;
    friend class Node;

    void RunHook(void (Component::*hook)());
    // These do nothing when it is done already.
    void Create();
    void RefreshActive(bool nodeIsActive);
    void Die();

    Node* _node = nullptr;
    bool _enabled = true;
    bool _active = false;
    bool _created = false;
    bool _started = false;
    bool _dying = false;
    // A class without the hook is asked once.
    bool _wantsUpdate = true;
    bool _wantsLateUpdate = true;
    bool _inUpdates = false;
    bool _inLateUpdates = false;
};

}  // namespace engine
