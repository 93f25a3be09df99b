#include "core/services/UserBadge.h"

#include <stdexcept>

#include "core/CoreManager.h"
#include "core/net/Call.h"
#include "engine/scene/Description.h"
#include "foundations/UnixTime.h"

namespace rosarium {

REGISTER_COMPONENT(UserBadge);

UserBadge& CoreManager::UserBadge() { return OnNode<class UserBadge>(); }

Routine<> UserBadge::Refresh() {
    User asked;
    // What the server owes the player goes into the present box first, and so into the count.
    if (int64_t now = UnixTime::Now(); _lastCompensateTimestamp < now - CompensateIntervalSec) {
        _lastCompensateTimestamp = now;
        asked.And("user/compensate");
    }
    asked.And("user/badge");
    Replies replies = co_await Call(std::move(asked));
    Json badge = replies["user/badge"];
    if (badge.IsNull()) co_return;
    auto count = [&](const char* key) {
        int64_t value = badge.GetAsLong(key, 0);
        if (value != static_cast<int16_t>(value)) throw std::out_of_range(fmt::format("{}: {}", key, value));
        return static_cast<int>(value);
    };
    Present.Set(count("present"));
    Panelmission.Set(count("panelmission_present"));
    Friend.Set(count("friend"));
    Total.Set(Present + Panelmission + Friend);
    EventFlg.Set(badge.GetAsLong("event", 0) != 0);
    CardshopFlg.Set(badge.GetAsLong("cardshop", 0) != 0);
}

}  // namespace rosarium
