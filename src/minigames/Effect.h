#pragma once

#include <map>
#include <string>
#include <vector>

#include "assets/sound/Voice.h"
#include "core/net/MasterTable.h"
#include "foundations/Record.h"
#include "minigames/Models.h"

namespace rosarium::minigames {

// What a character says around a play, and where.
struct EffectEntry {
    int64_t start = 0;
    int64_t end = 0;  // 0: for ever
    std::string voice_cd1, voice_cd2;
    std::string background_img;
    Voice win, draw;

    void Read(Fields& fields);
};

// A row for each character, under his code.
struct EffectMst {
    static constexpr auto action = "minigame/effect";
    using Pairings = std::map<std::string, std::vector<EffectEntry>>;  // by the other one's code

    Pairings withFriend;  // the sub-partner
    Pairings withRival;   // the rival's partner
    std::vector<EffectEntry> alone;

    void Read(Fields& fields) { fields.Optional("friend, rival, none", withFriend, withRival, alone); }
};

struct EffectBonusMst {
    static constexpr auto action = "minigame/effectbonus";

    std::string start_voice_cd, action_voice_cd;
    std::string background_img;
    Voice win;

    void Read(Fields& fields);
};

// The show of one play. A voice's cue also names the picture with its words; what is empty is left out.
struct Effect {
    std::string MainCutinFilename, SubCutinFilename;  // characters' codes
    std::string MainCutinVoicename, SubCutinVoicename;
    std::string BackgroundImageName;
    Voice Win, Draw;

    // For a pairing with the sub-partner if there is one, else with the rival's partner, else for each alone.
    static Effect Choose(const MasterTable<EffectMst>& master, const Player& player, const Player& rival,
                         int64_t now);
    static Effect OfBonus(const EffectBonusMst& row, const Player& player);
};

}  // namespace rosarium::minigames
