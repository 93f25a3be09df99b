#pragma once

#include "engine/scene/Routine.h"
#include "records/UserStatus.h"

// More room for clothes, bought in the present box. ItemMst and ShopItemMst have to be loaded.
namespace rosarium::presents {

bool IsClosetOnSale();
// True when she has bought some.
Routine<bool> ShowBuyDialog(UserStatus status);

}  // namespace rosarium::presents
