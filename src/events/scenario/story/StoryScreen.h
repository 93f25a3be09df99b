#pragma once

#include "events/scenario/Routes.h"
#include "events/scenario/Standing.h"
#include "events/shell/FamilyScreens.h"

namespace rosarium::scenario {

// What the chapter list and the screen after a ticket share: her standing, and reading on.
class ScenarioStoryScreen : public ScenarioEventScene {
  protected:
    ScreenPlan WithStanding(ScreenPlan plan);
    // Ends in another scene, however the reading ends.
    Routine<> ReadNextTicket();

    Standing _standing;
};

}  // namespace rosarium::scenario
