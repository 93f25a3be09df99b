#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "events/scenario/Standing.h"

namespace rosarium::scenario {

// Leads through the dialogs at the fork of her route: the endings, a glimpse of one, the last question. It
// gives the ending that she has settled on; none when she turns back, or goes to raise her love first.
Routine<Option<std::string>> ChooseEnding(const ScenarioEvent& event, Standing standing);

}  // namespace rosarium::scenario
