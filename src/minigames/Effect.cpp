/*
 * Draws at random the voices, words and background that go with a play, from master rows kept by
 * character code. Entries outside their period are dropped before one is sampled. Choose goes
 * through the Draw helpers from the most particular match to the most general, while OfBonus takes
 * a bonus row as it stands, with no draw and no period. The result holds its own copies of names
 * and cues, so it can outlive the tables.
 */
#include "minigames/Effect.h"

#include "foundations/Period.h"
#include "foundations/Random.h"

namespace rosarium::minigames {
namespace {

// Both kinds of row name the winning line alike. The names in the list must stand in the same
// order as the targets.
void ReadWinLine(Fields& fields, Voice& win) {
    fields.Optional("win_text, win_voice_sheet, win_voice_cd", win.MessageText, win.Sheet, win.Code);
}

// The list comes by value because entries are erased from it; the master's own list stays whole
// for the next draw.
Option<EffectEntry> DrawValid(std::vector<EffectEntry> entries, int64_t now) {
    std::erase_if(entries, [now](const EffectEntry& entry) {
        return !InPeriod(now, entry.start, entry.end, PeriodEnd::OutsideOrNone);
    });
    if (entries.empty()) return {};
    return *Sample(entries);
}

Option<EffectEntry> DrawPairing(const EffectMst::Pairings& pairings, const Card& other, int64_t now) {
    auto found = pairings.find(other.CharaCode);
    // An empty card gives no pairing, even if the map has a row under its code.
    if (other.IsEmptyCard() || found == pairings.end()) return {};
    return DrawValid(found->second, now);
}

// Lines that have run out are better than none.
EffectEntry DrawAlone(Option<const EffectMst&> row, int64_t now) {
    if (!row || row->alone.empty()) return {};
    return DrawValid(row->alone, now).GetOrElse(*Sample(row->alone));
}

}  // namespace

void EffectEntry::Read(Fields& fields) {
    fields.Optional(NAMED(start, end, voice_cd1, voice_cd2, background_img));
    fields.Optional("draw_text, draw_voice_sheet, draw_voice_cd", draw.MessageText, draw.Sheet, draw.Code);
    ReadWinLine(fields, win);
}

void EffectBonusMst::Read(Fields& fields) {
    fields.Optional(NAMED(start_voice_cd, action_voice_cd, background_img));
    ReadWinLine(fields, win);
}

Effect Effect::Choose(const MasterTable<EffectMst>& master, const Player& player, const Player& rival,
                      int64_t now) {
    auto with = [&](const EffectEntry& entry, const Card& second, const std::string& secondVoice) {
        return Effect{.MainCutinFilename = player.PartnerCard.CharaCode,
                      .SubCutinFilename = second.CharaCode,
                      .MainCutinVoicename = entry.voice_cd1,
                      .SubCutinVoicename = secondVoice,
                      .BackgroundImageName = entry.background_img,
                      .Win = entry.win,
                      .Draw = entry.draw};
    };

    auto row = master.Find(player.PartnerCard.CharaCode);
    if (row) {
        // A pairing whose entries have all run out counts as no pairing, and the search goes on.
        if (auto entry = DrawPairing(row->withFriend, player.SubPartnerCard, now))
            return with(*entry, player.SubPartnerCard, entry->voice_cd2);
        if (auto entry = DrawPairing(row->withRival, rival.PartnerCard, now))
            return with(*entry, rival.PartnerCard, entry->voice_cd2);
    }
    // With no pairing each character says the first voice of an entry from his own row. A missing
    // row gives empty names.
    EffectEntry second = DrawAlone(master.Find(rival.PartnerCard.CharaCode), now);
    return with(DrawAlone(row, now), rival.PartnerCard, second.voice_cd1);
}

Effect Effect::OfBonus(const EffectBonusMst& row, const Player& player) {
    return {.MainCutinFilename = player.PartnerCard.CharaCode,
            .MainCutinVoicename = row.start_voice_cd,
            .SubCutinVoicename = row.action_voice_cd,
            .BackgroundImageName = row.background_img,
            .Win = row.win};
}

}  // namespace rosarium::minigames
