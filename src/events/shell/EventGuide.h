#pragma once

#include <memory>

#include "engine/scene/Routine.h"
#include "events/state/EventRecord.h"

namespace rosarium {

enum class GuideKind {
    // Of the scenario event. Their numbers are stored on the device.
    Top,
    Minigame,
    LoveMission,
    Friend,
    SecretEnd,
    // Of the other two.
    ChangePartner,
    Mypage,
    TouchGame,
};

// Shows the event's guide of that kind, and ends when it is closed; false when there was none. The scenario
// event shows each once, the others whenever they are asked. Their first page's guide is the one in which the
// partner shows the item; in the vote event picture pages come before it.
Routine<bool> ShowEventGuide(std::shared_ptr<const EventRecord> event, GuideKind kind);

}  // namespace rosarium
