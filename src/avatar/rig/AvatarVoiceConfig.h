#pragma once

#include <string_view>

#include "assets/sound/HardCodedVoices.h"

namespace rosarium {

// What the characters say about dressing. A line's code is the character's number and three digits.
namespace AvatarVoiceConfig {

constexpr auto Sheet = "VOICE_AVATAR";  // of all of them, whatever the master says

// One of his lines about that avatar type, or about any when it is empty. None when he has none.
Option<Voice> Pick(const VoiceMaster& voices, std::string_view charaCd, std::string_view avatarType = {});

}  // namespace AvatarVoiceConfig

// What they say when she has bought something, or has changed for a mission.
class AvatarMissionHardCodedVoices : public HardCodedVoices {
  public:
    static constexpr auto Buy = "shop";
    static constexpr auto AvatarChanged = "avatar_changed";

    using HardCodedVoices::HardCodedVoices;

  protected:
    std::vector<VoiceInfo> GetVoiceInfo(const std::string& section) const override;
};

}  // namespace rosarium
