#pragma once

#include "engine/input/Input.h"

namespace engine {

// Moves a larger content behind its own rectangle; add a Clip to cut what sticks out.
class ScrollView : public Component, public Dragged {
  public:
    static void Describe(Description& d);

    enum class Movement { Clamped, Elastic };

    Node* Content() const { return _content.Get(); }
    bool IsDragged() const { return _dragging; }

    // 0 is left and bottom, 1 right and top.
    Vector2 NormalisedPosition() const;
    void SetNormalisedPosition(Vector2 position);
    // How far the content has gone from its first position: right and up count positive.
    Vector2 Offset() const;
    void SetOffset(Vector2 offset);
    // World units a second.
    Vector2 Velocity() const { return _velocity; }
    void SetVelocity(Vector2 velocity) { _velocity = velocity; }

    // Told inside every call that moves the content.
    Signal<Vector2> onScroll;
    Signal<> onDragBegin;
    Signal<> onDragEnd;

    bool TakesDrag(Vector2 direction) const override;
    void OnHold() override { _velocity = {}; }
    void OnDragBegin(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnDragEnd(const Touch& touch) override;
    void OnWheel(float turned) override;

  protected:
    void Created() override { Rest(); }  // whatever the one did of which this is a copy
    void LateUpdate() override;
    void Disabled() override { Rest(); }

  private:
    // The content's rectangle in the view's coordinates.
    Rect ContentRect() const;
    // How far the content has to move so that it fills the view again.
    Vector2 Overshoot() const;
    void MoveBy(Vector2 way);
    void Rest();

    Ref<Node> _content;
    bool _horizontal = false;
    bool _vertical = true;
    Movement _movement = Movement::Elastic;
    bool _inertia = true;
    bool _dragging = false;
    Vector2 _velocity;
};

}  // namespace engine
