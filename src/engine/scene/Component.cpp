/*
 * Takes a component through its life: created once, switched on and off, then destroyed. Each step
 * changes its flag before it runs the hook, so a hook that calls back in finds the new state and
 * does not repeat the step.
 */
#include "engine/scene/Component.h"

#include "engine/base/Guarded.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace engine {

Game& Component::GetGame() const { return Game::Current(); }

void Component::SetEnabled(bool enabled) {
    // The flag is kept even without a node; the rest needs one.
    if (std::exchange(_enabled, enabled) == enabled || !_node) return;
    RefreshActive(_node->IsActiveInTree());
    _node->WantedSizeChanged();
}

void Component::RunHook(void (Component::*hook)()) {
    auto name = [this] { return fmt::format("{} on \"{}\"", Type().name, _node->Name()); };
    Guarded(name, [&] { (this->*hook)(); });
}

void Component::Create() {
    if (!std::exchange(_created, true)) RunHook(&Component::Created);
}

void Component::RefreshActive(bool nodeIsActive) {
    bool active = _enabled && nodeIsActive && _created && !_dying;
    if (active == _active) return;
    _active = active;
    if (!active) return RunHook(&Component::Disabled);
    GetGame().Activated(*this);
    RunHook(&Component::Enabled);
}

void Component::Die() {
    if (std::exchange(_dying, true)) return;
    // Disabled runs only for an active component, and Destroyed only for a created one.
    if (std::exchange(_active, false)) RunHook(&Component::Disabled);
    if (_created) RunHook(&Component::Destroyed);
}

RoutineHandle Component::StartRoutine(Routine<> routine) {
    return GetGame().AllRoutines().Start(*this, std::move(routine));
}

void Component::StopRoutines() { GetGame().AllRoutines().StopAll(*this); }

void Component::Destroy() {
    if (_dying) return;
    Die();
    Release();
    // The memory outlives this call, which may come from one of the component's own hooks.
    GetGame().Bury(_node->Detach(*this));
}

}  // namespace engine
