#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "localgame/Data.h"
#include "localgame/FieldList.h"

namespace localgame {

// Something that a player can be given.
struct Reward {
    // "item", "card", "avatar", "still", "letter", "voice", "frame" or "story", with the code of its master;
    // "present": what that row of present/mst holds; "balance": one that Visit::Holds names.
    std::string type;
    std::string code;
    int64_t count = 1;

    static Reward Item(std::string code, int64_t count = 1) { return {"item", std::move(code), count}; }
    static Reward Present(std::string code, int64_t count = 1) { return {"present", std::move(code), count}; }
    static Reward Balance(std::string name, int64_t count) { return {"balance", std::move(name), count}; }

    bool operator==(const Reward&) const = default;
    void List(FieldList& fields) { fields(NAMED(type, code, count)); }
};

// So many of a balance ("gold", "gem", "stamina_p" …: see Visit::Holds) or of an item.
struct Price {
    std::string code;
    int64_t count = 0;

    void List(FieldList& fields) { fields(NAMED(code, count)); }
};

// A present as what it holds; any other reward as it is. Refuses a present that the master lacks.
Reward Unwrapped(const Reward& reward, const Data& masters);

// What a master's row lists as present_list, letter_list, special_story_list, special_voice_list, still_list.
std::vector<Reward> RewardsOf(const Json& row);

// As replies name a bonus: its type, the code under that type's key, its count and the message. Where a dialog
// tells of it alone, there is room for a headline.
JsonValue BonusRow(const Reward& reward, const std::string& message, const Data& masters,
                   const std::string& headline = {});

}  // namespace localgame
