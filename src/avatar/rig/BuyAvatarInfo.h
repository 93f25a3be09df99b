#pragma once

#include "records/AvatarMst.h"
#include "records/ShopItemMst.h"
#include "records/UserStatus.h"

namespace rosarium {

// What the purchase of an avatar item is about, before it is made.
struct BuyAvatarInfo {
    AvatarMst Avatar;
    ShopItemMst Closet;  // the smallest extension on sale
    UserStatus Status;

    bool HasEnoughRoom() const { return Status.avatar_count < Status.room_avatar_max; }
};

enum class PaymentMethod { Point, Gold };

}  // namespace rosarium
