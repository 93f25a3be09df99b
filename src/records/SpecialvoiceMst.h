#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/sound/Voice.h"
#include "core/net/Masters.h"

namespace rosarium {

// A line that the player can collect.
struct SpecialvoiceMst {
    static constexpr auto action = "specialvoice/mst";

    std::string special_voice_cd;
    std::string voice_cd;
    std::string sheet;
    std::string chara_cd;
    std::string message_text;
    std::string message_text_origin;  // with its line breaks, for the collection
    std::string get_situation;

    const std::string& Code() const { return special_voice_cd; }
    Voice Line() const { return {voice_cd, sheet, chara_cd, message_text}; }

    void Read(Fields& fields) {
        fields.Optional(NAMED(special_voice_cd, voice_cd, sheet, chara_cd, message_text));
        fields.Optional(NAMED(message_text_origin, get_situation));
    }
};

// "special_voice_list" of "specialvoice/list"
struct SpecialvoiceList {
    std::string special_voice_cd;
    int32_t read_flg = 0;  // 1: heard
    int64_t get_date = 0;

    void Read(Fields& fields) { fields.Optional(NAMED(special_voice_cd, read_flg, get_date)); }
};

// A voice that the player has received, with what the master knows of it.
struct SpecialVoice {
    SpecialvoiceMst master;
    int64_t getDate = 0;
    bool isNew = false;
};
// Leaves out what the loaded master does not know.
std::vector<SpecialVoice> JoinSpecialVoices(const std::vector<SpecialvoiceList>& received);

}  // namespace rosarium
