#pragma once

#include <cstdint>
#include <string>

#include "core/net/Masters.h"

namespace rosarium {

// So many of one thing, as the server hands them out. Reward::OfPresent tells what it is.
struct PresentMst {
    static constexpr auto action = "present/mst";

    std::string present_cd;
    std::string type;     // "item", "card" or "avatar"
    std::string item_cd;  // of a card or a dress too: their rows have one beside their own code
    int64_t item_count = 0;
    std::string description;

    const std::string& Code() const { return present_cd; }

    void Read(Fields& fields) { fields.Optional(NAMED(present_cd, type, item_cd, item_count, description)); }
};

}  // namespace rosarium
