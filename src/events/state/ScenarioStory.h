#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "events/state/ScenarioEvent.h"
#include "foundations/Flag.h"
#include "foundations/Record.h"

// What the server says of the player's way through the stories of a scenario event.
namespace rosarium::scenario {

namespace StoryConfig {
constexpr std::string_view MissionGroupCodeLoveMission = "119";
constexpr std::string_view MissionGroupCodeSelectRouteMission = "117";
// The types of the bonuses for an ending, in the order in which they are shown.
constexpr std::string_view ClearBonusDisplayPriority[] = {
    BonusType::BonusTypeFirstEndClear,           BonusType::BonusTypeAllPremiereClear,
    BonusType::BonusTypeAllSweetClear,           BonusType::BonusTypeAllEndClear,
    BonusType::BonusTypeEarlyClearGold,          BonusType::BonusTypeEarlyClearSilver,
    BonusType::BonusTypeEarlyAllPremierEndClear, BonusType::BonusTypeEarlyAllSweetEndClear,
    BonusType::BonusTypeEarlyAllEndClear,
};
}  // namespace StoryConfig

// "event/story/valid"
struct StoryValid {
    Flag readable_flg;

    void Read(Fields& fields) { fields.Optional(NAMED(readable_flg)); }
};

// "event/story/nextticket"
struct StoryNextticket {
    std::string ticket_cd, mission_cd, mission_group_cd;
    int32_t required_a_parameter = 0, required_b_parameter = 0, required_c_parameter = 0;
    std::string next_chapter_cd;
    int32_t next_chapter_order_no = 0;

    void Read(Fields& fields);
};

// "event/story/list"
struct StoryList {
    struct ClearChara {
        std::string event_chara_cd, event_route_cd;
        std::string route;  // the ending

        void Read(Fields& fields) { fields.Optional(NAMED(event_chara_cd, event_route_cd, route)); }
    };
    std::string chara_cd, chapter_cd, ticket_cd, mission_cd;
    int32_t ticket_no = 0;
    std::vector<ClearChara> clear_chara_list;
    std::vector<std::string> clear_mission_list;
    Flag clear_a1_flg, clear_b1_flg, clear_c1_flg;

    bool IsCleared(std::string_view routeCode, std::string_view ending) const;
    void Read(Fields& fields);
};

// "event/story/completeticket"
struct StoryCompleteticket {
    int32_t chapter_order_no = 0, ticket_order_no = 0, last_ticket_order_no = 0;
    std::string mission_cd, mission_group_cd, next_ticket_cd;
    Flag route_end, first_chara_clear_flg;
    std::vector<std::string> route_clear_bonus;

    // The device keeps the last one while the player is at its mission, to show it when that is cleared.
    void Save(const std::string& eventRouteCode) const;
    static Option<StoryCompleteticket> Load(const std::string& eventRouteCode,
                                            const std::string& missionCode);
    void Read(Fields& fields);
};

}  // namespace rosarium::scenario
