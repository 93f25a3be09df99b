#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "assets/sound/Voice.h"
#include "events/state/ScenarioEvent.h"
#include "events/state/ScenarioStatus.h"

// What the event's characters say outside its stories.
namespace rosarium::scenario {

namespace VoiceIdentification {

constexpr std::string_view TIMING_CHAPTER_1 = "chp_1", TIMING_CHAPTER_2 = "chp_2", TIMING_CHAPTER_3 = "chp_3";
constexpr std::string_view TIMING_MISSION_OPEN = "mission_open", TIMING_MISSION_CLEAR = "mission_clear";
constexpr std::string_view TIMING_STORY_CLEAR = "end";
constexpr std::string_view TIMING_ROUTE_SELECT = "route_select";
constexpr std::string_view TIMING_ROUTE_SELECT_MODAL = "route_select_modal";

// Of the chapter that she reads; empty when that is none of the three.
std::string_view ChapterTiming(const UserStatus& status);

std::vector<Voice> VoicesOf(const ScenarioEvent::EventChara& chara, std::string_view timing);

// Without a character's code, those of her partner; until the route branches, its characters take turns.
std::vector<Voice> FindAllVoicesByTiming(const ScenarioEvent& event, const UserStatus& status,
                                         std::string_view timing, const std::string& charaCode = {});
Option<Voice> FindVoiceByTiming(const ScenarioEvent& event, const UserStatus& status, std::string_view timing,
                                const std::string& charaCode = {});

// Any line of any character of that route.
Option<Voice> RandomRouteVoice(const ScenarioEvent& event, const std::string& routeCode,
                               std::string_view timing);

}  // namespace VoiceIdentification

// The lines of one screen: where there are several, none comes twice in a row.
class VoiceController {
  public:
    Option<Voice> SelectVoice(const ScenarioEvent& event, const UserStatus& status, std::string_view timing);

  private:
    std::string _prevVoice;
};

}  // namespace rosarium::scenario
