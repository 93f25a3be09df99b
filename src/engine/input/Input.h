#pragma once

#include <string>
#include <vector>

#include "engine/input/Key.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Component.h"
#include "engine/view/Stage.h"

namespace engine {

// One touch as the touched component sees it, in its camera's world.
struct Touch {
    Vector2 begin;  // where the finger came down
    Vector2 place;
    Vector2 moved;  // since the last frame
};

// A component that a finger can press: the topmost graphic under the finger passes the touch to the first of
// these on its node or above.
class Touched {
  public:
    virtual ~Touched() = default;
    virtual void OnPress(const Touch&) {}
    virtual void OnRelease(const Touch&) {}  // also when a drag took the touch away
    virtual void OnClick(const Touch&) {}    // let go above the same component, without a drag
    virtual void OnHover(bool over) {}       // a mouse comes or goes, without touching
};

// A component that a finger can drag; it takes the touch from a button under the finger.
class Dragged {
  public:
    virtual ~Dragged() = default;
    virtual bool TakesDrag(Vector2 direction) const { return true; }
    virtual void OnHold() {}  // a finger has come down, and may drag it or not
    virtual void OnDragBegin(const Touch&) {}
    virtual void OnDrag(const Touch&) {}
    virtual void OnDragEnd(const Touch&) {}
    virtual void OnWheel(float turned) {}
};

// What gets the keyboard while it is selected.
class Typed {
  public:
    virtual ~Typed() = default;
    virtual void OnSelected(bool selected) {}
    virtual void OnText(const std::string& text) {}
    virtual void OnComposing(const std::string& text) {}  // what an input method has not settled yet
    virtual void OnKey(Key key) {}
};

// Something above the touched component that may be a question: her finger rests before it answers one.
class Asking {
  public:
    virtual ~Asking() = default;
    virtual bool Asks() const = 0;
};

// The one place where taps become events. One pointer snapshot a frame.
class Input {
  public:
    Input();

    // The pointer itself can be read whatever is switched off.
    const Pointer& Now() const { return _now; }

    // A plain switch for all interface events.
    bool IsOn() const { return _on; }
    void SetOn(bool on);
    // While set, only what is below this node gets taps, whatever the switch says.
    void SetOnly(Node* root);
    Node* Only() const { return _only.Get(); }
    bool IsReached(const Node& node) const;
    // A dialog takes no taps until it can have been seen: for longer when it opens by itself.
    void Opens(Node& dialog, bool byItself);
    // A tap there would come too soon for what lies there now.
    bool IsDropped(Vector2 tap) const;

    Component* Selected() const { return _selected.Get(); }
    void Select(Component* component);

    // --- from the window or a test, any number of times before a frame ---
    void Move(Vector2 place);
    void SetDown(bool down);
    void Turn(float wheel) { _next.wheel += wheel; }
    void Type(std::string text);
    void Compose(std::string text);
    void Press(Key key);
    void PressBack() { ++_backPresses; }
    Signal<> onBack;  // the phone's back key; never switched off here

  private:
    void Step();
    void Hover();
    void Begin();
    void Drag();
    bool BeginDrag();
    void End(bool click);
    void Type();
    bool IsDropped(Vector2 tap, const Component* touched) const;
    Touch At(Camera& camera, Vector2 moved) const;
    // The first active component of that kind that is reached, from the node upwards.
    template <class T>
    Component* FirstAbove(Node* node) const;

    bool _on = true;
    Ref<Node> _only;
    Pointer _now;
    Pointer _next;
    struct Change {
        bool down;
        Vector2 place;
    };
    std::vector<Change> _changes;  // downs and ups that came in within one frame, told one a frame

    Ref<Camera> _camera;
    Ref<Component> _hovered;
    Ref<Component> _touched;
    Ref<Component> _dragged;
    bool _dragging = false;
    Vector2 _begin;
    Vector2 _last;

    struct Pressed {
        double time = -1;
        Vector2 place;  // or to where she has tapped on since
        Ref<Component> touched;
    };
    Pressed _lastPress;         // that was not dropped
    double _restingSince = -1;  // dropped or not, she has tapped nothing since, and no dialog has opened
    struct Opened {
        Ref<Node> dialog;
        double time = 0;
        double deafSeconds = 0;
    };
    Opened _opened;  // the latest

    Ref<Component> _selected;
    struct TypedEvent {
        enum class Kind { Text, Composing, Key } kind;
        std::string text;
        Key key{};
    };
    std::vector<TypedEvent> _typed;
    int _backPresses = 0;
};

}  // namespace engine
