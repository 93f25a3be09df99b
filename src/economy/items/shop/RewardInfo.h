#pragma once

#include <cstdint>
#include <string>

#include "foundations/Period.h"
#include "foundations/Record.h"

namespace rosarium {

// "reward/info": a page where the player earns something.
struct RewardInfo {
    std::string reward_cd;
    int64_t started_at = 0;
    int64_t ended_at = 0;  // 0: open-ended
    std::string webview_url;

    // By the time stamp of a reply.
    bool IsEnable(int64_t currentTime) const {
        return !reward_cd.empty() && !webview_url.empty() &&
               InPeriod(currentTime, started_at, ended_at, PeriodEnd::OutsideOrNone);
    }

    void Read(Fields& fields) { fields.Optional(NAMED(reward_cd, started_at, ended_at, webview_url)); }
};

}  // namespace rosarium
