#pragma once

#include <vector>

#include "avatar/rig/AvatarController.h"
#include "avatar/rig/RoomPicture.h"

namespace rosarium {

// A player's room with its things and both dolls, scaled to cover its rectangle. It takes no taps.
//
//     AvatarView { id: _room  stretch: 0 }
//
//     co_await _room->LoadAllAvatar(data);
class AvatarView : public Component {
  public:
    static void Describe(Description& d);

    // In place of the room before; ends when all is there. Without a partner's body there is no partner.
    RoutineHandle LoadAllAvatar(const AvatarDataManager& data);

    Node& Room() const { return *_room; }
    AvatarController& MyAvatar() const { return *_myAvatar; }
    AvatarController& PartnerAvatar() const { return *_partnerAvatar; }
    RoutineHandle ShowBackground(const AvatarItemRef& background);
    // An empty thing, to be given its item.
    RoomObject& AddObject();
    // The dolls and things that stand in it, from front to back.
    std::vector<PlacedAvatar*> Placed() const;

  protected:
    void LateUpdate() override;

  private:
    static Routine<> WaitForAll(std::vector<RoutineHandle> loads);
    void ClearAvatarAll();

    bool _whole = false;  // all of the room is seen, and its background once more behind that
    Ref<Node> _room;
    Ref<RoomPicture> _behind;
    Ref<RoomPicture> _bgAvatar;
    Ref<Node> _itemsParent;
    Ref<AvatarController> _myAvatar;
    Ref<AvatarController> _partnerAvatar;
};

}  // namespace rosarium
