#pragma once

#include <cstdint>
#include <string>

#include "core/net/Masters.h"
#include "foundations/Flag.h"

namespace rosarium {

// Clothes and furniture.
struct AvatarMst {
    static constexpr auto action = "avatar/mst";

    std::string avatar_item_cd;
    std::string item_cd;  // what presents and shops call it
    std::string item_name;
    int32_t rarity = 0;
    int32_t charm_value = 0;
    std::string description;
    std::string get_situation;
    std::string avatar_type;  // "mav" the player's own, "pav" the partner's, "rav" the room's
    std::string item_category_cd;
    std::string item_category_name;
    std::string avatar_category_cd;
    std::string chara_cd;  // empty: for every character
    Flag init_equip_flg;
    Flag animation_flg;
    Flag notcount_flg;
    bool not_count_flg = false;
    int64_t gold_price = 0;
    int64_t point_price = 0;
    bool purchased_only_flg = false;  // only for gems that were paid for
    std::string shop_item_cd;
    std::string shop_description;
    Flag show_flg;
    int64_t shop_start = 0;
    int64_t shop_end = 0;
    int64_t start = 0;
    int64_t end = 0;

    const std::string& Code() const { return avatar_item_cd; }

    void Read(Fields& fields) {
        fields.Optional(NAMED(avatar_item_cd, item_cd, item_name, rarity, charm_value, description));
        fields.Optional(NAMED(get_situation, avatar_type, item_category_cd, item_category_name));
        fields.Optional(NAMED(avatar_category_cd, chara_cd, init_equip_flg, animation_flg, notcount_flg));
        fields.Optional(NAMED(not_count_flg, gold_price, point_price, purchased_only_flg, shop_item_cd));
        fields.Optional(NAMED(shop_description, show_flg, shop_start, shop_end, start, end));
    }
};

}  // namespace rosarium
