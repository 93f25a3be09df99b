#include "localgame/Actions.h"

namespace localgame {
namespace {

// A prologue ticket moves the player on when it is the one that is due; asked for again, it only answers
// again.
void GoOnInPrologue(Player& player, const std::string& ticket, const std::string& next) {
    if (player.next_ticket_cd != ticket) return;
    player.tutorial_id = std::max<int64_t>(player.tutorial_id, 999) + 1;
    player.next_ticket_cd = next;
}

JsonValue CompletePrologueTicket(Visit& visit) {
    std::string code = visit.asked.GetAsString("ticket_cd");
    Json ticket = visit.stories.Find(code);
    if (ticket.IsNull()) throw Refusal{"0607", "StoryTicketMstDataError", "There is no such ticket."};
    std::string next = ticket.GetAsString("next_ticket_cd");
    GoOnInPrologue(visit.player, code, next);
    return {{"chapter_order_no", 1},
            {"ticket_order_no", 1},
            {"last_ticket_order_no", 1},
            {"next_ticket_chapter_cd", visit.stories.Find(next).GetAsString("story_chapter_cd")},
            {"next_ticket_cd", next},
            {"notice", ""},
            {"use_ticket_item_count", 0},
            {"use_gem_count", 0},
            {"complete_message", ""},
            {"story_data", {{"story_name", ""}}},
            {"ad_token", ""},
            {"total_love_p_a", 0},
            {"add_love_p_a", 0},
            {"total_love_p_b", 0},
            {"add_love_p_b", 0},
            {"border_love_p_a", 0},
            {"border_love_p_b", 0},
            {"mission_list", JsonValue::Array()},
            {"complete_mission_rewards", JsonValue::Array()},
            {"both_route_clear_bonus_list", JsonValue::Array()},
            {"ticket_clear_bonus", JsonValue::Array()},
            {"both_end_bonus", JsonValue::Array()},
            {"init_item", JsonValue::Array()},
            {"count_complete_bonus", JsonValue::Array()}};
}

const UserActions prologueActions{{"story/completeticket", CompletePrologueTicket}};

}  // namespace
}  // namespace localgame
