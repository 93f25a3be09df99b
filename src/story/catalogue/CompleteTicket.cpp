/*
 * Turns the server's reply to a completed ticket into a CompleteTicketResult and keeps a copy of
 * it in the user config. Create is the shared way in: Of feeds it fresh replies, Restore feeds it
 * stored text. The raw reply stays in _data, so that Write can lay the changed fields over it and
 * the saved text has the shape that Create reads. Save, Restore and Remove find the same entry
 * through StoredResultKey.
 */
#include "story/catalogue/CompleteTicket.h"

#include <fmt/format.h>

#include "core/store/UserConfig.h"

namespace rosarium {
namespace {

// One entry per chapter and ticket number: chapter "c1" with ticket 3 gives "c1_3".
std::string StoredResultKey(const std::string& chapterCode, int ticketNo) {
    return fmt::format("{}_{}", chapterCode, ticketNo);
}

// Entries from which BonusItem::Create makes nothing are left out, so the result can be shorter
// than the list.
std::vector<BonusItem> BonusItemsOf(const Json& list) {
    return SelectSome(list.Elements(), &BonusItem::Create);
}

}  // namespace

// Names and members are paired by position, so both have to be kept in the same order.
void CompleteTicketResult::Read(Fields& fields) {
    fields.Optional("next_ticket_chapter_cd, next_ticket_cd, notice", NextChapterCode, NextTicketCode,
                    NextPreview);
    fields.Optional("chapter_order_no, ticket_order_no, last_ticket_order_no", ChapterOrderNo, TicketOrderNo,
                    LastTicketOrderNo);
    fields.Optional("complete_message, complete_mission_rewards", MissionCompleteMessage,
                    MissionCompleteRewards);
    fields.Optional("special_story_cd, his_story_ticket_cd", SpecialStoryTicketCode, PovStoryTicketCode);
    fields.Optional("still_cd, letter_cd, route_appeal_name", StillCode, LetterCode, RouteAppealName);
    // Here the crossing takes place: route a's points go into B, route b's into A. The player's
    // own points further down keep their letters.
    fields.Optional("total_love_p_a, add_love_p_a", LovePoint.B, LovePoint.GainB);
    fields.Optional("total_love_p_b, add_love_p_b", LovePoint.A, LovePoint.GainA);
    fields.Optional("user_status.love_p_a, user_status.love_p_b", LovePointA, LovePointB);
    fields.Optional("border_love_p_a, border_love_p_b", RequiredLovePointForRouteA,
                    RequiredLovePointForRouteB);
    // Filled one by one because the reply has its own names for them, while Cost::Qt::Read asks
    // for "count" and "point".
    fields.Optional("use_ticket_item_count, use_gem_count", Ticket.count, Ticket.point);
    fields.Optional("count_complete_bonus, ad_token", CountCompleteBonuses, AdToken);
}

CompleteTicketResult CompleteTicketResult::Create(const Json& data) {
    // A reply that cannot be read as a whole leaves the defaults, and the steps below still take
    // their parts from the raw data.
    auto result = data.As<CompleteTicketResult>().GetOrElse(CompleteTicketResult());
    result._data = data;
    result.TicketTitle = data["story_data"].GetAsString("story_name");
    for (const Json& mission : data["mission_list"].Elements())
        result.Missions.push_back(mission.GetAsString("mission_cd"));
    // Without a type the option stays none; Write puts none down as an empty text, which comes
    // back here as none.
    if (std::string type = data.GetAsString("completed_mission_type"); !type.empty())
        result.CompletedMissionType = Mission::TypeFromString(type);
    // Its presence alone makes IsStoryEnded true, and thereby IsChapterEnd false.
    result.RouteClearBonusPresentItem = BonusItem::Create(data["route_clear_bonus"]);
    result.BothRouteClearBonusPresentItem = BonusItemsOf(data["both_route_clear_bonus_list"]);
    result.TicketClearBonusPresentItem = BonusItemsOf(data["ticket_clear_bonus"]);
    result.BothEndBonuses = BonusItemsOf(data["both_end_bonus"]);
    result.InitItemCodes = BonusItemsOf(data["init_item"]);
    return result;
}

Option<CompleteTicketResult> CompleteTicketResult::Of(const Replies& replies) {
    Json data = replies[CompleteTicketAction];
    if (!replies || !data.IsObject()) return {};
    CompleteTicketResult result = Create(data);
    // The points come from "user/status", which CompleteTicket requests along with the completion,
    // and replace what Read found; 0 when they are missing.
    result.LovePointA = replies["user/status"].GetAsInt("love_p_a", 0);
    result.LovePointB = replies["user/status"].GetAsInt("love_p_b", 0);
    return result;
}

// The server's own words, with what has changed since.
JsonValue CompleteTicketResult::Write() const {
    // Create expects objects with a "mission_cd", so the bare codes are wrapped again.
    JsonValue::Array missions;
    for (const std::string& code : Missions) missions.push_back({{"mission_cd", code}});
    // Fields not set below go out as the server sent them. A member that is changed after Create
    // but not written here is lost on Restore.
    JsonValue data = _data;
    data["next_ticket_chapter_cd"] = NextChapterCode;
    data["next_ticket_cd"] = NextTicketCode;
    data["ticket_order_no"] = TicketOrderNo;
    data["last_ticket_order_no"] = LastTicketOrderNo;
    data["complete_message"] = MissionCompleteMessage;
    data["mission_list"] = std::move(missions);
    data["completed_mission_type"] = CompletedMissionType.Map(&Mission::StringFromType).GetOrElse("");
    data["complete_mission_rewards"] =
        JsonValue::Array(MissionCompleteRewards.begin(), MissionCompleteRewards.end());
    data["user_status.love_p_a"] = LovePointA;
    data["user_status.love_p_b"] = LovePointB;
    return data;
}

void CompleteTicketResult::Save(const std::string& chapterCode, int ticketNo,
                                const CompleteTicketResult& result) {
    UserConfig::SetCompleteTicketResult(StoredResultKey(chapterCode, ticketNo), result.Write().Text());
}

Option<CompleteTicketResult> CompleteTicketResult::Restore(const std::string& chapterCode, int ticketNo) {
    // Remove stores an empty text instead of deleting the entry, so an empty text means that
    // nothing is kept.
    std::string text = UserConfig::GetCompleteTicketResult(StoredResultKey(chapterCode, ticketNo));
    Json data = text.empty() ? Json() : Json::Parse(text);
    if (!data.IsObject()) return {};
    return Create(data);
}

void CompleteTicketResult::Remove(const std::string& chapterCode, int ticketNo) {
    UserConfig::SetCompleteTicketResult(StoredResultKey(chapterCode, ticketNo), "");
}

}  // namespace rosarium
