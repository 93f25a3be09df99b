#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "records/UserStatus.h"

// Some items count for one scenario event. A player who has entered several says for which.
namespace rosarium::ItemEventSelectUtil {

// What a tap on an item asks first: how many to use, or for which event.
enum class ModalType { ItemConsume, SelectEvent };
ModalType GetItemModalType(std::string_view itemCategoryCd, std::string_view itemParentCategoryCd,
                           const UserStatus& status);

// The code of the event; none when she closes the dialog. For a fever clock, events that are in a fever are
// not offered; their master has to be loaded for that.
Routine<Option<std::string>> OpenEventSelectModal(UserStatus status, bool isFeverClock = false);

}  // namespace rosarium::ItemEventSelectUtil
