#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "events/state/EventFamily.h"
#include "foundations/Flag.h"
#include "foundations/Record.h"

namespace rosarium {

// The music of a screen of an event.
struct Bgm {
    std::string scene;  // "Scene:State"
    std::string sound_cd;
    std::string sheet;
    Flag restart_flg;

    std::string SoundName() const { return sheet + "/" + sound_cd; }
    void Read(Fields& fields) { fields.Optional(NAMED(scene, sound_cd, sheet, restart_flg)); }
};

enum class FeverType { None, Story, Minigame, MinigameAndStory };

// A time in which an event pays more.
struct Fever {
    std::string event_cd;
    std::string fever_cd;
    std::string fever_type;
    std::string fever_text;
    int64_t started_at = 0;
    int64_t ended_at = 0;
    bool is_user_fever = false;

    // In the scenario event.
    float fever_grant_gold = 0;
    float fever_grant_parameter = 0;
    int64_t chara_select_fever_time = 0;
    int32_t order_no = 0;

    // In the other two.
    FeverType type = FeverType::None;
    float coefficient_minigame = 0;
    float coefficient_story = 0;

    bool isActive(int64_t now) const;
    bool IsForAll() const { return fever_type == "all"; }
    float Coefficient(FeverType of) const {
        return of == FeverType::Story ? coefficient_story : coefficient_minigame;
    }
    void Read(Fields& fields);
};

// What the events of all three families have.
struct EventRecord {
    EventFamily family = EventFamily::Scenario;
    std::string event_cd;
    std::string title;
    std::string combinedsale_cd;
    std::string prologue_ticket_cd;
    int64_t started_at = 0;
    int64_t ended_at = 0;
    int64_t ranking_started_at = 0;
    int64_t ranking_ended_at = 0;
    bool revival_flg = false;  // it has run before
    std::vector<Fever> fever_list;
    std::vector<Bgm> bgm_list;

    const std::string& Code() const { return event_cd; }
    bool isActive(int64_t now) const;
    Option<const Bgm&> FindBgm(std::string_view sceneName, std::string_view state) const;
    // A fever of the list as one player holds it, for a time of her own. None when the list lacks the code.
    Option<Fever> PrivateFever(const std::string& feverCode, int64_t start, int64_t end) const;

  protected:
    void Read(Fields& fields, EventFamily of);
};

}  // namespace rosarium
