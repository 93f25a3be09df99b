/*
 * Finds what characters say about dressing by joining a character's number and a three-digit
 * ending into a voice code. Pick draws one matching line from the voice master; GetVoiceInfo lists
 * one line for each selectable character.
 */
#include "avatar/rig/AvatarVoiceConfig.h"

#include <fmt/format.h>

#include "avatar/rig/AvatarConfig.h"
#include "foundations/Random.h"

namespace rosarium {

Option<Voice> AvatarVoiceConfig::Pick(const VoiceMaster& voices, std::string_view charaCd,
                                      std::string_view avatarType) {
    using namespace AvatarConfig;
    constexpr std::pair<std::string_view, int> AvatarVoiceLists[] = {
        {MyAvatarType, 122},      {MyAvatarType, 123},   {PartnerAvatarType, 124},
        {PartnerAvatarType, 125}, {RoomAvatarType, 126}, {RoomAvatarType, 127}};
    std::vector<Voice> his;
    for (auto [type, ending] : AvatarVoiceLists) {
        if (!avatarType.empty() && type != avatarType) continue;
        for (std::string_view character : SelectableCharaList) {
            // Character "1" with the ending 122 gives "1122". Codes that the master lacks are
            // passed over.
            Option<Voice> voice = voices.Find(fmt::format("{}{}", character, ending));
            // The row's own CharaCode decides whose line it is, not the number in the code.
            if (voice && voice->CharaCode == charaCd) his.push_back(*voice);
        }
    }
    for (Voice& voice : his) voice.Sheet = Sheet;
    return Sample(his).Map(std::identity());
}

std::vector<VoiceInfo> AvatarMissionHardCodedVoices::GetVoiceInfo(const std::string& section) const {
    std::vector<VoiceInfo> lines;
    // Any section but Buy gets the ending 109.
    for (std::string_view character : AvatarConfig::SelectableCharaList)
        lines.push_back({std::string(character), fmt::format("{}{}", character, section == Buy ? 128 : 109)});
    return lines;
}

}  // namespace rosarium
