#pragma once

#include <cstdint>
#include <string>

#include "core/net/Call.h"

// The first thing that every visit of the title asks: which device begins, and who its player is.
//
//     Replies replies = co_await GameStartRequest::Request();
//     if (!replies) co_return;
//     auto start = replies.As<GameStartRequest::Result>(GameStartRequest::GameStartAction);
namespace rosarium::GameStartRequest {

inline constexpr const char* GameStartAction = "user/gamestart";

struct Banned {
    std::string notice_title;
    std::string notice_message;

    bool IsEmpty() const { return notice_title.empty() && notice_message.empty(); }
    void Read(Fields& fields) { fields.Optional(NAMED(notice_title, notice_message)); }
};

struct Result {
    std::string friend_search_code;
    int32_t init_user_flg = 0;  // 1: the account is new on this device
    Banned banned;
    Json local_notice_list;  // for TirelaAppManager::SetLoginPromotionParam

    void Read(Fields& fields) {
        fields.Optional(NAMED(friend_search_code, init_user_flg, banned, local_notice_list));
    }
};

// After the identifiers have been gathered (BvRoundManager).
Routine<Replies> Request();
// The data of the last reply; null until one has succeeded.
const Json& LastResult();

}  // namespace rosarium::GameStartRequest
