/*
 * Draws the plate of a route: its name, its lamps and its endings. The route view sets only the
 * name and the lamps; the caller fills each ending through End and RouteEndView::Show. Unlock then
 * plays the change from locked to open on an ending that is already shown.
 */
#include "events/scenario/ScenarioEventMypageRouteStatus.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "engine/scene/Tween.h"
#include "foundations/LanguageManager.h"

namespace rosarium::scenario {

REGISTER_COMPONENT(RouteEndView);
REGISTER_COMPONENT(ScenarioEventMypageRouteStatus);

void RouteEndView::Describe(Description& d) {
    d.Has(MEMBERS(RouteEndView, _name, _lit, _clear, _lock, _heart, _burst));
}

void RouteEndView::Show(const Content& ending) {
    const Color onGold = Color::Hex(0x3A2144), onViolet = Color::Hex(0xFFF9EC);
    // An empty name hides the whole plate, so the parts set below do not appear.
    GetNode().SetActive(!ending.name.empty());
    _name->SetText(ending.name);
    _name->SetColor(ending.isLit ? onGold : onViolet);
    _lit->SetActive(ending.isLit);
    _clear->SetActive(ending.isCleared);
    _lock->SetActive(ending.isLocked);
    _heart->SetActive(!ending.isLocked);
}

float RouteEndView::Unlock() {
    // Outlasts the two scale steps of 0.5 and 0.8 seconds. Unlock returns at once, so a caller
    // that wants to go on after the burst must wait this long itself.
    constexpr float seconds = 2;
    CoreManager::Instance().Sound().Play(SoundChannelKind::Se, "BUILDIN_SE/2099", false);
    _lock->SetActive(false);
    _heart->SetActive(true);
    _burst->SetActive(true);
    Tween(*_heart).Scale(2.6f, 0.5f, Ease::OutBack).Scale(1, 0.8f, Ease::InOutSine).Play();
    return seconds;
}

void ScenarioEventMypageRouteStatus::Describe(Description& d) {
    d.Field("lamps", &ScenarioEventMypageRouteStatus::_lamps)
        .Field("ends", &ScenarioEventMypageRouteStatus::_ends)
        .Has(MEMBERS(ScenarioEventMypageRouteStatus, _routeName));
}

void ScenarioEventMypageRouteStatus::Show(const std::string& routeName, int litLamps) {
    _routeName->SetText(Localize("SCENARIO_EVENT_ROUTE_NAME_FORMAT", routeName));
    // With litLamps at 2, lamps 0 and 1 are lit and lamp 2 is dark; 0 darkens them all.
    for (int i = 0; i < int(_lamps.size()); ++i) _lamps[i]->SetActive(i < litLamps);
}

}  // namespace rosarium::scenario
