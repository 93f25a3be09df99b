#pragma once

#include <algorithm>
#include <string>

#include "core/net/Masters.h"
#include "foundations/Flag.h"
#include "foundations/UnixTime.h"

namespace rosarium::entry {

// Takes from this device all that belongs to one account.
void ForgetFormerPlayer();

struct TakeOverAccount {
    static constexpr auto action = "takeover/reserve";

    std::string TakeOverID;
    Flag TakeOverSetting;  // a password is registered

    void Read(Fields& fields) { fields.Optional("take_over_id, password_flg", TakeOverID, TakeOverSetting); }
};

// Of the events, only whether they were voted on in a way that a take-over could disturb.
struct ElectionPeriod {
    static constexpr auto action = "collect/mst";
    static constexpr auto list = "event_list";

    int64_t started_at = 0;
    Flag election_flg;

    static bool NeedsNotice(int64_t now) {
        const int64_t electionTextDispEndTimeStamp = UnixTime::FromDateTime({2018, 3, 8, 16});
        auto hasBegun = [&](const ElectionPeriod& event) {
            return event.election_flg && event.started_at <= now;
        };
        return now <= electionTextDispEndTimeStamp &&
               std::ranges::any_of(Masters::All<ElectionPeriod>(), hasBegun);
    }

    void Read(Fields& fields) { fields.Optional(NAMED(started_at, election_flg)); }
};

}  // namespace rosarium::entry
