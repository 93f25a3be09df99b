#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "engine/scene/Signal.h"
#include "foundations/Using.h"

namespace rosarium {

// What waits for the player, as the badges of header, footer and menu show it.
class UserBadge : public Component {
  public:
    static constexpr int64_t CompensateIntervalSec = 300;

    Observable<int> Present;
    Observable<int> Panelmission;
    Observable<int> Friend;
    Observable<int> Total;
    Observable<bool> EventFlg;     // an event is on
    Observable<bool> CardshopFlg;  // the card shop has something new

    // Asks the server; the values follow when it has answered.
    void RefreshRequest() { (void)StartRoutine(Refresh()); }

  private:
    Routine<> Refresh();

    int64_t _lastCompensateTimestamp = -1;
};

}  // namespace rosarium
