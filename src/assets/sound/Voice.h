#pragma once

#include <string>

#include "assets/sound/ISoundSubSystem.h"
#include "foundations/Option.h"
#include "foundations/Record.h"

namespace rosarium {

// A character's line: its sound, and its text. Speak.h says one.
struct Voice {
    std::string Code;
    std::string Sheet;
    std::string CharaCode;
    std::string MessageText;

    void Read(Fields& fields) {
        fields.Optional("voice_cd, sheet, chara_cd, message_text", Code, Sheet, CharaCode, MessageText);
    }

    std::string SoundName() const { return Sheet + "/" + Code; }
    void Play(Option<SoundFadeSetting> fade = {}) const;
    void Stop() const;
    // Whether anybody speaks, with this line or another.
    static bool IsPlaying();
};

}  // namespace rosarium
