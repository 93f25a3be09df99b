/*
 * Turns the server's replies and the event's record into what the scenario screens ask about the
 * player's progress. Standing copies three replies into plain records, from which the love still
 * lacking and the lit lamps are worked out. The other functions read the event's characters: one
 * for each route, the partners on a route, and the place under which a route's secret end is
 * remembered on the device.
 */
#include "events/scenario/Standing.h"

#include <algorithm>

#include "core/store/UserConfig.h"
#include "events/state/ActionNames.h"
#include "events/state/Lookup.h"

namespace rosarium::scenario {
namespace {

using EventChara = ScenarioEvent::EventChara;

// Characters of one route share the place of the first of them: with routes r1, r1, r2 the places
// are 0 for r1 and 2 for r2. An unknown route gives -1.
int PlaceOfRoute(const ScenarioEvent& event, const std::string& routeCode) {
    auto first = std::ranges::find(event.event_chara, routeCode, &EventChara::event_route_cd);
    return first == event.event_chara.end() ? -1 : int(first - event.event_chara.begin());
}

}  // namespace

// A reply that yields no record leaves a default one, so a screen may ask for only those it needs.
Standing::Standing(const Replies& replies)
    : eventStatus(replies[ActionNames::EventUserStatus].As<UserStatus>().GetOrElse(UserStatus())),
      storyList(replies[ActionNames::EventStoryList].As<StoryList>().GetOrElse(StoryList())),
      nextticket(
          replies[ActionNames::EventStoryNextticket].As<StoryNextticket>().GetOrElse(StoryNextticket())) {}

int64_t Standing::LackFor(std::string_view ending) const {
    // Starts from the requirement of the third ending, which stays for any ending other than A or
    // B. If 500 is required, 320 points lack 180, and 600 points lack 0.
    int64_t required = nextticket.required_c_parameter;
    if (ending == UserStatus::RouteTypeA) required = nextticket.required_a_parameter;
    if (ending == UserStatus::RouteTypeB) required = nextticket.required_b_parameter;
    return std::max<int64_t>(required - eventStatus.event_p, 0);
}

JsonValue::Object StoryListParameters(const std::string& eventCode, const std::string& routeCode) {
    JsonValue::Object asked{{"event_cd", eventCode}};
    // Without a route the parameter is left out altogether, not sent empty.
    if (!routeCode.empty()) asked.emplace_back("event_route_cd", routeCode);
    return asked;
}

std::vector<EventChara> RoutesOf(const ScenarioEvent& event) {
    std::vector<EventChara> ordered = event.event_chara, routes;
    // Sorts a copy, and stably: characters with the same order number keep the order of the
    // event's record, so the same one stands for the route each time.
    std::ranges::stable_sort(ordered, {}, &EventChara::chara_order_no);
    for (const EventChara& chara : ordered) {
        // Only the first character of a route is kept. Sorted as r2, r1, r2, the list becomes r2,
        // r1.
        if (!FirstWith(routes, &EventChara::event_route_cd, chara.event_route_cd)) routes.push_back(chara);
    }
    return routes;
}

EventBackdrop::Partners PartnersOf(const ScenarioEvent& event, const std::string& routeCode) {
    EventBackdrop::Partners partners;
    for (const EventChara& chara : AllWith(event.event_chara, &EventChara::event_route_cd, routeCode))
        partners.push_back({chara.base_no, chara.face_type});
    return partners;
}

int LitLamps(const UserStatus& status) {
    if (status.story_status == "3") return 3;
    // Any status other than "2" or "3" still lights the first lamp, so the result is never 0.
    return status.story_status == "2" ? 2 : 1;
}

bool IsSecretEndAnnounced(const ScenarioEvent& event, const std::string& routeCode) {
    return UserConfig::GetScenarioEventSecretEndIsOpen(PlaceOfRoute(event, routeCode));
}

void MarkSecretEndAnnounced(const ScenarioEvent& event, const std::string& routeCode) {
    UserConfig::SetScenarioEventSecretEndIsOpen(PlaceOfRoute(event, routeCode));
}

}  // namespace rosarium::scenario
