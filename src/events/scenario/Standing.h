#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/net/Call.h"
#include "events/scenario/EventBackdrop.h"
#include "events/state/ScenarioEvent.h"
#include "events/state/ScenarioStatus.h"
#include "events/state/ScenarioStory.h"

namespace rosarium::scenario {

inline constexpr std::array<const char*, 3> Endings{UserStatus::RouteTypeA, UserStatus::RouteTypeB,
                                                    UserStatus::RouteTypeC};
inline constexpr size_t SecretEnding = 2;  // its place among them

// Where the player stands in the event's story: those of its three records that were asked for.
struct Standing {
    UserStatus eventStatus;
    StoryList storyList;
    StoryNextticket nextticket;

    Standing() = default;
    explicit Standing(const Replies& replies);

    const std::string& Route() const { return eventStatus.event_route_cd; }
    // The love that she lacks for an ending of the pending route mission.
    int64_t LackFor(std::string_view ending) const;
};

// The parameters of "event/story/list"; without a route it tells of her own.
JsonValue::Object StoryListParameters(const std::string& eventCode, const std::string& routeCode);

// One character for each route, in the order in which they are offered.
std::vector<ScenarioEvent::EventChara> RoutesOf(const ScenarioEvent& event);
EventBackdrop::Partners PartnersOf(const ScenarioEvent& event, const std::string& routeCode);

// How many of a route's three lamps are lit.
int LitLamps(const UserStatus& status);

// Whether this device has seen the lock of that route's secret end open.
bool IsSecretEndAnnounced(const ScenarioEvent& event, const std::string& routeCode);
void MarkSecretEndAnnounced(const ScenarioEvent& event, const std::string& routeCode);

inline std::string RouteThumbnail(const std::string& routeCode) {
    return "common/routes/thumbnail/" + routeCode + ".png";
}
inline std::string EndingPreview(const std::string& missionCode, const std::string& ending) {
    return "common/missions/route/confirm/" + missionCode + "_" + ending + ".png";
}

}  // namespace rosarium::scenario
