#pragma once

#include <cstdint>
#include <string>

#include "core/net/Masters.h"

namespace rosarium {

// The picture of a moment in a story.
struct StillMst {
    static constexpr auto action = "still/mst";

    std::string still_cd;
    std::string chara_cd;
    std::string card_cd;
    std::string still_name;
    std::string still_image_1;
    std::string get_situation;
    std::string description;  // may hold %NAME% or %name%
    float event_flg = 0;
    int64_t started_at = 0;
    int64_t ended_at = 0;
    int64_t deadline_at = 0;

    const std::string& Code() const { return still_cd; }
    bool EventFlag() const { return event_flg == 1; }
    // It can no longer be had.
    bool ShortDeadline(int64_t now) const { return deadline_at > 0 && deadline_at < now; }

    void Read(Fields& fields) {
        fields.Optional(NAMED(still_cd, chara_cd, card_cd, still_name, still_image_1, get_situation));
        fields.Optional(NAMED(description, event_flg, started_at, ended_at, deadline_at));
    }
};

// "still_list" of "still/list"
struct OwnedStill {
    std::string still_cd;
    int64_t read_flg = 0;

    void Read(Fields& fields) { fields.Optional(NAMED(still_cd, read_flg)); }
};

}  // namespace rosarium
