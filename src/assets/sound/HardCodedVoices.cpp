/*
 * Finds a character's voice line in two steps: first in the server's list, then in the subclass's
 * own table, whose voice code is resolved through the master of all lines.
 */
#include "assets/sound/HardCodedVoices.h"

#include <algorithm>

namespace rosarium {

void CharaVoice::Line::Read(Fields& fields) {
    fields.Optional("section, chara_cd, sheet, voice_cd, text", section, voice.CharaCode, voice.Sheet,
                    voice.Code, voice.MessageText);
}

Option<Voice> CharaVoice::FindVoice(std::string_view section, std::string_view charaCode) const {
    auto found = std::ranges::find_if(_voiceList, [&](const Line& line) {
        return line.section == section && line.voice.CharaCode == charaCode;
    });
    if (found == _voiceList.end()) return {};
    return found->voice;
}

Option<Voice> HardCodedVoices::Find(const std::string& section, std::string_view originalCharaCode,
                                    std::string_view charaCode) const {
    // The list is asked with the converted section and the variant's own code, the table below
    // with the plain section and the original code.
    if (auto voice = _charaVoice.FindVoice(ConvertVoiceSection(section), charaCode)) return voice;
    std::vector<VoiceInfo> table = GetVoiceInfo(section);
    auto info = std::ranges::find(table, originalCharaCode, &VoiceInfo::Key);
    return info == table.end() ? Option<Voice>() : _voiceMaster.Find(info->VoiceCode);
}

}  // namespace rosarium
