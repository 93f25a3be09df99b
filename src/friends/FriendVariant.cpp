/*
 * Turns the main game's names for pages, actions and texts into those of the event whenever the
 * variant holds an event scene. Page names and titles come from one table; requests get the
 * "event/" prefix and the event's code. Requests come in pairs: what AddListTo or AddLimitTo puts
 * into a plan, ListOf or LimitOf later reads from the replies, so a page must use both halves with
 * the same variant. The variant itself keeps nothing but the reference to the scene.
 */
#include "friends/FriendVariant.h"

#include "events/state/ActionNames.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "players/Routes.h"

namespace rosarium::friends {
namespace {

// The rows are found by casting Page to int, without a range check, so a new page needs its row at
// the same position.
struct PageRow {
    const char* scene;  // the event's begins with "EventScenarioEvent"
    const char* title;
    const char* eventTitle;
};

// In the order of Page.
constexpr PageRow pageRows[] = {
    {"FriendTopScene", "FRIEND_TITLE", "SCENARIO_EVENT_FRIEND_TITLE"},
    {"FriendListScene", "FRIEND_LIST_TITLE", "SCENARIO_EVENT_FRIEND_LIST_SCENE_TITLE"},
    {"FriendSearchScene", "FRIEND_SERCH_TITLE", "SCENARIO_EVENT_FRIEND_SEARCH_SCENE_TITLE"},
    {"FriendApplicateScene", "FRIEND_APPLICATE_TITLE", "SCENARIO_EVENT_FRIEND_APPLICATE_SCENE_TITLE"},
    {"FriendApplovalPendingScene", "FRIEND_APPLOVAL_PENDING_TITLE",
     "SCENARIO_EVENT_FRIEND_APPLOVAL_PENDING_SCENE_TITLE"},
    {"FriendHistoryScene", "FRIEND_HISTORY_TITLE", "FRIEND_HISTORY_TITLE"},
    {"FriendBlacklistScene", "BLACKLIST_TITLE", "BLACKLIST_TITLE"},
    {"FriendProfileScene", "FRIEND_PROFILE_TITLE", "SCENARIO_EVENT_FRIEND_PROFILE_HEADER_TITLE"}};

}  // namespace

// --- screens ---

std::string FriendVariant::TitleOf(Page page) const {
    return Event() ? pageRows[int(page)].eventTitle : pageRows[int(page)].title;
}

// For Page::Search this opens "FriendSearchScene", or "EventScenarioEventFriendSearchScene" in the
// event. The function captures the finished name and not the variant, so it may outlive it.
std::function<void()> FriendVariant::WayTo(Page page) const {
    std::string prefix = Event() ? "EventScenarioEvent" : "";
    return [scene = prefix + pageRows[int(page)].scene] { OpenScene(scene); };
}

void FriendVariant::ShowProfile(const std::string& code, Page backPage) const {
    OpenProfile(code, WayTo(backPage), Event() ? ProfileKind::ScenarioEvent : ProfileKind::Main);
}

// --- the server ---

JsonValue::Object FriendVariant::WithEventCode(JsonValue::Object parameters) const {
    // Every request made through this class passes here, so callers need not add event_cd
    // themselves.
    if (Event()) parameters.emplace_back("event_cd", Event()->EventCode());
    return parameters;
}

User FriendVariant::Request(const std::string& action, JsonValue::Object parameters) const {
    return User(Action(action), WithEventCode(std::move(parameters)));
}

void FriendVariant::AddTo(ScreenPlan& plan, const std::string& action, JsonValue::Object parameters) const {
    plan.User(Action(action), WithEventCode(std::move(parameters)));
}

// Takes its arguments by value, because the routine may still be waiting when the caller's
// temporaries are gone.
Routine<Json> FriendVariant::Fetch(std::string action, JsonValue::Object parameters) const {
    Replies replies = co_await Send(Request(action, std::move(parameters)), OnStatus(Errors()));
    if (!replies) co_await EndRoutine();
    // The reply is filed under the name that was sent, so the prefix is needed here too:
    // "friend/search" becomes "event/friend/search".
    co_return replies[Action(action)];
}

void FriendVariant::AddListTo(ScreenPlan& plan, FriendKey key) const {
    AddTo(plan, "friend/list", {{"friend_key", int(key)}});
}

std::vector<Friend> FriendVariant::ListOf(const Replies& replies) const {
    return replies.As<FriendListModel>(Action("friend/list")).friend_list;
}

void FriendVariant::AddLimitTo(ScreenPlan& plan) const {
    if (Event()) AddTo(plan, "user/status");
}

// The main game asks nothing and answers 50. In the event the plan must have gone through
// AddLimitTo first.
int FriendVariant::LimitOf(const Replies& replies) const {
    if (!Event()) return MaxFriendCount;
    return replies.As<scenario::UserStatus>(ActionNames::EventUserStatus).friend_count_max;
}

JsonValue::Object FriendVariant::StatusOf(const std::string& code, bool isProfile) const {
    JsonValue::Object parameters{{"friend_search_code", code}};
    // The main game sends 0 for a profile and 1 for a search; in the event isProfile has no
    // effect.
    if (!Event()) parameters.emplace_back("user_status_type", isProfile ? 0 : 1);
    return parameters;
}

// --- texts ---

PlayerDialog::Who FriendVariant::WithFigures(const Friend& player) const {
    PlayerDialog::Who who{player.friend_search_code, player.nickname};
    PlayerDialog::Fact charm{"FRIEND_PROFILE_CHARM", WithCommas(player.avatar_point)};
    if (Event()) {
        who.facts = {{"SCENARIO_EVENT_EVENT_PARAMETER", WithCommas(player.event_point)}, charm};
    } else {
        who.facts = {{"FRIEND_PROFILE_PARTNER_NAME", player.FilterdName()},
                     charm,
                     {"FRIEND_PROFILE_FRIENDSHIP", WithCommas(player.minigame_point)}};
    }
    return who;
}

PlayerDialog::Who FriendVariant::WithLine(const Friend& player) const {
    return {.friend_search_code = player.friend_search_code,
            .nickname = player.nickname,
            .facts = {{"FRIEND_PROFILE_PARTNER_NAME", player.FilterdName()}},
            .line = LineOf(player)};
}

std::string FriendVariant::LineOf(const Friend& player) const {
    if (!Event()) return player.introduction;
    // Both numbers are grouped by thousands and padded to 14 places, so that they line up from row
    // to row: 1234567 becomes "1,234,567" with five spaces before it.
    return Localize("SCENARIO_EVENT_FRIENDLIST_CELL_EVENT_POINT_AVATAR_POINT_FORMAT",
                    Format("{0,14:#,0}", player.event_point), Format("{0,14:#,0}", player.avatar_point));
}

// Gives an array of objects with one code each; no players give an empty array.
JsonValue FriendListOf(const std::vector<Friend>& players) {
    JsonValue list = JsonValue::Array();
    for (const Friend& player : players) list.Add({{"friend_search_code", player.friend_search_code}});
    return list;
}

std::string DateTimeFormat(int64_t timestamp) {
    DateTime local = UnixTime::FromUnixTime(timestamp);
    // D2 pads to at least two digits, so a four-digit year stays whole: 2024-03-07 09:05.
    return Format("{0:D2}-{1:D2}-{2:D2} {3:D2}:{4:D2}", local.year, local.month, local.day, local.hour,
                  local.minute);
}

}  // namespace rosarium::friends
