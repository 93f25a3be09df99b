#pragma once

#include "avatar/rig/PlacedAvatar.h"
#include "engine/input/Input.h"

namespace rosarium::avatar {

// Lies over the room and moves what is selected in it: with the finger that drags it, or to where a finger
// taps. Buttons that lie above it keep their touches.
class TransformController : public Component, public Touched, public Dragged {
  public:
    static void Describe(Description& d);

    Ref<PlacedAvatar> RoomItem;
    // A finger comes down there in the world while nothing is selected. What is selected then follows it at
    // once.
    Signal<Vector2> onPress;
    Signal<bool> onDragging;

    // Something of that size may leave the room but for a strip to take it by.
    static Vector2 ClampPosition(Vector2 place, Vector2 size);

    void OnPress(const Touch& touch) override;
    void OnClick(const Touch& touch) override;
    void OnDragBegin(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnDragEnd(const Touch&) override;

  private:
    Vector2 InRoom(Vector2 world) const;
    Vector2 Clamped(Vector2 place) const { return ClampPosition(place, RoomItem->GetNode().Size()); }

    bool _placesOnTap = false;  // not with the tap that selects
    bool _isAction = false;
    Vector2 _prevPos;
};

}  // namespace rosarium::avatar
