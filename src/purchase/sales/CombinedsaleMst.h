#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/net/Masters.h"

namespace rosarium {

// A sale of sets or of stories, and what each of its items holds.
struct CombinedsaleMst {
    static constexpr auto action = "shop/combinedsale";

    // A present, letter, story, voice or still; the shops only tell of it.
    struct Content {
        int64_t order_no = 0;
        std::string description;

        void Read(Fields& fields) { fields.Optional(NAMED(order_no, description)); }
    };
    struct Item {
        std::string combinedsale_item_cd;
        std::string item_name;
        std::string description;
        std::string shop_item_cd;
        int64_t gold_price = 0;
        int64_t point_price = 0;
        int64_t purchased_only_flg = 0;
        int64_t revival_flg = 0;
        int64_t one_time_limit_count = 0;
        int64_t limit_time = 0;  // of a story: it is offered for so many seconds, 0: until its end
        int64_t order_no = 0;
        std::vector<Content> present_list, letter_list, special_story_list, special_voice_list, still_list;

        void Read(Fields& fields) {
            fields.Optional(NAMED(combinedsale_item_cd, item_name, shop_item_cd, gold_price, point_price));
            fields.Optional(
                NAMED(purchased_only_flg, revival_flg, one_time_limit_count, limit_time, description));
            fields.Optional(
                NAMED(order_no, present_list, letter_list, special_story_list, special_voice_list));
            fields.Optional(NAMED(still_list));
        }
    };

    std::string combinedsale_cd;
    std::string sale_name;
    std::string description;
    int64_t revival_flg = 0;
    std::string digest_ticket_cd;
    std::string bgm_cd;
    std::vector<Item> combinedsale_item_list;

    const std::string& Code() const { return combinedsale_cd; }
    void Read(Fields& fields) {
        fields.Optional(
            NAMED(combinedsale_cd, sale_name, description, revival_flg, digest_ticket_cd, bgm_cd));
        fields.Optional(NAMED(combinedsale_item_list));
    }
};

}  // namespace rosarium
