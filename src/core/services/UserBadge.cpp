#include "core/services/UserBadge.h"

#include <utility>

#include "core/CoreManager.h"
#include "core/net/Call.h"
#include "engine/base/Log.h"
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
    for (auto [key, count] :
         {std::pair{"present", &Present}, {"panelmission_present", &Panelmission}, {"friend", &Friend}}) {
        int64_t value = badge.GetAsLong(key, 0);
        if (!std::in_range<int16_t>(value)) co_return LOG_ERROR("the badge {} cannot count {}", key, value);
        count->Set(static_cast<int>(value));
    }
    Total.Set(Present + Panelmission + Friend);
    EventFlg.Set(badge.GetAsLong("event", 0) != 0);
    CardshopFlg.Set(badge.GetAsLong("cardshop", 0) != 0);
}

}  // namespace rosarium
