/*
 * Holds the master data of an event with stories: partners, routes and chapters, endings, bonuses,
 * missions, votes and epilogues. Read fills a ScenarioEvent as a whole, and the nested types each
 * read their own row. The rows refer to one another by code, not by pointer, chiefly by
 * event_route_cd, which links a story, its chapters and its endings. BonusFinder searches the
 * bonuses by the words listed in BonusType or by their own code.
 */
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "events/state/EventRecord.h"
#include "rewards/RewardLists.h"

namespace rosarium {

// Normal has to keep the value zero, since an event whose type word is not known falls back to it.
enum class ScenarioEventType { Normal, Birthday, Versus };

// An event with stories: the player chooses a partner, and reads his route to one of its endings.
// A row of the EventMst.
struct ScenarioEvent : EventRecord {
    static constexpr auto action = "event/mst";
    static constexpr auto list = "event_list";

    // A partner whom one can choose, and his route.
    struct EventChara {
        // A line the partner speaks: the voice, the sheet it is on, its timing and the text that
        // goes with it.
        struct Voice {
            std::string voice_cd, sheet, voice_timing, message_text;

            void Read(Fields& fields) { fields.Optional(NAMED(voice_cd, sheet, voice_timing, message_text)); }
        };
        std::string chara_cd, event_chara_cd, event_route_cd;
        std::string route_title, preview, prologue_ticket_cd;
        int32_t chara_order_no = 0;
        std::string base_no, face_type;
        std::vector<Voice> voice_list;

        void Read(Fields& fields);
    };

    // Before the route branches a chapter is found by its story_num, afterwards by its route_type
    // alone. A story therefore yields just the first chapter of a given route_type as the current
    // one.
    struct Chapter {
        struct Mission {
            std::string mission_type, mission_cd;
            int32_t order_no = 0;

            void Read(Fields& fields) { fields.Optional(NAMED(mission_type, mission_cd, order_no)); }
        };
        int32_t story_num = 0;
        // Stays at 5 when the row brings no count of its own.
        int32_t ticket_count = 5;
        std::string chara_cd, title, preview;
        std::string route_type;      // empty before the route branches, else its ending: "a", "b" or "c"
        // Filled by Story::Read, so that a chapter handed around without its story can still be
        // matched with an ending.
        std::string event_route_cd;  // of the story that holds it
        std::vector<Mission> mission;

        void Read(Fields& fields);
    };
    struct Story {
        std::string event_chara_cd, event_route_cd;
        std::vector<Chapter> chapter_list;

        void Read(Fields& fields);
    };

    // Its event_bonus_cd serves to find one row, while bonus_type may be shared by many.
    struct Bonus {
        std::string event_bonus_cd, bonus_name, detail_word;
        std::string bonus_type;  // one of BonusType
        std::string event_chara_cd, vote_chara_cd;
        int32_t order_no = 0;
        int32_t from = 0, to = 0;
        RewardLists rewards;

        void Read(Fields& fields);
    };

    // One mission can have several of these rows, so mission_cd is no unique key here.
    struct ParameterMission {
        std::string mission_cd, portrait_chara_cd;
        int32_t comp_terms = 0;

        void Read(Fields& fields) { fields.Optional(NAMED(mission_cd, comp_terms, portrait_chara_cd)); }
    };
    struct RouteMission {
        std::string mission_cd;
        int32_t route_a_parameter = 0, route_b_parameter = 0, route_c_parameter = 0;

        void Read(Fields& fields);
    };
    // An ending is known by event_route_cd and route_type together: each route can have its own
    // "a", "b" and "c".
    struct Endname {
        std::string event_chara_cd, event_route_cd, route_type, end_name;

        void Read(Fields& fields);
    };
    struct VoteChara {
        std::string vote_chara_cd, chara_cd, voice_cd, voice_sheet, message_text;

        void Read(Fields& fields);
    };

    // A story that is sold after a route's end.
    struct Epilog {
        std::string epilog_item_cd, chara_cd, event_chara_cd;
        std::string digest_ticket_cd, digest_chapter_cd, digest_preview;
        std::string ticket_cd, chapter_cd, preview;
        std::string shop_item_cd;
        int32_t point_price = 0;
        Flag purchased_only_flg;
        std::string present_item_cd, avatar_item_cd, special_story_cd, letter_cd, still_cd, special_voice_cd;
        int64_t started_at = 0, ended_at = 0;
        std::string base_no, face_type;

        void Read(Fields& fields);
    };
    // Has a start and an end of its own, apart from those that each Epilog in the list carries.
    struct EventEpilog {
        int64_t started_at = 0, ended_at = 0;
        std::vector<Epilog> epilog_list;

        void Read(Fields& fields);
    };

    // Within this struct the name means this member, not the enum EventType of the item events.
    ScenarioEventType EventType = ScenarioEventType::Normal;
    std::string minigame_reset_at;
    Flag epilog_flg;
    Flag vote_flg;
    std::vector<EventChara> event_chara;
    std::vector<Story> story_list;
    std::vector<Bonus> bonus_list;
    EventEpilog event_epilog;
    // Route names by route code; scenario::GetRouteName gives an empty name for a code that is not
    // in here.
    std::map<std::string, std::string> route_name_list;
    std::vector<Endname> end_name_list;
    std::vector<ParameterMission> event_parameter_mission;
    std::vector<RouteMission> event_route_mission;
    std::map<std::string, std::string> event_wording;
    // Empty unless vote_flg is set.
    std::vector<VoteChara> vote_chara_list;

    // The result refers into event_chara, so it must not outlive the event or a change of that
    // list.
    Option<const EventChara&> FindEventChara(std::string_view charaCode) const;
    std::vector<ParameterMission> FindParameterMissionMst(std::string_view missionCode) const;
    // Empty when the event has none for the key.
    std::string Wording(const std::string& key) const;
    // Takes no family, unlike the Read of ItemEvent, because these rows are read as Scenario in
    // any case.
    void Read(Fields& fields);
};

namespace BonusType {
// These words are compared letter by letter with bonus_type, so they have to be spelled as the
// master data has them. Some differ just in the order of letters, as "aeb" and "eab" do; a mix-up
// compiles and quietly finds other bonuses.
constexpr std::string_view BonusTypeFirstEntry = "feb";
constexpr std::string_view BonusTypeEntry = "eb";
constexpr std::string_view BonusTypeFirstEndClear = "1eb";
constexpr std::string_view BonusTypeAllEndClear = "aeb";
constexpr std::string_view BonusTypeEarlyAllEndClear = "eab";
constexpr std::string_view BonusTypeEarlyAllPremierEndClear = "eapb";
constexpr std::string_view BonusTypeEarlyAllSweetEndClear = "easb";
constexpr std::string_view BonusTypeEarlyAllSecretEndClear = "eascb";
constexpr std::string_view BonusTypeEarlyClearGold = "egb";
constexpr std::string_view BonusTypeEarlyClearSilver = "esb";
constexpr std::string_view BonusTypeAllPremiereClear = "peb";
constexpr std::string_view BonusTypeAllSweetClear = "seb";
constexpr std::string_view BonusTypeAllSecretClear = "sceb";
constexpr std::string_view BonusTypeRanking = "lrb";
constexpr std::string_view BonusTypeVoteRanking = "vrb";
constexpr std::string_view BonusTypeAllEpilogueItem = "aepi";
}  // namespace BonusType

namespace BonusFinder {
// Gives copies, which may outlive the event, and an empty list when no bonus has the type.
// FindByBonusCode refers into the event's own list instead.
std::vector<ScenarioEvent::Bonus> FindByBonusType(const ScenarioEvent& event, std::string_view bonusType);
Option<const ScenarioEvent::Bonus&> FindByBonusCode(const ScenarioEvent& event, std::string_view bonusCode);
}  // namespace BonusFinder

}  // namespace rosarium
