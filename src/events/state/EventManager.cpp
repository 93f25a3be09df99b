/*
 * Carries a family that is known only at run time to the manager and event type that belong to it.
 * State such as the active event sits in the singletons, while lookups read the lists in Masters
 * and come back as the common EventRecord. A lookup sees only what has been loaded, so a SetUp or
 * another load has to end first.
 */
#include "events/state/EventManager.h"

namespace rosarium {
namespace {

// The function is instantiated for all three managers and the return type is deduced, so each
// instance must return the same type. A family that is neither Scenario nor Collect goes to the
// elect manager.
template <class Function>
auto WithManager(EventFamily family, Function function) {
    if (family == EventFamily::Scenario) return function(ScenarioEventManager::Instance());
    if (family == EventFamily::Collect) return function(CollectEventManager::Instance());
    return function(ElectEventManager::Instance());
}

Option<const EventRecord&> AsRecord(auto event) {
    if (!event) return {};
    return *event;
}

}  // namespace

Routine<bool> ScenarioEventManager::SetUp() {
    // This is no coroutine: the set is emptied at the call itself, before the server is asked,
    // even if the load then fails.
    entryCache.clear();
    return FamilyManager::SetUp();
}

void EventManager::Initialize() {
    ScenarioEventManager::Instance();
    CollectEventManager::Instance();
    ElectEventManager::Instance();
}

Routine<bool> EventManager::SetUp(EventFamily family) {
    return WithManager(family, [](auto& manager) { return manager.SetUp(); });
}

// Whoever calls this has just had a user reply.
Routine<bool> EventManager::SetupCollectEventManagerAndElectEventManager() {
    co_return bool(co_await Masters::Load<CollectEvent, ElectEvent>());
}

Option<const EventRecord&> EventManager::Find(EventFamily family, const std::string& code) {
    // The manager only lets the compiler deduce Event; its state plays no part in the lookup.
    return WithManager(
        family, [&]<class Event>(FamilyManager<Event>&) { return AsRecord(Masters::Find<Event>(code)); });
}

Option<const EventRecord&> EventManager::DuringTheEvent(EventFamily family, int64_t now) {
    if (family == EventFamily::Scenario) return AsRecord(ScenarioEventManager::DuringTheEvent(now));
    // Running is not enough here: an event whose HomeFamily is another one is passed over, and the
    // search goes on.
    auto runs = [&](const ItemEvent& event) { return event.isActive(now) && event.HomeFamily() == family; };
    if (family == EventFamily::Collect) return AsRecord(FirstOption(CollectEventManager::EventList(), runs));
    return AsRecord(FirstOption(ElectEventManager::EventList(), runs));
}

void EventManager::SwitchEvent(EventFamily family, const std::string& code) {
    WithManager(family, [&](auto& manager) { manager.SwitchEvent(code); });
}

std::shared_ptr<const EventRecord> EventManager::ActiveEvent(EventFamily family) {
    return WithManager(
        family, [](auto& manager) -> std::shared_ptr<const EventRecord> { return manager.ActiveEvent(); });
}

}  // namespace rosarium
