/*
 * Turns a saved outfit into a room that can be shown, filled up with the owner's default items.
 */
#include "avatar/OutfitList.h"

namespace rosarium::avatar {

AvatarDataManager OutfitList::Outfit::Room(const AvatarDataManager& owner) const {
    AvatarDataManager room(equipAvatarDictList, selectedChara);
    for (auto& owned : owner.Where(&UserAvatarItem::InitEquipFlg)) {
        if (room.GetAvatarByAvatarItemCode(owned->AvatarItemCd)) continue;
        auto spare = std::make_shared<UserAvatarItem>(*owned);
        // Cleared on a copy, so the owner's own item keeps its flag.
        spare->EquipFlg = false;
        room.AddToTempAvatarList(std::move(spare));
    }
    if (!room.GetEquipBgAvatar()) room.EquipBgAvatar({});  // the outfit's own has been sold
    return room;
}

}  // namespace rosarium::avatar
