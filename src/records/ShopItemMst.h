/*
 * Describes one offer of the shop as the server sends it: the item and its count, the prices, the
 * purchase limits, and separate periods for showing and selling.
 */
#pragma once

#include <cstdint>
#include <string>

#include "core/net/Masters.h"
#include "foundations/Flag.h"

namespace rosarium {

struct ShopItemMst {
    static constexpr auto action = "shop/item";

    std::string shop_item_cd;
    std::string shop_item_name;
    std::string shop_item_description;
    std::string shop_category_cd;
    std::string shop_category_name;
    std::string item_cd;
    int32_t item_count = 0;
    std::string item_target;
    int32_t item_effect = 0;
    int64_t point_price = 0;
    int64_t gold_price = 0;
    int64_t point_gold = 0;   // the gold price again, as missions read it
    Flag purchased_only_flg;  // only for gems that were paid for
    int32_t one_time_limit_count = 0;
    int32_t order_no = 0;
    Flag show_flg;
    bool immediate_use_flg = false;
    int32_t purchase_limit_count = 0;
    int32_t limit_count = 0;
    // Showing and selling are timed apart, so an offer can stay visible when its sale is over:
    // with display_end 200 and end 100, at 150 it is still shown but no longer sold.
    int64_t display_start = 0;
    int64_t display_end = 0;  // shown until then, 0: for ever
    int64_t start = 0;
    int64_t end = 0;  // sold until then, 0: for ever

    // The offer's own code and not item_cd, so that two offers of one item, say of 1 and of 10
    // pieces, stay apart.
    const std::string& Code() const { return shop_item_cd; }

    void Read(Fields& fields) {
        fields.Optional(NAMED(shop_item_cd, shop_item_name, shop_item_description, shop_category_cd));
        fields.Optional(NAMED(shop_category_name, item_cd, item_count, item_target, item_effect));
        fields.Optional(NAMED(point_price, gold_price, point_gold, purchased_only_flg, one_time_limit_count));
        fields.Optional(NAMED(order_no, show_flg, immediate_use_flg, purchase_limit_count, limit_count));
        fields.Optional(NAMED(display_start, display_end, start, end));
    }
};

}  // namespace rosarium
