#pragma once

#include <string>
#include <vector>

#include "engine/scene/Description.h"
#include "ui/Modal.h"

namespace rosarium {

// In the order of the layout's buttons.
enum class EventMenuItem {
    Combinedsale,
    RouteStatus,
    ChangePartner,
    Ranking,
    Friend,
    Bonus,
    FeverSchedule,
    Prolog,
    Epilog,
    SpecialPage,
    History,
    Help,
};

struct EventMenuEntry {
    EventMenuItem item;
    bool isShown = true;
    bool isEnabled = true;
    std::string text{};  // in place of the layout's
    std::string badge{};
};

// The menu of all events. It shows the entries that it is given, and answers with an EventMenuItem.
// It is the ScenarioEventMenuModal, the CollectEventMenuModal and the ElectEventMenuModal.
class EventMenuModal : public Modal {
  public:
    using Content = std::vector<EventMenuEntry>;

    static void Describe(Description& d) { Modal::Describe(d); }
    void Fill(const Content& entries);
};

}  // namespace rosarium
