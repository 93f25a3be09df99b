/*
 * Holds the server's answers about a scenario event as plain records that fill themselves through
 * Read. Entries that come in lists are nested in the record that holds the list and have a Read of
 * their own. The player's status also answers small questions, worked out from its members at the
 * time of the call, so nothing has to be refreshed after a Read. Where a member is a Flag, only
 * the integer 1 sets it.
 */
#pragma once

#include <string>
#include <vector>

#include "foundations/Flag.h"
#include "foundations/Record.h"

// What the server says of the player in a scenario event, a record an action.
namespace rosarium::scenario {

constexpr int MaxStaminaPoint = 100;

// "event/user/status"
struct UserStatus {
    // These are pointers to literals. Compared with a std::string member they compare by text; two
    // of them compared with each other would compare addresses.
    static constexpr auto RouteTypeA = "a", RouteTypeB = "b", RouteTypeC = "c";
    static constexpr auto RouteTypeNormal = "0";      // the route has not branched yet
    static constexpr auto StoryStatusNotStory = "0";  // no chapter has begun

    enum class Status { First, Normal, Mission, PreEnding, PostEnding };
    struct VoteChara {
        std::string vote_chara_cd;
        int32_t vote_parameter = 0, parameter_updated_date = 0;

        void Read(Fields& fields);
    };

    Flag entry_flg;
    std::string chara_cd, event_chara_cd, event_route_cd;
    Status user_status = Status::First;
    std::string route_type, story_status;
    std::string fever_cd;
    int64_t fever_time = 0;
    int32_t event_p = 0, parameter_updated_date = 0;
    // DisplayRank hands this to the Formatter together with both flags below, so the number alone
    // does not settle what is shown.
    int32_t ranking = 0;
    Flag ranking_tally_flg, rankin_flg;
    int32_t friend_count = 0, friend_count_max = 0;
    int32_t clear_count = 0, max_clear_count = 0;
    int32_t stamina_point = 0;
    int32_t vote_parameter = 0;
    std::vector<VoteChara> vote_chara_list;

    std::string DisplayRank() const;
    std::string DisplayEventParameter() const;
    // Goes by the code alone; fever_time is not looked at.
    bool IsInFever() const { return !fever_cd.empty(); }
    bool IsBranched() const { return route_type != RouteTypeNormal; }
    bool IsPostEnd() const { return user_status == Status::PostEnding; }
    bool IsReadingChapter(int number) const;
    // True for Normal, Mission and PreEnding. PostEnding gives false just as First does, so false
    // does not mean that no partner was ever chosen.
    bool DidSelectPartner() const { return user_status != Status::First && !IsPostEnd(); }
    void Read(Fields& fields);
};

// "event/user/badge"
struct UserBadge {
    int32_t friendCount = 0;
    // A plain bool, so any number but 0 sets it, where a Flag would want 1.
    bool hasMessage = false;

    // A message alone is enough: 0 friends with hasMessage set still gives true.
    bool existFriendCount() const { return friendCount >= 1 || hasMessage; }
    // The names are written out because the server's differ from the members'; their order has to
    // match that of the members behind them.
    void Read(Fields& fields) { fields.Optional("friend, message", friendCount, hasMessage); }
};

// "event/user/mypagevisited" and "event/chara/change": the codes of the bonuses that they granted.
struct GrantedBonuses {
    // UserMypagevisited and CharaChange are two names for this one type, so no function can be
    // overloaded on them.
    std::vector<std::string> bonus_list;

    void Read(Fields& fields) { fields.Optional(NAMED(bonus_list)); }
};
using UserMypagevisited = GrantedBonuses;
using CharaChange = GrantedBonuses;

// "event/epilogue/get"
struct EpilogGet {
    enum class PurchaseStatus { Disable, Enable, Buyed };
    struct Epilog {
        std::string epilog_item_cd, chara_cd, event_chara_cd;
        int64_t letter_limit_time = 0;
        PurchaseStatus purchase_status = PurchaseStatus::Disable;

        void Read(Fields& fields);
    };
    Flag avatar_max_flg;
    std::vector<Epilog> chara_list;

    void Read(Fields& fields) { fields.Optional(NAMED(avatar_max_flg, chara_list)); }
};

// "event/bonus/specialitem"
struct BonusSpecialitem {
    struct Item {
        std::string special_item_cd;
        // A number and not a Flag, which would turn a 2 into false.
        int32_t get_flg = 0;  // 1: received; the bonus list stamps anything but 0
        Flag is_limit_flg;
        int64_t limit_time = 0;  // seconds left

        void Read(Fields& fields);
    };
    std::vector<Item> special_item_list;

    void Read(Fields& fields) { fields.Optional(NAMED(special_item_list)); }
};

// "event/parameter/history"
struct ParameterHistory {
    struct HistoryInfo {
        int64_t history_date = 0;
        int32_t history_param = 0;  // without its sign
        int32_t history_from = 0, history_to = 0;
        std::string vote_chara_cd;

        void Read(Fields& fields);
    };
    std::vector<HistoryInfo> history;

    void Read(Fields& fields) { fields.Optional(NAMED(history)); }
};

}  // namespace rosarium::scenario
