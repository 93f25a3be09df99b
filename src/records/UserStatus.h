#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/net/Call.h"
#include "foundations/Flag.h"

namespace rosarium {

// The balances that items raise may come with a fraction, which the player never sees.
int64_t WholePart(double balance);

// The player as the server sees her: who she is, her balances, and her standing in the running events.
//
//     UserStatus status(replies);
//     _gems->SetText(WithCommas(status.point));
//
// Whoever changes a balance writes the new total from his reply into it.
struct UserStatus {
    static constexpr int64_t StoryStatusInProgress = 2;
    static constexpr int64_t NotEntered = -1;

    // The fevers of both kinds of rows are the player's own, not those that the masters list for everybody.
    // Their code alone counts, whatever their times say.
    struct Scenario {
        std::string event_cd;
        int64_t entry_at = 0;
        double event_parameter = 0;
        std::string event_fever_cd;
        int64_t fever_started_at = 0;
        int64_t fever_ended_at = 0;
        Flag limited_event_flg;

        bool IsEntry() const { return entry_at != NotEntered; }
        bool IsFever() const { return !event_fever_cd.empty(); }
        void Read(Fields& fields);
    };
    // Of a collect event or a vote.
    struct Collect {
        struct Message {
            std::string message_text;
            void Read(Fields& fields) { fields.Optional(NAMED(message_text)); }
        };

        std::string event_cd;
        int64_t entry_at = 0;
        int64_t collect_event_parameter = 0;
        Flag vote_event_flg;
        std::string minigame_fever_cd;
        int64_t minigame_fever_started_at = 0;
        int64_t minigame_fever_ended_at = 0;
        std::string story_fever_cd;
        int64_t story_fever_started_at = 0;
        int64_t story_fever_ended_at = 0;
        Message story, mission, minigame, minigame_gain;  // what other screens say of the event

        bool IsEntry() const { return entry_at != NotEntered; }
        bool IsMinigameFever() const { return !minigame_fever_cd.empty(); }
        bool IsStoryFever() const { return !story_fever_cd.empty(); }
        void Read(Fields& fields);
    };
    struct HomeCards {
        std::string left, center, right;
        void Read(Fields& fields) { fields.Optional(NAMED(left, center, right)); }
    };
    struct OpenMission {
        std::string type;
        std::string mission_cd;
        void Read(Fields& fields) { fields.Optional(NAMED(type, mission_cd)); }
    };

    UserStatus() = default;
    // From those of "user/status", "user/statusmin" and "user/eventstatus" that were asked for.
    explicit UserStatus(const Replies& replies);
    UserStatus(const Json& data, const Json& eventData, int64_t timestamp);

    std::string nickname;
    std::string friend_search_code;
    std::string introduction;
    std::string birthday;    // "MMDD", or empty
    std::string created_at;  // Unix seconds, in digits
    std::string chara_cd;
    std::string avatar_chara_cd;  // "1000": none chosen
    int32_t tutorial_id = 0;      // only in "user/statusmin"

    int64_t gold = 0;
    int64_t point = 0;  // all gems: the next two together
    int64_t point_free = 0;
    int64_t point_purchased = 0;
    int64_t stamina_point = 0;
    int64_t remain_tickets = 0;
    int64_t gacha_point = 0;
    int64_t minigame_point = 0;
    int64_t avatar_point = 0;
    int64_t friend_count = 0;
    int64_t excellent_count = 0;
    int64_t love_p_a = 0;
    int64_t love_p_b = 0;
    int64_t love_p_c = 0;
    int64_t love_p_max = 0;
    int64_t room_avatar_max = 0;
    int64_t room_coordinate_max = 0;
    int64_t avatar_count = 0;
    int64_t coordinate_count = 0;

    std::string card_cd;
    HomeCards card_list;
    int64_t story_status = 0;
    std::vector<OpenMission> mission_list;
    int64_t mission_minigame_p_base = 0;

    std::vector<Scenario> scenarioStatus;
    std::vector<Collect> collectStatus;
    double ScenarioEventParameter = 0;  // of the event that was named last
    int64_t Timestamp = 0;              // of the reply

    std::array<std::string, 3> CardCdList() const {
        return {card_list.left, card_list.center, card_list.right};
    }
    bool IsStoryInProgress() const { return story_status == StoryStatusInProgress; }

    bool IsEntryScenarioEvent() const;
    bool IsEntryCollectEvent() const;
    Option<const Scenario&> FindScenario(std::string_view eventCd) const;
    Option<const Collect&> FindCollect(std::string_view eventCd) const;
    // With the data of "user/eventstatus". An empty one leaves the rows as they are.
    void UpdateEventData(const Json& eventData);
    void SetScenarioEventParameter(std::string_view eventCd);
    // Below 0 the server means "unchanged".
    void UpdateScenarioEventParameter(std::string_view eventCd, double eventParameter);

    void Read(Fields& fields);
};

}  // namespace rosarium
