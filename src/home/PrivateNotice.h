#pragma once

#include <algorithm>

#include "core/net/Call.h"

namespace rosarium::home {

// A message to this player alone.
struct PrivateNotice {
    std::string PrivateNewsCd;
    std::string Title;
    std::string Body;  // HTML
    int64_t StartedAt = 0;

    // Those of "privatenews/list" that have begun, the newest first.
    static std::vector<PrivateNotice> ListOf(const Replies& replies) {
        auto notices = replies.List<PrivateNotice>("privatenews/list", "posts");
        std::erase_if(notices, [&](auto& notice) { return notice.StartedAt > replies.Timestamp(); });
        std::ranges::stable_sort(notices, std::greater(), &PrivateNotice::StartedAt);
        return notices;
    }

    void Read(Fields& fields) {
        fields.Optional("private_news_cd, title, body, started_at", PrivateNewsCd, Title, Body, StartedAt);
    }
};

}  // namespace rosarium::home
