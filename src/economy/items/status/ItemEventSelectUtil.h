#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "records/UserStatus.h"

// Some items count for one scenario event. A player who has entered several says for which.
namespace rosarium::ItemEventSelectUtil {

bool NeedsChoice(std::string_view categoryCd, std::string_view parentCategoryCd, const UserStatus& status);

// The code of the event; none when she closes the dialog. For a fever clock, events that are in a fever are
// not offered; their master has to be loaded for that.
Routine<Option<std::string>> OpenEventSelectModal(UserStatus status, bool isFeverClock = false);

}  // namespace rosarium::ItemEventSelectUtil
