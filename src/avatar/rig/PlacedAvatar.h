#pragma once

#include "avatar/rig/UserAvatarItem.h"
#include "engine/scene/Component.h"

namespace rosarium {

// Something that has a place in a room: a doll or a thing. Its node's rectangle is where a finger takes it.
class PlacedAvatar : public Component {
  public:
    // What holds its place: the thing's item, or the doll's body.
    const AvatarItemRef& Item() const { return _item; }
    // Goes to where the item says; from now on that is its item.
    void SetAvatarCoordinate(AvatarItemRef item);
    bool OverlapPoint(Vector2 world) const;

    // These change what is seen, and leave the item alone.
    void MoveTo(Vector2 place);
    void Lift();  // before all others
    void RotateAvatar();
    void ReverseAvatar();
    // Back to the item's place, upright and unmirrored.
    void InitAvatarCoordinateBeforeMoving();

    // Writes what is seen into the item, but for the depth.
    void FixCoordinate();

  private:
    AvatarItemRef _item;
};

}  // namespace rosarium
