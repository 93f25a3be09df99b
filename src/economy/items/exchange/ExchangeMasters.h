#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/net/Masters.h"
#include "rewards/Reward.h"

// The two exchanges name a few keys differently; each record here reads both names.
namespace rosarium::exchange {

// In the order of the tabs.
enum class PresentType { Card, Avatar, Item, Story };
constexpr int PresentTypeCount = 4;

// One thing that is offered.
struct ExchangeEntry {
    std::string exchange_cd;
    std::string present_cd;
    std::string type;
    std::string item_cd;
    std::string card_cd;
    std::string avatar_item_cd;
    std::string special_story_cd;
    int32_t exchange_count = 0;  // its price
    std::string limit_type;      // "normal", "daily", "weekly" or "monthly"
    int32_t limit_count = 0;
    int64_t started_at = 0;
    int64_t ended_at = 0;  // 0: never
    int32_t order_no = 0;
    std::string barterstamp_filter_cd;

    // Any other word than "card", "avatar" and "item" means a story.
    PresentType Type() const;
    Reward Pictured() const;
    void Read(Fields& fields);
};

struct BarterstampMst {
    static constexpr auto action = "barterstamp/mst";
    static constexpr bool isWhole = true;

    struct Filter {
        std::string barterstamp_filter_cd;
        std::string filter_name;
        int64_t started_at = 0;
        int64_t ended_at = 0;  // without one it is never offered

        void Read(Fields& fields) {
            fields.Optional(NAMED(barterstamp_filter_cd, filter_name, started_at, ended_at));
        }
    };

    std::vector<ExchangeEntry> present_info;
    std::vector<Filter> filter_list;

    void Read(Fields& fields) { fields.Optional(NAMED(present_info, filter_list)); }
};

struct TicketExchangeMst {
    static constexpr auto action = "ticketexchange/mst";

    std::string exchange_cd;
    std::string ticket_item_cd;
    std::string disp_name;
    std::vector<ExchangeEntry> present_info;

    const std::string& Code() const { return exchange_cd; }
    void Read(Fields& fields);
};

// What the player has to pay with, and how often she may still have each entry.
struct ExchangeStatus {
    struct Row {
        std::string exchange_cd;
        int32_t is_possible_flg = 0;
        int32_t possible_barter_count = 0;
        int64_t new_disp_ended_at = 0;

        void Read(Fields& fields);
    };

    int64_t item_count = 0;
    Table<&Row::exchange_cd> list;

    void Read(Fields& fields);
};

struct ExchangeHistoryRow {
    std::string exchange_cd;
    std::string history_text;
    int64_t history_date = 0;
    int32_t history_from = 0;
    int32_t history_to = 0;

    void Read(Fields& fields);
};

}  // namespace rosarium::exchange
