#pragma once

#include <cstdint>
#include <string>

#include "core/net/Masters.h"
#include "foundations/Period.h"

namespace rosarium {

struct ItemMst {
    static constexpr auto action = "item/mst";
    // The "category_cd" that have screens of their own.
    static constexpr auto ITEM_CATEGORY_CODE_MINIGAME_POINT = "nml_003";
    static constexpr auto ITEM_CATEGORY_CODE_SCENARIO_PARAMETER = "nml_008";

    std::string item_cd;
    std::string item_name;
    std::string description;
    std::string category_cd;  // "nml_001": story tickets …
    std::string parent_category_cd;
    std::string category_type;
    std::string category_name;
    std::string item_target;  // the balance that it raises: "stamina_p", "minigame_p" …
    float item_effect = 0;    // by so much, of a fever item its seconds
    int64_t use_limit = 0;    // so many at a time, below 2: one
    int64_t start = 0;
    int64_t end = 0;
    int64_t use_start = 0;
    int64_t use_end = 0;  // 0: it never runs out
    std::string gacha_cd;

    const std::string& Code() const { return item_cd; }
    bool IsUsableAt(int64_t now) const { return InPeriod(now, use_start, use_end, PeriodEnd::InsideOrNone); }

    void Read(Fields& fields) {
        fields.Optional(NAMED(item_cd, item_name, description, category_cd, parent_category_cd));
        fields.Optional(NAMED(category_type, category_name, item_target, item_effect, use_limit, start, end));
        fields.Optional(NAMED(use_start, use_end, gacha_cd));
    }
};

// "item_list" of "item/list"
struct OwnedItem {
    std::string item_cd;
    int64_t item_count = 0;

    void Read(Fields& fields) { fields.Optional(NAMED(item_cd, item_count)); }
};

}  // namespace rosarium
