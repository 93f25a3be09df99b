#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "assets/sound/Voice.h"
#include "core/net/Masters.h"

namespace rosarium {

struct CharaMst {
    static constexpr auto action = "chara/mst";

    static constexpr auto COMMON_CHARA_CD = "1001";  // the route that belongs to nobody
    static constexpr auto AllCharas = "0";           // in filters, and for a code that the master lacks

    struct Line {
        std::string text;
        std::string sheet;
        std::string voice_cd;

        Voice ToVoice() const { return {.Code = voice_cd, .Sheet = sheet, .MessageText = text}; }

        void Read(Fields& fields) { fields.Optional(NAMED(text, sheet, voice_cd)); }
    };
    // What the choice of a partner shows of him.
    struct Selection {
        struct Peeping {
            std::string ticket_cd;

            void Read(Fields& fields) { fields.Optional(NAMED(ticket_cd)); }
        };

        std::vector<Line> voice_list;  // samples
        Line selected_voice;           // when he has been chosen
        Peeping peeping;               // a glimpse of his story

        void Read(Fields& fields) { fields.Optional(NAMED(voice_list, selected_voice, peeping)); }
    };

    std::string chara_cd;
    std::string original_chara_cd;  // whose route he continues, in a first season his own code
    int32_t season = 0;
    int64_t start = 0;  // listed from then on, 0: never
    int64_t story_start = 0;
    bool voice_added_flg = false;
    std::string chara_name;
    std::string chara_fullname;
    std::string description;
    std::string attribute;
    std::string ad_token;
    Selection select;

    const std::string& Code() const { return chara_cd; }

    void Read(Fields& fields) {
        fields.Optional(NAMED(chara_cd, original_chara_cd, season, start, story_start, voice_added_flg));
        fields.Optional(NAMED(chara_name, chara_fullname, description, attribute, ad_token, select));
    }
};

// Questions to the loaded master.
namespace CharaMstExtension {

std::string GetOriginalCharaCd(std::string_view charaCd);
// He is of a later season, and not of the common route.
bool IsCharaSeason2(std::string_view charaCd);
// All seasons of one character, the first first; only AllCharas when there are none.
std::vector<std::string> GetCharaCdList(std::string_view originalCharaCd);

}  // namespace CharaMstExtension

}  // namespace rosarium
