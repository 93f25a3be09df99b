#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/net/Masters.h"
#include "engine/base/Log.h"
#include "events/state/CollectEvent.h"
#include "events/state/ElectEvent.h"
#include "events/state/ScenarioEvent.h"
#include "events/state/ScenarioStatus.h"
#include "foundations/Singleton.h"

namespace rosarium {

// The events of one family, and the one whose screens the player is on.
template <class Event>
class FamilyManager {
  public:
    // Has the server's present list of events when it ends. False: a notice leads on.
    static Routine<bool> SetUp() {
        // Only a user reply tells whether the masters on this device are still good.
        if (!co_await Call(User("user/statusmin"))) co_return false;
        co_return bool(co_await Masters::Load<Event>());
    }

    // Those that have ended stay in it, for their rankings.
    static const std::vector<Event>& EventList() { return Masters::All<Event>(); }
    static Option<const Event&> DuringTheEvent(int64_t now) {
        return FirstOption(EventList(), [now](const Event& event) { return event.isActive(now); });
    }

    // None is active after a code that the list lacks.
    void SwitchEvent(const std::string& code) {
        auto found = Masters::Find<Event>(code);
        _active = found ? std::make_shared<const Event>(*found) : nullptr;
        LOG_INFO("Switch Event: code => {}", code);
    }
    // It stays what it is for whoever holds it, also when the list is loaded anew.
    const std::shared_ptr<const Event>& ActiveEvent() const { return _active; }

  private:
    std::shared_ptr<const Event> _active;
};

class ScenarioEventManager : public FamilyManager<ScenarioEvent>, public Singleton<ScenarioEventManager> {
  public:
    Routine<bool> SetUp();

    // The events that the player is known to have entered, since the last SetUp.
    std::set<std::string> entryCache;
    scenario::UserBadge friendBadge;  // as the server last told it
};

class CollectEventManager : public FamilyManager<CollectEvent>, public Singleton<CollectEventManager> {};
class ElectEventManager : public FamilyManager<ElectEvent>, public Singleton<ElectEventManager> {};

// The three managers, for those who are told a family.
namespace EventManager {

// Makes the managers.
void Initialize();

Routine<bool> SetUp(EventFamily family);
// For screens outside the events, which show what the running collect event gives.
Routine<bool> SetupCollectEventManagerAndElectEventManager();
// Of those in the list that has been loaded.
Option<const EventRecord&> Find(EventFamily family, const std::string& code);
// The first that runs and is of this family's own kind: a vote event has no touch game.
Option<const EventRecord&> DuringTheEvent(EventFamily family, int64_t now);
void SwitchEvent(EventFamily family, const std::string& code);
std::shared_ptr<const EventRecord> ActiveEvent(EventFamily family);

}  // namespace EventManager
}  // namespace rosarium
