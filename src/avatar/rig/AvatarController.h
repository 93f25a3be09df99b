#pragma once

#include <vector>

#include "avatar/rig/AvatarDataManager.h"
#include "avatar/rig/AvatarStatus.h"
#include "avatar/rig/PlacedAvatar.h"

namespace rosarium {

// A doll; its layout is AvatarDoll.ui. An item's layers go into the slots of their names, and the items'
// EquipFlg follows what it wears. Each change loads first and then happens within one frame, so a doll is
// never seen half dressed. An item that cannot be read is not put on.
//
//     AvatarDoll { id: _myAvatar  scale: 1.3 }
//
//     co_await _myAvatar->LoadMyAvatar(data);
//     co_await _myAvatar->EquipAvatar(item);
class AvatarController : public PlacedAvatar {
  public:
    // Anew, in what that player wears.
    RoutineHandle LoadMyAvatar(const AvatarDataManager& data);
    RoutineHandle LoadPartnerAvatar(const AvatarDataManager& data);
    // Anew: the default items, then of the worn ones first the default ones, each over those before it.
    RoutineHandle SetAvatarItemAll(AvatarItems defaults, AvatarItems worn);

    // Takes off, as a whole, every item that it shares a slot with. Slots left empty get their default back.
    RoutineHandle EquipAvatar(AvatarItemRef item);
    // The default items that come back fill all their slots, also those of other items.
    RoutineHandle PutOffAvatar(AvatarItemRef item);

    // The same outfit anew with that item over it, in one change.
    RoutineHandle TryOn(AvatarItems defaults, AvatarItems worn, AvatarItemRef item);

    // Where her body's item says; a doll is never mirrored.
    void InitAvatarPosition(AvatarItemRef body);
    // For a picture: it never blinks again.
    void OpenEyes();
    // None when the doll has no such slot.
    AvatarStatus* Slot(std::string_view name) const;

  protected:
    void Created() override;

  private:
    enum class Over { EmptySlots, AllSlots };

    Routine<> Dress(AvatarItems defaults, AvatarItems worn);
    Routine<> DressAndEquip(AvatarItems defaults, AvatarItems worn, AvatarItemRef item);
    Routine<> Equip(AvatarItemRef item);
    Routine<> PutOff(AvatarItemRef item);
    void EquipAvatarItem(const AvatarItemRef& item, Over over);
    void SetAsDefault(const AvatarItemRef& item);
    void TakeOffWhole(AvatarItemRef item);
    void ApplyDefaultAvatar(Over over);

    std::vector<Ref<AvatarStatus>> _myAvatarStatus;  // from back to front
};

}  // namespace rosarium
