/*
 * Holds a letter's master row and the player's record of having received it; letter_cd of the
 * second matches cd of the first, which is how Letter joins them.
 */
#pragma once

#include <cstdint>
#include <string>

#include "core/net/Masters.h"

namespace rosarium {

struct LetterMst {
    static constexpr auto action = "letter/mst";

    // Must stay the first field: for a code without a row, Letter builds
    // LetterMst{owned.letter_cd}, which fills whichever member comes first.
    std::string cd;
    std::string chara_cd;
    std::string title;
    std::string text;  // may hold %NAME% or %name%
    std::string get_situation;
    int64_t event_flg = 0;
    int64_t voice_flg = 0;
    std::string voice_cd;
    std::string voice_sheet;
    int64_t start = 0;
    int64_t end = 0;

    const std::string& Code() const { return cd; }
    bool EventFlag() const { return event_flg == 1; }
    bool VoiceFlag() const { return voice_flg == 1; }

    void Read(Fields& fields) {
        fields.Optional(NAMED(cd, chara_cd, title, text, get_situation, event_flg, voice_flg, voice_cd));
        fields.Optional(NAMED(voice_sheet, start, end));
    }
};

// "letter_list" of "letter/list"
struct OwnedLetter {
    int64_t user_letter_id = 0;
    std::string letter_cd;
    int64_t read_flg = 0;
    int64_t receipt_date = 0;

    void Read(Fields& fields) { fields.Optional(NAMED(user_letter_id, letter_cd, read_flg, receipt_date)); }
};

}  // namespace rosarium
