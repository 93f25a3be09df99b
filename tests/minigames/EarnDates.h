#pragma once

#include "localgame/Server.h"
#include "localgame/Visit.h"
#include "localgame/actions/Lessons.h"

// As many excellent lessons as a date asks for, also in the event.
inline void EarnDates(localgame::Server& server) {
    server.Change([](localgame::Visit& visit) {
        visit.player.excellent_count = 5;
        visit.player.Part<localgame::Lessons>().event_excellent_counts["star_soiree"] = 5;
    });
}
