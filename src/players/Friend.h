#pragma once

#include <string>
#include <vector>

#include "foundations/Flag.h"
#include "foundations/Record.h"

namespace rosarium {

// What another player is to the player, by the server's numbers.
enum class FriendStatus {
    Stranger,
    Friend,
    Approval,  // she has asked the player
    Applying,  // the player has asked her
    Rejected,
    WasRejected,
};

// Another player, as any friend list, search or status has her, in the main game or in the scenario event.
// It is the FriendProfileData and the event's FriendListViewModel too.
struct Friend {
    struct RankingPlace {
        int64_t rank = 0;
        void Read(Fields& fields) { fields.Optional(NAMED(rank)); }
    };

    std::string nickname;
    std::string introduction;
    std::string friend_search_code;
    std::string chara_cd;
    std::string partner_card_cd;
    std::string sub_partner_card_cd;
    int64_t minigame_point = 0;
    int64_t avatar_point = 0;
    int64_t friend_count = 0;
    int64_t last_login = 0;
    int64_t friend_date = 0;
    int64_t request_date = 0;
    std::string message;  // that came with her request
    Flag greeting_flg;    // greeted today
    FriendStatus status = FriendStatus::Stranger;
    std::vector<RankingPlace> ranking_data;

    // Only in the event.
    std::string event_route_cd;
    int64_t event_point = 0;
    int32_t main_friend_flg = 0;
    int64_t used_date = 0;  // as a helper in a lesson
    int64_t friend_card_parameter = 0;
    int64_t next_reset_limit = 0;  // seconds until she may help again

    // The player may send her a request.
    bool IsStranger() const;
    // −1 when she is in no ranking.
    int64_t GetHighestRank() const;
    // Her partner's name, from CharaMst; empty when the master lacks him.
    std::string FilterdName() const;

    void Read(Fields& fields);
};

// "friend/list", "event/friend/list" and "event/friend/search"
struct FriendListModel {
    std::vector<Friend> friend_list;
    int32_t friend_minigame_enable_count = 0;  // helpers that she may still take today

    void Read(Fields& fields) { fields.Optional(NAMED(friend_list, friend_minigame_enable_count)); }
};

}  // namespace rosarium
