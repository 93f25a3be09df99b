#pragma once

#include "avatar/rig/PlacedAvatar.h"
#include "engine/view/Graphic.h"

namespace rosarium {

// A room's item as it looks: one picture, or a layout that moves. As a background it covers its rectangle:
//
//     RoomPicture { id: _bgAvatar  stretch: 0 }
//
//     co_await _bgAvatar->Show(data.GetEquipBgAvatar());
class RoomPicture : public Image {
  public:
    RoomPicture();

    // The last one stays until the new one is here, and only the newest call counts. None: nothing.
    RoutineHandle Show(AvatarItemRef item);
    // Of what it shows, as that was drawn.
    Vector2 NaturalSize() const { return _naturalSize; }

  private:
    Routine<> Load(AvatarItemRef item);

    RoutineHandle _loading;
    Vector2 _naturalSize;
};

// A thing in a room, as large as its picture.
class RoomObject : public PlacedAvatar {
  public:
    RoutineHandle EquipRoomAvatar(AvatarItemRef item);
    // The item forgets its place, and the node goes.
    void PutOffRoomAvatar();

  private:
    Routine<> Load();
};

}  // namespace rosarium
