/*
 * Holds what is remembered of a player's lessons and dates, as lines of history and counts of
 * excellent results, each struct listing its fields by name for FieldList.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "localgame/FieldList.h"

namespace localgame {

// A line of her history, with the balances afterwards.
struct PlayedLesson {
    int64_t timestamp = 0;
    std::string result_category;
    std::string result_status;
    int64_t add_gold = 0, after_gold = 0;
    // Event points in an event, minigame_p in the main game. The sum added already contains the
    // two shares on the next line.
    int64_t add_points = 0, after_points = 0;
    int64_t friend_add_parameter = 0, gain_add_parameter = 0;
    int64_t consumed_stamina_p = 0, after_stamina_p = 0;

    void List(FieldList& fields) {
        fields(
            NAMED(timestamp, result_category, result_status, add_gold, after_gold, add_points, after_points));
        fields(NAMED(friend_add_parameter, gain_add_parameter, consumed_stamina_p, after_stamina_p));
    }
};

struct Lessons {
    static constexpr auto key = "lessons";

    std::map<std::string, std::vector<PlayedLesson>>
        histories;  // by event, "" for the main game; newest first
    // By event code. The main game's count is not here but in the player's excellent_count.
    std::map<std::string, int64_t> event_excellent_counts;

    void List(FieldList& fields) { fields(NAMED(histories, event_excellent_counts)); }
};

}  // namespace localgame
