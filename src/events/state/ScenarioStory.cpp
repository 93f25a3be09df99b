/*
 * Reads the player's way through the stories, and keeps the last completed ticket on the device.
 * Save writes that ticket as JSON next to a signature made of route and mission; Load gives it
 * back only to a caller who names the same two. Both share one pair of settings in UserConfig, so
 * there is room for a single ticket.
 */
#include "events/state/ScenarioStory.h"

#include <algorithm>

#include "core/store/UserConfig.h"

namespace rosarium::scenario {
namespace {

// Save and Load must build this alike: route "r1" and mission "m2" give "r1/m2".
std::string GetSignature(const std::string& eventRouteCode, const std::string& missionCode) {
    return eventRouteCode + "/" + missionCode;
}

}  // namespace

void StoryNextticket::Read(Fields& fields) {
    fields.Optional(NAMED(ticket_cd, mission_cd, mission_group_cd, next_chapter_cd, next_chapter_order_no));
    fields.Optional(NAMED(required_a_parameter, required_b_parameter, required_c_parameter));
}

// Route and ending have to match in the same entry; an empty list gives false.
bool StoryList::IsCleared(std::string_view routeCode, std::string_view ending) const {
    return std::ranges::any_of(clear_chara_list, [&](const ClearChara& cleared) {
        return cleared.event_route_cd == routeCode && cleared.route == ending;
    });
}

void StoryList::Read(Fields& fields) {
    fields.Optional(NAMED(chara_cd, ticket_no, chapter_cd, ticket_cd, mission_cd));
    fields.Optional(NAMED(clear_chara_list, clear_mission_list, clear_a1_flg, clear_b1_flg, clear_c1_flg));
}

void StoryCompleteticket::Save(const std::string& eventRouteCode) const {
    // The keys must stay those that Read asks for, since Load reads this text back. The flags go
    // out as 1 and 0 because a Flag is set by the integer 1 only.
    JsonValue saved{
        {"chapter_order_no", chapter_order_no},
        {"ticket_order_no", ticket_order_no},
        {"last_ticket_order_no", last_ticket_order_no},
        {"mission_cd", mission_cd},
        {"mission_group_cd", mission_group_cd},
        {"next_ticket_cd", next_ticket_cd},
        {"route_end", route_end ? 1 : 0},
        {"route_clear_bonus", JsonValue::Array(route_clear_bonus.begin(), route_clear_bonus.end())},
        {"first_chara_clear_flg", first_chara_clear_flg ? 1 : 0}};
    // The mission is the ticket's own, so Load has to be asked with that code and not with the
    // next one.
    UserConfig::ScenarioEventCompleteTicketResultSignature.Set(GetSignature(eventRouteCode, mission_cd));
    UserConfig::ScenarioEventCompleteTicketResult.Set(saved.Text());
}

Option<StoryCompleteticket> StoryCompleteticket::Load(const std::string& eventRouteCode,
                                                      const std::string& missionCode) {
    std::string signature = UserConfig::ScenarioEventCompleteTicketResultSignature.Get();
    std::string saved = UserConfig::ScenarioEventCompleteTicketResult.Get();
    // A ticket of another route or mission counts as none, and an empty text never reaches the
    // parser.
    if (signature != GetSignature(eventRouteCode, missionCode) || saved.empty()) return {};
    return Json::Parse(saved).As<StoryCompleteticket>();
}

void StoryCompleteticket::Read(Fields& fields) {
    fields.Optional(NAMED(chapter_order_no, ticket_order_no, last_ticket_order_no));
    fields.Optional(NAMED(mission_cd, mission_group_cd, next_ticket_cd));
    fields.Optional(NAMED(route_end, route_clear_bonus, first_chara_clear_flg));
}

}  // namespace rosarium::scenario
