/*
 * Makes a burst of particles where a press lands and destroys it when they are gone. Initialize
 * puts the layout below the lasting root; bursts become children of _canvas, where ClearUp finds
 * them.
 */
#include "ui/services/TapEffectManager.h"

#include <algorithm>

#include "engine/animation/Particles.h"
#include "engine/input/Input.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/view/Camera.h"

namespace rosarium {

REGISTER_COMPONENT(TapEffectManager);

void TapEffectManager::Describe(Description& d) {
    d.Field("burst", &TapEffectManager::_burst).Has(MEMBERS(TapEffectManager, _canvas));
}

void TapEffectManager::Initialize() {
    Game& game = Game::Current();
    game.Keep<Layouts>().Make("TapEffect", game.LastingRoot());
}

void TapEffectManager::Update() {
    // Runs with the effect switched off as well, so that bursts already begun still go.
    ClearUp();
    const Pointer& pointer = GetGame().Keep<Input>().Now();
    if (_isAvailableTapEffect && pointer.pressed) AddEffect(pointer.place);
}

void TapEffectManager::AddEffect(Vector2 point) {
    Vector2 world = _canvas->GetCanvas()->GetCamera().ToWorld(point);
    _burst->Make(*_canvas).SetWorldPosition({world.x, world.y, 0});
}

void TapEffectManager::ClearUp() {
    for (auto& burst : _canvas->Children()) {
        // At most one burst goes per frame: the return leaves the list before it is walked
        // further. A burst without particles counts as over.
        if (std::ranges::all_of(burst->GetAllBelow<Particles>(), &Particles::IsEmpty))
            return burst->Destroy();
    }
}

}  // namespace rosarium
