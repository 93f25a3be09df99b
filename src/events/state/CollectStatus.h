#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundations/Flag.h"
#include "foundations/Record.h"

// What the server says of the player in a collect event, a record an action. The vote event has a status of
// its own, and shares the rest.
namespace rosarium::collect {

// "collect/user/status"
struct UserStatus {
    struct TouchRoute {
        std::string touch_route_cd, chara_cd;
        int32_t stage_no = 0, touch_count = 0;
        Flag clear_flg;

        void Read(Fields& fields);
    };

    Flag tutorial_end_flg;
    int32_t total_get_collect_count = 0;  // items gained
    int32_t total_collect_count = 0;      // items used: the score
    int32_t next_collect_count = 0;       // still missing to the next bonus
    int32_t ranking = 0;
    Flag ranking_tally_flg, rankin_flg;
    std::string collect_bonus_cd, voice_cd;
    int32_t parameter_updated_date = 0;
    std::string touch_select_route_cd;
    int32_t touch_remain_count = 0;
    std::vector<TouchRoute> touch_route_list;

    int64_t ItemsHeld() const { return int64_t{total_get_collect_count} - total_collect_count; }
    std::string DisplayRank() const;
    Option<const TouchRoute&> GetCurrentRoute() const;
    bool IsRouteCleared(std::string_view routeCode) const;
    bool IsAllRouteCleared() const;
    void Read(Fields& fields);
};

// "collect/bonus/earlylist"
struct BonusEarlylist {
    enum class EarlyBonusStatus { None, Available, Earned, EarnedAndReceived, Expired };
    struct EarlyBonus {
        EarlyBonusStatus status = EarlyBonusStatus::None;
        int64_t limit = 0;  // seconds left
        std::string bonus_cd;

        bool IsAvaiable() const { return status == EarlyBonusStatus::Available; }
        bool IsEarned() const;
        void Read(Fields& fields) { fields.Optional(NAMED(bonus_cd, status, limit)); }
    };
    std::vector<EarlyBonus> early_bonus_list;

    Option<const EarlyBonus&> FindByBonusCode(std::string_view bonusCode) const;
    void Read(Fields& fields) { fields.Optional(NAMED(early_bonus_list)); }
};

// "collect/item/history"
struct ItemHistory {
    enum class HistoryType { None, Get, Use };
    struct HistoryInfo {
        HistoryType history_type = HistoryType::None;
        std::string history_text;
        int64_t history_date = 0;
        int32_t history_count = 0;
        int32_t history_from = 0, history_to = 0;
        int32_t total_count_before = 0, total_count_after = 0;

        void Read(Fields& fields);
    };
    int32_t history_count = 0;
    std::vector<HistoryInfo> history;

    void Read(Fields& fields) { fields.Optional(NAMED(history_count, history)); }
};

// "collect/item/info": what the player has gained since she was last told.
struct ItemInfo {
    struct Acquisition {
        std::string acquisition_text;

        void Read(Fields& fields) { fields.Optional(NAMED(acquisition_text)); }
    };
    std::string event_cd, item_cd;
    std::vector<Acquisition> acquisition_list;

    void Read(Fields& fields) { fields.Optional(NAMED(event_cd, item_cd, acquisition_list)); }
};

// "collect/touch/select" and "collect/mypage/select": who was chosen, and what he says to that.
struct TouchSelect {
    std::string route_cd, voice_cd, sheet, message_text;

    void Read(Fields& fields);
};

}  // namespace rosarium::collect
