/*
 * Turns the server's replies about the player into one record and keeps its event rows current.
 * Both constructors that take replies end in UpdateEventData, which fills the rows that the entry
 * queries and Find methods search. ScenarioEventParameter is a copy of one row's parameter:
 * replacing the rows does not touch it, so SetScenarioEventParameter has to be called again to
 * follow them. Balances that may carry a fraction pass through WholePart on their way in.
 */
#include "records/UserStatus.h"

#include <algorithm>

namespace rosarium {
namespace {

// The double starts at the present balance, so that a field which Optional leaves alone keeps its
// value.
void ReadRaisedBalance(Fields& fields, FieldNames<1> name, int64_t& balance) {
    double exact = double(balance);
    fields.Optional(name, exact);
    balance = WholePart(exact);
}

}  // namespace

int64_t WholePart(double balance) {
    constexpr double largest = 1e15;  // a double holds every integer up to here
    // The clamp has to come before the cast, since casting a double beyond the range of int64_t is
    // undefined. The cast cuts towards zero: 12.75 gives 12, -0.5 gives 0, and 3e18 gives 1e15.
    return int64_t(std::clamp(balance, -largest, largest));
}

void UserStatus::Scenario::Read(Fields& fields) {
    fields.Optional(NAMED(event_cd, entry_at, event_parameter));
    fields.Optional(NAMED(event_fever_cd, fever_started_at, fever_ended_at, limited_event_flg));
}

void UserStatus::Collect::Read(Fields& fields) {
    fields.Optional(NAMED(event_cd, entry_at, collect_event_parameter, vote_event_flg));
    fields.Optional(NAMED(minigame_fever_cd, minigame_fever_started_at, minigame_fever_ended_at));
    fields.Optional(NAMED(story_fever_cd, story_fever_started_at, story_fever_ended_at));
    fields.Optional(NAMED(story, mission, minigame, minigame_gain));
}

UserStatus::UserStatus(const Replies& replies)
    : UserStatus(replies["user/status"].IsObject() ? replies["user/status"] : replies["user/statusmin"],
                 replies["user/eventstatus"], replies.Timestamp()) {
    // The full reply wins above when both came, but it has no tutorial_id, so that is fetched from
    // the small one afterwards. The value read so far is the fallback.
    tutorial_id = replies["user/statusmin"].GetAsInt("tutorial_id", tutorial_id);
}

UserStatus::UserStatus(const Json& data, const Json& eventData, int64_t timestamp)
    : UserStatus(data.As<UserStatus>().GetOrElse(UserStatus())) {
    Timestamp = timestamp;
    UpdateEventData(eventData);
}

void UserStatus::Read(Fields& fields) {
    fields.Optional(NAMED(tutorial_id, nickname, friend_search_code, introduction, birthday, created_at));
    fields.Optional(NAMED(chara_cd, avatar_chara_cd, gold, point, point_free, point_purchased));
    fields.Optional(
        NAMED(remain_tickets, gacha_point, avatar_point, friend_count, excellent_count, love_p_c));
    ReadRaisedBalance(fields, NAMED(stamina_point));
    ReadRaisedBalance(fields, NAMED(minigame_point));
    ReadRaisedBalance(fields, NAMED(love_p_a));
    ReadRaisedBalance(fields, NAMED(love_p_b));
    ReadRaisedBalance(fields, NAMED(love_p_max));
    ReadRaisedBalance(fields, NAMED(room_avatar_max));
    fields.Optional(NAMED(room_coordinate_max, avatar_count, coordinate_count, card_cd, card_list));
    fields.Optional(NAMED(story_status, mission_list, mission_minigame_p_base));
}

// A row whose entry_at was not sent holds 0 and counts as entered; only -1 does not. Without rows
// the answer is false.
bool UserStatus::IsEntryScenarioEvent() const {
    return std::ranges::any_of(scenarioStatus, &Scenario::IsEntry);
}

bool UserStatus::IsEntryCollectEvent() const { return std::ranges::any_of(collectStatus, &Collect::IsEntry); }

Option<const UserStatus::Scenario&> UserStatus::FindScenario(std::string_view eventCd) const {
    return FirstOption(scenarioStatus, [&](const Scenario& row) { return row.event_cd == eventCd; });
}

Option<const UserStatus::Collect&> UserStatus::FindCollect(std::string_view eventCd) const {
    return FirstOption(collectStatus, [&](const Collect& row) { return row.event_cd == eventCd; });
}

void UserStatus::UpdateEventData(const Json& eventData) {
    // Past this check both lists are replaced whole, so rows obtained earlier from FindScenario or
    // FindCollect must not be used afterwards.
    if (eventData.Members().empty()) return;
    scenarioStatus = eventData.GetAsArray<Scenario>("scenario");
    collectStatus = eventData.GetAsArray<Collect>("collect");
}

void UserStatus::SetScenarioEventParameter(std::string_view eventCd) {
    if (auto row = FindScenario(eventCd)) ScenarioEventParameter = row->event_parameter;
}

void UserStatus::UpdateScenarioEventParameter(std::string_view eventCd, double eventParameter) {
    auto row = std::ranges::find(scenarioStatus, eventCd, &Scenario::event_cd);
    // 0 is a valid new value and gets stored; -1 changes nothing, and neither does an event
    // without a row.
    if (eventParameter < 0 || row == scenarioStatus.end()) return;
    ScenarioEventParameter = row->event_parameter = eventParameter;
}

}  // namespace rosarium
