#pragma once

#include <string>

#include "ui/ScreenPlan.h"

namespace rosarium::rankings {

// A screen of an event that can still be seen when the event is over.
template <class FamilyScene>
class OutlastingScreen : public FamilyScene {
  protected:
    // Inside the event it has the event's header and menu, elsewhere the common ones.
    ScreenPlan HeadedPlan(bool isInsideEvent, std::string title, Back back) {
        if (isInsideEvent) return this->EventPlan(std::move(title), std::move(back));
        return this->EventPlan().Header(std::move(title), std::move(back));
    }
};

}  // namespace rosarium::rankings
