#pragma once

#include <string>

#include "events/shell/EventScreen.h"

namespace rosarium {

// Hands the event's own picture to the share sheet.
Routine<> ShareEventPicture(EventScreen& screen, std::string text);

}  // namespace rosarium
