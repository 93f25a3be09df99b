/*
 * Works out route names, endings and the current chapter from an event's master data and the
 * player's status, and asks the server about her entry. The name functions come down to
 * GetRouteEndName, and the chapter functions start from CurrentStoryChapters, which picks the
 * story of her route. EntryCheck and EntryRequest also keep the entryCache of the
 * ScenarioEventManager in step with the server's replies.
 */
#include "events/state/ScenarioRules.h"

#include <algorithm>

#include "events/state/ActionNames.h"
#include "events/state/ErrorHandler.h"
#include "events/state/EventManager.h"
#include "events/state/Lookup.h"

namespace rosarium::scenario {

std::string GetRouteName(const ScenarioEvent& event, const std::string& routeCode) {
    return GetOption(event.route_name_list, routeCode).GetOrElse("");
}

std::string GetRouteEndName(const ScenarioEvent& event, std::string_view routeCode,
                            std::string_view routeType) {
    auto ending = FirstOption(event.end_name_list, [&](const ScenarioEvent::Endname& row) {
        return row.event_route_cd == routeCode && row.route_type == routeType;
    });
    return ending ? ending->end_name : "";
}

std::string CurrentRouteEndName(const ScenarioEvent& event, const UserStatus& status) {
    const std::string& type = status.route_type;
    // Any other value, such as the empty one before the branch, names no ending and gives an empty
    // text.
    bool isEnding =
        type == UserStatus::RouteTypeA || type == UserStatus::RouteTypeB || type == UserStatus::RouteTypeC;
    return isEnding ? GetRouteEndName(event, status.event_route_cd, type) : "";
}

std::string ToEndNameString(const ScenarioEvent& event, const ScenarioEvent::Chapter& chapter,
                            std::string_view forceRouteType) {
    // A forced type wins over the chapter's own: a chapter of type "a" with "c" forced gives the
    // name of the "c" ending of the same route.
    return GetRouteEndName(event, chapter.event_route_cd,
                           forceRouteType.empty() ? chapter.route_type : forceRouteType);
}

bool IsOpenRouteEndC(const ScenarioEvent& event, const UserStatus& status, const StoryList& stories) {
    const std::string& route = status.event_route_cd;
    auto isSecret = [](const auto& chapter) { return chapter.route_type == UserStatus::RouteTypeC; };
    // Two read endings are not enough: the route's story must also hold a chapter of the third
    // type, or there would be nothing to open.
    return !route.empty() && stories.IsCleared(route, UserStatus::RouteTypeA) &&
           stories.IsCleared(route, UserStatus::RouteTypeB) &&
           std::ranges::any_of(CurrentStoryChapters(event, status), isSecret);
}

std::span<const ScenarioEvent::Chapter> CurrentStoryChapters(const ScenarioEvent& event,
                                                             const UserStatus& status) {
    auto story = FirstWith(event.story_list, &ScenarioEvent::Story::event_route_cd, status.event_route_cd);
    if (!story) return {};
    // The span looks into the event's own list without copying, so the event has to stay alive and
    // unchanged while it is used.
    return story->chapter_list;
}

Option<const ScenarioEvent::Chapter&> CurrentStoryChapter(const ScenarioEvent& event,
                                                          const UserStatus& status) {
    // A player who has not begun any story stands at the first chapter. Numbers are compared as
    // text, so "3" finds story_num 3.
    std::string number = status.story_status == UserStatus::StoryStatusNotStory ? "1" : status.story_status;
    for (const ScenarioEvent::Chapter& chapter : CurrentStoryChapters(event, status)) {
        // Once she has branched, the number no longer counts and the first chapter of her
        // route_type is taken.
        bool isThere = status.IsBranched() ? chapter.route_type == status.route_type
                                           : std::to_string(chapter.story_num) == number;
        if (isThere) return chapter;
    }
    LOG_WARNING("current story chapter null!!");
    return {};
}

// The code is taken by value because the routine goes on after its first wait, when a caller's
// string might be gone.
Routine<Option<UserStatus>> EntryCheck(std::string eventCode) {
    Replies replies = co_await Call(User(ActionNames::EventUserStatus, {{"event_cd", eventCode}}),
                                    OnStatus(ErrorHandler::CommonHandler(EventFamily::Scenario)));
    // A refusal leaves the cache as it was, since it says nothing about her entry.
    if (!replies) co_return {};
    auto status = replies.As<UserStatus>(ActionNames::EventUserStatus);
    std::set<std::string>& entered = ScenarioEventManager::Instance().entryCache;
    // The reply counts in both directions: an event cached as entered is taken out again when the
    // server says otherwise.
    if (status.entry_flg)
        entered.insert(eventCode);
    else
        entered.erase(eventCode);
    co_return status;
}

Routine<bool> EntryRequest(std::string eventCode) {
    Replies replies = co_await Call(User(ActionNames::EventUserEntry, {{"event_cd", eventCode}}),
                                    OnStatus(ErrorHandler::CommonHandler(EventFamily::Scenario)));
    // Noted at once, so that the cache knows of the entry without another EntryCheck.
    if (replies) ScenarioEventManager::Instance().entryCache.insert(eventCode);
    co_return bool(replies);
}

}  // namespace rosarium::scenario
