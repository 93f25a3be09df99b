#pragma once

#include <memory>
#include <string>

#include "engine/scene/Routine.h"
#include "events/state/EventRecord.h"

namespace rosarium {

// The dialog with the times of the event's fevers for everybody, those that are over too.
Routine<> ShowFeverSchedule(std::shared_ptr<const EventRecord> event);

// What a row says that the fever brings; empty when no mark fits it.
std::string FeverMark(EventFamily family, const Fever& fever);

}  // namespace rosarium
