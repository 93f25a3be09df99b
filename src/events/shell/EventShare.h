#pragma once

#include <string>

#include "events/shell/EventScreen.h"

namespace rosarium {

// Hands a picture of the event's folder to the share sheet.
Routine<> ShareEventPicture(EventScreen& screen, std::string text, std::string path = "common/share.png");

}  // namespace rosarium
