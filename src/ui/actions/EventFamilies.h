#pragma once

#include <functional>
#include <string>

#include "engine/scene/Routine.h"
#include "foundations/Option.h"

namespace rosarium {

enum class EventFamily { Scenario, Collect, Elect };

// What actions need to know of the events, told by the features that keep them; `main` connects these.
struct EventFamilies {
    struct Active {
        bool hasVote = false;  // its ranking is by character
    };
    // Asks the server for the family's events anew; false: a notice leads on.
    std::function<Routine<bool>(EventFamily family)> load;
    // Makes the one with that code the active one; none: it is not there.
    std::function<Option<Active>(EventFamily family, const std::string& code)> switchEvent;
    // Makes the first collect event the active one when it is an election. Nothing is loaded.
    std::function<void()> switchToElection;
};

}  // namespace rosarium
