#include "story/catalogue/StoryVoices.h"

#include <fmt/format.h>

#include <iterator>
#include <map>

namespace rosarium {
namespace {

// A line's code is the character's with these digits behind it.
const std::map<std::string_view, int> lineOfSection{
    {StoryVoices::Outline, 101},
    {StoryVoices::PovComplete, 107},
    {StoryVoices::AvatarMissionStart, 108},
    {StoryVoices::AvatarMissionClear, 109},
    {StoryVoices::PremiumStoryComplete, 111},
    {StoryVoices::ParameterMissionStart, 112},
    {StoryVoices::ParameterMissionClear, 113},
    {StoryVoices::LetterWillNotClear, 114},
    {StoryVoices::LetterWillClear, 115},
    {StoryVoices::ParameterGain, 116},
    {"clear_a", 117},
    {StoryVoices::ARoutePovComplete, 118},
    {"clear_b", 119},
    {StoryVoices::BRoutePovComplete, 120},
    {StoryVoices::BothRouteClear, 121},
};

// The lines about secret stories follow no such rule. These are for too little love, from character 1 on;
// the next code is for enough.
constexpr int secretStoryLines[] = {1930, 2890,  3819,  400040, 5798,  6788,  7383, 8906,
                                    9955, 10620, 11708, 12587,  13642, 14600, 15392};

Option<std::string> VoiceCodeOf(const std::string& section, int character) {
    int secretStoryLine = secretStoryLines[character - 1];
    if (section == StoryVoices::SpecialStoryWillNotClear) return std::to_string(secretStoryLine);
    if (section == StoryVoices::SpecialStoryWillClear) return std::to_string(secretStoryLine + 1);
    return GetOption(lineOfSection, section).Map([&](int line) {
        return fmt::format("{}{}", character, line);
    });
}

}  // namespace

std::vector<VoiceInfo> StoryVoices::GetVoiceInfo(const std::string& section) const {
    std::vector<VoiceInfo> infos;
    for (int character = 1; character <= std::ssize(secretStoryLines); ++character)
        if (auto code = VoiceCodeOf(section, character)) infos.push_back({std::to_string(character), *code});
    return infos;
}

}  // namespace rosarium
