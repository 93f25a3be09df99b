#pragma once

#include <string>

#include "records/Mission.h"
#include "story/catalogue/chapters/StoryChapter.h"

namespace rosarium {

// The fork of a story, and the love with which the player has come to it.
struct RouteChoice {
    std::string MissionCode;
    RouteSelectCondition Condition;
    int64_t LovePointA = 0;
    int64_t LovePointB = 0;

    bool IsRouteSelectable(std::string_view route) const {
        return (RouteType::IsRouteA(route) && LovePointA >= Condition.RequiredAParameter) ||
               (RouteType::IsRouteB(route) && LovePointB >= Condition.RequiredBParameter);
    }
};

// Lets her look into both branches. Gives the one that she wants, be it selectable or not; none when she
// closes the window. Its pictures lie in PackageTextureMission.
Routine<Option<std::string>> AskForRoute(RouteChoice choice);

}  // namespace rosarium
