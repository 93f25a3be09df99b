/*
 * Sells room for more clothes through a count dialog, a purchase and a closing dialog with the
 * numbers before and after. ShowBuyDialog gives true after a completed purchase; no goods on sale,
 * a dismissed dialog, too few gems and a failed purchase all give false.
 */
#include "economy/items/presentbox/ClosetPurchase.h"

#include <algorithm>

#include "foundations/LanguageManager.h"
#include "purchase/Buy.h"
#include "purchase/CountDialog.h"
#include "purchase/FinishDialog.h"
#include "purchase/ItemEffects.h"
#include "records/ItemMst.h"
#include "records/ShopItemMst.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::presents {
namespace {

constexpr const char* ItemCodeCloset = "cex_001_001";

CountDialog::Content ClosetGoods(const ShopItemMst& shop, const Price& price, const UserStatus& status) {
    // An effect below 1 counts as 1, so a master value of 0 still previews one step for each piece
    // bought.
    ItemEffect effect("cex_001", std::max(Masters::Row<ItemMst>(ItemCodeCloset).item_effect, 1.0f));
    // The smaller of shop limit and purse caps the count: a limit of 10 with gems for 3 gives 3.
    // The preview copies effect and status because it outlives this call.
    return {.reward = {RewardKind::Item, ItemCodeCloset},
            .name = shop.shop_item_name,
            .description = shop.shop_item_description,
            .price = price,
            .balance = status.point,
            .most = std::min<int64_t>(shop.one_time_limit_count, price.Affordable(status)),
            .changes = [effect, status](int count) { return effect.Preview(count, status); }};
}

}  // namespace

bool IsClosetOnSale() {
    return ExistsAll(Masters::Find<ItemMst>(ItemCodeCloset),
                     Masters::FindBy<&ShopItemMst::item_cd>(ItemCodeCloset));
}

Routine<bool> ShowBuyDialog(UserStatus status) {
    if (!IsClosetOnSale()) co_return false;
    const ShopItemMst shop = *Masters::FindBy<&ShopItemMst::item_cd>(ItemCodeCloset);
    const Price price{Currency::Gems, shop.point_price};
    int count = co_await Ask<CountDialog>(ClosetGoods(shop, price, status));
    if (count == dismissed) co_return false;
    if (price.Affordable(status) < 1) {
        co_await Ask<MessageDialog>({.title = "PRESENT_MODAL_TITLE_02",
                                     .message = Localize("PRESENT_MODAL_07", price.amount, status.point)});
        co_return false;
    }

    // Buy gets status itself, which is read below as the new state, so the old numbers must be
    // copied before the call.
    const UserStatus before = status;
    Purchase purchase = co_await Buy(
        {.shop_item_cd = shop.shop_item_cd, .price = price, .count = count, .buy_closet_flg = false}, status);
    if (!purchase) {
        co_await TellFailure(purchase);
        co_return false;
    }
    co_await Ask<FinishDialog>(
        {.changes = {{"ROOM_AVATAR_MAX", before.room_avatar_max, status.room_avatar_max},
                     {"GEM", before.point, status.point}}});
    co_return true;
}

}  // namespace rosarium::presents
