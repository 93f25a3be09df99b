/*
 * Sells storage room through the shop's general offer flow. The item code finds the shop row, a
 * reference picks which total in the status is being raised, and one small function builds the
 * "before and after" line for both the offer and the finish dialog.
 */
#include "avatar/rig/BuyCapacity.h"

#include <fmt/format.h>

#include <algorithm>

#include "avatar/rig/AvatarConfig.h"
#include "purchase/Offer.h"
#include "records/ShopItemMst.h"

namespace rosarium {

MasterSet CapacityMasters() { return Reward::Masters({RewardKind::Item}).Add<ShopItemMst>(); }

std::string CapacityText(int64_t count, int64_t most) { return fmt::format("{} / {}", count, most); }

Routine<bool> BuyCapacity(std::string_view itemCd, UserStatus& status, ShortageWays ways) {
    auto found = Masters::FindBy<&ShopItemMst::item_cd>(itemCd);
    if (!found) co_return false;
    ShopItemMst item = *found;
    bool isCloset = itemCd == AvatarConfig::ClosetItemCd;
    // A reference, not a copy: read again after the purchase, it gives the new total from the
    // status.
    const int64_t& capacity = isCloset ? status.room_avatar_max : status.room_coordinate_max;
    // The old total is copied here, before the purchase can alter the status.
    auto changeTo = [title = isCloset ? "NUMBER_OF_STORED_AVATAR" : "NUMBER_OF_STORED_COORDINATE",
                     before = capacity](int64_t after) {
        return std::vector<ValueChange>{{title, before, after}};
    };

    Price price{Currency::Gems, item.point_price};
    Offer offer{.order = {.shop_item_cd = item.shop_item_cd, .price = price, .buy_closet_flg = false},
                .goods = {.reward = Reward{RewardKind::Item, item.item_cd},
                          .name = item.shop_item_name,
                          .description = item.shop_item_description,
                          .most = std::min<int64_t>(item.one_time_limit_count, price.Affordable(status))},
                .ways = ways};
    // A forecast for the chosen count: with 50 places, an effect of 10 and a count of 2 it shows
    // 50 to 70.
    offer.goods.changes = [changeTo, before = capacity, effect = item.item_effect](int count) {
        return changeTo(SafeSum(before, SafeProduct(count, effect)));
    };
    offer.tellOutcome = [&](FinishDialog::Content& finish, int, const ShopBuyItem&) {
        finish.changes = changeTo(capacity);
    };
    co_return co_await OfferForSale(offer, status) == OfferEnd::Bought;
}

}  // namespace rosarium
