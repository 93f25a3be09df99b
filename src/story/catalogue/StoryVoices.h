/*
 * Names the sections of partner voices and, through GetVoiceInfo, turns a section into one voice
 * per character. The texts are the keys by which the lines are looked up, so each has to stay the
 * same wherever it is used.
 */
#pragma once

#include "assets/sound/HardCodedVoices.h"

namespace rosarium {

// What the partners say on the screens around their stories.
class StoryVoices : public HardCodedVoices {
  public:
    static constexpr const char* LetterWillNotClear = "not_satisfied";
    static constexpr const char* LetterWillClear = "satisfied";
    // These two bypass the rule of character plus digits: for character 1 they give 1930 and 1931.
    static constexpr const char* SpecialStoryWillNotClear = "special_story_not_satisfied";
    static constexpr const char* SpecialStoryWillClear = "special_story_satisfied";
    static constexpr const char* Outline = "outline";
    // Has no line by itself; "clear_a" gives character 3 the code "3117".
    static constexpr const char* RouteClear = "clear";  // with "_a" or "_b"
    static constexpr const char* BothRouteClear = "both_route";
    static constexpr const char* ParameterMissionStart = "parameter_mission_start";
    static constexpr const char* ParameterMissionClear = "parameter_mission_clear";
    static constexpr const char* AvatarMissionStart = "avatar_mission_start";
    static constexpr const char* AvatarMissionClear = "avatar_mission_clear";
    static constexpr const char* PremiumStoryComplete = "premium_story_complete";
    static constexpr const char* ParameterGain = "parameter_gain";
    static constexpr const char* PovComplete = "pov_complete";
    static constexpr const char* ARoutePovComplete = "a_route_complete";
    static constexpr const char* BRoutePovComplete = "b_route_complete";

    using HardCodedVoices::HardCodedVoices;

  protected:
    // Characters come in order from 1 to 15; an unknown section gives an empty list.
    std::vector<VoiceInfo> GetVoiceInfo(const std::string& section) const override;
};

}  // namespace rosarium
