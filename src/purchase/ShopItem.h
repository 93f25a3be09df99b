#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "purchase/GoodsRow.h"
#include "purchase/Offer.h"
#include "records/ShopItemMst.h"

namespace rosarium {

// The "shop_category_cd" that the shops decide on.
namespace SHOP_CATEGORY_CODE {
inline constexpr const char* stamina_recover = "2";
inline constexpr const char* parameter_up_item = "4";
inline constexpr const char* favorable_up_item = "5";
inline constexpr const char* scenario_parameter_up_item = "10";
inline constexpr const char* shop_story_sale = "13";
inline constexpr const char* collect_item = "15";
}  // namespace SHOP_CATEGORY_CODE

// "shop_list" of "shop/getlimititem"
struct ShopLimitItem {
    std::string shop_item_cd;
    std::string constraint_type;
    int64_t buy_count = 0;
    int64_t buy_limit = 0;  // below 1: none

    void Read(Fields& fields) {
        fields.Optional(NAMED(shop_item_cd, constraint_type));
        fields.Within(0, 999'999'999).Optional(NAMED(buy_count, buy_limit));
    }
};

// A row of the shop's master, with what the player has of it.
struct ShopItem {
    static constexpr int64_t MAX_INVENTORY_COUNT = 99999;

    ShopItemMst master;
    std::string itemCategoryCd;
    int64_t userItemCount = 0;
    ShopLimitItem limit;

    // Those that the master shows, in their order; one whose item is unknown is left out. Both masters have
    // to be loaded.
    static std::vector<ShopItem> Shown();

    bool IsOf(const char* shopCategoryCd) const { return master.shop_category_cd == shopCategoryCd; }
    Price GetPrice() const {
        return Price::Of(master.point_price, master.gold_price, master.purchased_only_flg);
    }
    ItemEffect Effect() const { return {itemCategoryCd, double(master.item_effect)}; }
    // What all lists and dialogs say of it.
    Goods ToGoods(const UserStatus& status) const;
    Offer ToOffer(const UserStatus& status) const;

    // Why it cannot be bought now, as a text key; empty when it can.
    std::string Hindrance(const UserStatus& status) const;
    // How many the picker offers.
    int64_t MostAtOnce(const UserStatus& status) const;
};

}  // namespace rosarium
