#include "engine/scene/Component.h"

#include "engine/scene/Game.h"

namespace engine {

Game& Component::GetGame() const { return Game::Current(); }

void Component::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (_node) RefreshActive(_node->IsActiveInTree());
}

void Component::RefreshActive(bool nodeIsActive) {
    bool active = _enabled && nodeIsActive && _created;
    if (active == _active) return;
    _active = active;
    if (!active) return Disabled();
    GetGame().Activated(*this);
    Enabled();
}

RoutineHandle Component::StartRoutine(Routine<> routine) {
    return GetGame().AllRoutines().Start(*this, std::move(routine));
}

void Component::StopRoutines() { GetGame().AllRoutines().StopAll(*this); }

void Component::Destroy() {
    if (!IsAlive()) return;
    if (std::exchange(_active, false)) Disabled();
    if (_created) Destroyed();
    Release();
    GetGame().Bury(_node->Detach(*this));
}

}  // namespace engine
