/*
 * Turns what the masters say about gifts into rewards, and rewards into the rows that replies
 * carry. RewardsOf collects the rewards that a row lists, Unwrapped replaces a present by its
 * content, and BonusRow unwraps before it fills in the fields. Nothing is given to a player here
 * and no state is kept; the masters are only read.
 */
#include "localgame/Reward.h"

#include "localgame/Envelope.h"

namespace localgame {

// Opens one layer only: a present inside a present stays one. Counts multiply, so 3 presents of 5
// items each give 15, and a row without item_count counts as 1.
Reward Unwrapped(const Reward& reward, const Data& masters) {
    if (reward.type != "present") return reward;
    Json row = masters.Find("present/mst")[reward.code];
    if (row.IsNull()) throw Refusal{"1301", "PresentItemMstDataError", "There is no present " + reward.code};
    Reward held{row.GetAsString("type"), row.GetAsString("item_cd"),
                row.GetAsLong("item_count", 1) * reward.count};
    // Cards and clothes have a code as an item beside their own.
    if (held.type == "card")
        held.code = masters.Row("card/mst", "item_cd", held.code).GetAsString("card_cd", held.code);
    if (held.type == "avatar")
        held.code = masters.Row("avatar/mst", "item_cd", held.code).GetAsString("avatar_item_cd", held.code);
    return held;
}

// The rewards come in the order of the table below, not of the row's keys, each with a count of 1.
std::vector<Reward> RewardsOf(const Json& row) {
    constexpr struct {
        const char *list, *key, *type;
    } kinds[] = {{"present_list", "present_cd", "present"},
                 {"letter_list", "letter_cd", "letter"},
                 {"special_story_list", "special_story_cd", "story"},
                 {"special_voice_list", "special_voice_cd", "voice"},
                 {"still_list", "still_cd", "still"}};
    std::vector<Reward> rewards;
    for (auto& [list, key, type] : kinds)
        for (const Json& entry : row[list].Elements()) rewards.push_back({type, entry.GetAsString(key)});
    return rewards;
}

JsonValue BonusRow(const Reward& reward, const std::string& message, const Data& masters,
                   const std::string& headline) {
    Reward held = Unwrapped(reward, masters);
    // Only the key that fits the type gets the code; the others stay empty. A story also leaves
    // "type" empty, so that only special_story_cd tells of it.
    auto codeOf = [&](const char* type) { return held.type == type ? held.code : ""; };
    return {{"type", held.type == "story" ? "" : held.type},
            {"item_cd", codeOf("item")},
            {"card_cd", codeOf("card")},
            {"avatar_item_cd", codeOf("avatar")},
            {"special_story_cd", codeOf("story")},
            {"item_count", held.count},
            {"bonus_description", headline},
            {"item_description", masters.Row("item/mst", "item_cd", held.code).GetAsString("item_name")},
            {"grant_message", message}};
}

}  // namespace localgame
