/*
 * Joins received voices with their master rows in the order received; a read_flg other than 1
 * counts as new.
 */
#include "records/SpecialvoiceMst.h"

namespace rosarium {

std::vector<SpecialVoice> JoinSpecialVoices(const std::vector<SpecialvoiceList>& received) {
    std::vector<SpecialVoice> voices;
    for (const SpecialvoiceList& voice : received) {
        if (auto row = Masters::Find<SpecialvoiceMst>(voice.special_voice_cd))
            voices.push_back({*row, voice.get_date, voice.read_flg != 1});
    }
    return voices;
}

}  // namespace rosarium
