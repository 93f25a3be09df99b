#pragma once

#include <string>
#include <vector>

#include "assets/sound/Voice.h"
#include "core/net/Call.h"

namespace rosarium {

// All lines of the game: the master "voice/mst".
class VoiceMaster {
  public:
    VoiceMaster() = default;
    explicit VoiceMaster(Json voices) : _voices(std::move(voices)) {}

    Option<Voice> Find(std::string_view voiceCode) const { return _voices[voiceCode].As<Voice>(); }

  private:
    Json _voices;
};

// Which line a character has for each section of the screens: the master "chara/voice".
class CharaVoice {
  public:
    CharaVoice() = default;
    explicit CharaVoice(const Json& list)
        : _voiceList(list.As<std::vector<Line>>().GetOrElse(std::vector<Line>())) {}

    Option<Voice> FindVoice(std::string_view section, std::string_view charaCode) const;

  private:
    struct Line {
        std::string section;
        Voice voice;
        void Read(Fields& fields);
    };
    std::vector<Line> _voiceList;
};

struct VoiceInfo {
    std::string Key;  // a character
    std::string VoiceCode;
};

// Finds what a character says to a section of a screen. What the server lists for him goes first; behind it
// stands the screen's own table, which a subclass brings.
class HardCodedVoices {
  public:
    // Without these masters there is nothing to find.
    static Actions Masters() { return Master("voice/mst").And("chara/voice"); }

    explicit HardCodedVoices(const Replies& replies = {})
        : _voiceMaster(replies["voice/mst"]), _charaVoice(replies["chara/voice"]) {}
    virtual ~HardCodedVoices() = default;

    // A later variant of a character finds what the original one has in the table.
    Option<Voice> Find(const std::string& section, std::string_view originalCharaCode,
                       std::string_view charaCode) const;
    Option<Voice> FindByCode(std::string_view voiceCode) const { return _voiceMaster.Find(voiceCode); }

  protected:
    virtual std::vector<VoiceInfo> GetVoiceInfo(const std::string& section) const = 0;
    // What the server calls it.
    virtual std::string ConvertVoiceSection(const std::string& section) const { return section; }

  private:
    VoiceMaster _voiceMaster;
    CharaVoice _charaVoice;
};

}  // namespace rosarium
