#include "core/services/SharedRecords.h"

namespace rosarium {

std::vector<SpecialVoice> JoinSpecialVoices(const std::vector<SpecialvoiceList>& received,
                                            const Table<&SpecialvoiceMst::SpecialVoiceCd>& master) {
    std::vector<SpecialVoice> voices;
    for (const SpecialvoiceList& voice : received) {
        if (auto row = master.Find(voice.SpecialVoiceCd))
            voices.push_back({*row, voice.GetDate, voice.ReadFlg != 1});
    }
    return voices;
}

}  // namespace rosarium
