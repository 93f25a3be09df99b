/*
 * Turns the server's answer about a cleared mission into a record, leaving the words for its type
 * and its clear type to Mission's own parsers.
 */
#include "records/CompleteMissionResult.h"

namespace rosarium {

CompleteMissionResult CompleteMissionResult::Create(const Json& data) {
    // An empty string becomes no value, so callers can test the bonus codes by presence alone.
    auto optional = [&](std::string_view key) {
        return data.GetAsStringOption(key).Filter([](const std::string& code) { return !code.empty(); });
    };
    // Designated initializers must follow the order in which the struct declares its fields, so a
    // new one goes into the same place in both.
    return {
        .MissionCode = data.GetAsString("mission_cd"),
        .Type = Mission::TypeFromString(data.GetAsString("type")),
        .Presents = data.GetAsArray<std::string>("present_list"),
        .StoryCode = data.GetAsString("story_cd"),
        .ChapterOrderNo = data.GetAsInt("chapter_order_no", 0),
        .TicketOrderNo = data.GetAsInt("ticket_order_no", 0),
        .LastTicketOrderNo = data.GetAsInt("last_ticket_order_no", 0),
        .CompleteMessage = data.GetAsString("complete_message"),
        .TicketCode = data.GetAsString("ticket_cd"),
        .ChapterCode = data.GetAsString("chapter_cd"),
        .TicketNo = data.GetAsInt("ticket_no", 0),
        .BonusStoryTicketCode = optional("bonus_story_ticket_cd"),
        .BonusStoryChapterCode = optional("bonus_story_chapter_cd"),
        .AvatarMissionClearType = Mission::ClearTypeFromString(data.GetAsString("avatar_mission_clear_type")),
    };
}

}  // namespace rosarium
