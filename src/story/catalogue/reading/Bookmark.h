#pragma once

#include "core/store/TicketProgression.h"
#include "story/driver/ticket/StoryTicket.h"

namespace rosarium {

// The device remembers that place now, and from then on each scene that the ticket comes to.
inline void KeepBookmark(StoryTicket& ticket, TicketProgression place) {
    place.Save();
    ticket.OnSceneStart = [place](const StoryScene& scene) mutable {
        place.SceneCode = scene.Code;
        place.Save();
    };
}

}  // namespace rosarium
