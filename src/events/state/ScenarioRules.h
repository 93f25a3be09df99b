#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/scene/Routine.h"
#include "events/state/ScenarioEvent.h"
#include "events/state/ScenarioStatus.h"
#include "events/state/ScenarioStory.h"

// What follows from a scenario event and the player's standing in it.
namespace rosarium::scenario {

// Names are empty where the event has none.
std::string GetRouteName(const ScenarioEvent& event, const std::string& routeCode);
std::string GetRouteEndName(const ScenarioEvent& event, std::string_view routeCode,
                            std::string_view routeType);
std::string CurrentRouteEndName(const ScenarioEvent& event, const UserStatus& status);
std::string ToEndNameString(const ScenarioEvent& event, const ScenarioEvent::Chapter& chapter,
                            std::string_view forceRouteType = {});

// The secret end opens when both other endings of the player's route have been read, if it has one.
bool IsOpenRouteEndC(const ScenarioEvent& event, const UserStatus& status, const StoryList& stories);
std::span<const ScenarioEvent::Chapter> CurrentStoryChapters(const ScenarioEvent& event,
                                                             const UserStatus& status);
Option<const ScenarioEvent::Chapter&> CurrentStoryChapter(const ScenarioEvent& event,
                                                          const UserStatus& status);

// These ask the server. When it refuses, a notice leads on and they give none, or false.
Routine<Option<UserStatus>> EntryCheck(std::string eventCode);
Routine<bool> EntryRequest(std::string eventCode);

}  // namespace rosarium::scenario
