#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/sound/Voice.h"
#include "core/net/Masters.h"

namespace rosarium {

struct CardMst {
    static constexpr auto action = "card/mst";

    struct Message {
        std::string card_message_cd;
        std::string situation_type;  // "normal", "morning", "afternoon", "evening", "night" or "birthday"
        std::string message_text;
        std::string voice_sheet;
        std::string voice_cd;
        std::string base_no;  // the figure who says it
        std::string face_type;

        Voice Line() const { return {.Code = voice_cd, .Sheet = voice_sheet, .MessageText = message_text}; }

        void Read(Fields& fields) {
            fields.Optional(
                NAMED(card_message_cd, situation_type, message_text, voice_sheet, voice_cd, base_no));
            fields.Optional(NAMED(face_type));
        }
    };
    struct ShopInfo {
        int64_t visible = 0;  // 1: on sale
        std::string shop_item_cd;
        std::string item_name;
        std::string description;
        int64_t point_price = 0;
        int64_t gold_price = 0;
        int64_t order_no = 0;
        int64_t start = 0;
        int64_t end = 0;

        void Read(Fields& fields) {
            fields.Optional(NAMED(visible, shop_item_cd, item_name, description, point_price, gold_price));
            fields.Optional(NAMED(order_no, start, end));
        }
    };

    std::string card_cd;
    std::string item_cd;  // what presents and shops call it
    std::string still_cd;
    std::string chara_cd;
    std::string name;
    int32_t rarity = 0;
    int32_t parameter = 0;
    std::string get_situation;
    std::string filter_type;     // "nml" or "evt"
    bool animation_flg = false;  // shown by a template of its own, not as a picture
    std::string sound_cd;
    std::string background_image_cd;  // with one, it is shown as that place with a character in it
    int64_t start = 0;
    int64_t end = 0;
    int64_t deadline_at = 0;
    std::vector<Message> messages;
    ShopInfo shopinfo;

    const std::string& Code() const { return card_cd; }
    // It can no longer be had.
    bool ShortDeadline(int64_t now) const { return deadline_at > 0 && deadline_at < now; }

    void Read(Fields& fields) {
        fields.Optional(NAMED(card_cd, item_cd, still_cd, chara_cd, name, rarity, parameter, get_situation));
        fields.Optional(NAMED(filter_type, animation_flg, sound_cd, background_image_cd, start, end));
        fields.Optional(NAMED(deadline_at, messages, shopinfo));
    }
};

// "cards" of "card/list"
struct OwnedCard {
    std::string card_cd;
    int32_t count = 0;
    int64_t opened_at = 0;
    int64_t read_flg = 0;

    void Read(Fields& fields) { fields.Optional(NAMED(card_cd, count, opened_at, read_flg)); }
};

}  // namespace rosarium
