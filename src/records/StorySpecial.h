#pragma once

#include <cstdint>
#include <string>

#include "assets/sound/Voice.h"
#include "core/net/Masters.h"

namespace rosarium {

// A story beside the chapters of a route.
struct StorySpecial {
    static constexpr auto action = "story/special";

    struct Line {
        int32_t visible = 0;
        std::string sheet;
        std::string voice_cd;
        std::string voice_text;

        Voice ToVoice() const { return {.Code = voice_cd, .Sheet = sheet, .MessageText = voice_text}; }

        void Read(Fields& fields) { fields.Optional(NAMED(visible, sheet, voice_cd, voice_text)); }
    };

    std::string special_story_cd;
    std::string chapter_cd;
    std::string ticket_cd;
    std::string chara_cd;
    std::string present_cd;
    std::string type;  // "prl", "prm", "epi", "his", "evt", "extra", "buy", or "nml": in no collection
    std::string title;
    std::string get_situation;
    int64_t started_at = 0;
    int64_t ended_at = 0;
    std::string route;  // "0", "a" or "b"
    Line voice;
    Line messages;  // the same, by its other name

    const std::string& Code() const { return special_story_cd; }
    const Line& VoiceInfo() const {
        return voice.voice_cd.empty() && voice.voice_text.empty() ? messages : voice;
    }

    void Read(Fields& fields) {
        fields.Optional(NAMED(special_story_cd, chapter_cd, ticket_cd, chara_cd, present_cd, type, title));
        fields.Optional(NAMED(get_situation, started_at, ended_at, route, voice, messages));
    }
};

// "story_list" of "story/listspecial"
struct OwnedStory {
    std::string special_story_cd;
    int64_t read_flg = 0;

    void Read(Fields& fields) { fields.Optional(NAMED(special_story_cd, read_flg)); }
};

}  // namespace rosarium
