/*
 * Keeps an on/off state, its mark and its group in step. Taps and callers go through SetOn, which
 * stores the new state first, then has the group turn the others off, and tells its own listeners
 * last. A state from a description is only stored, and Start shows the mark for it.
 */
#include "engine/input/Toggle.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace engine {

REGISTER_COMPONENT(Toggle);
REGISTER_COMPONENT(ToggleGroup);

void Toggle::Describe(Description& d) {
    Selectable::Describe(d);
    d.Field("on", &Toggle::SetOnQuietly)
        .Field("mark", &Toggle::_mark)
        .Field("group", &Toggle::_group)
        .Event("changed", &Toggle::onChanged);
}

void Toggle::SetGroup(ToggleGroup* group) {
    _group = group;
    if (group) group->Add(*this);
}

void Toggle::Start() {
    if (_mark) _mark->SetActive(_on);
    Selectable::Start();
}

void Toggle::SetOn(bool on, bool tell) {
    if (on == _on) return;
    _on = on;
    if (_mark) _mark->SetActive(on);
    ShowState();
    if (on && _group) _group->TurnOthersOff(*this);
    if (tell) onChanged(on);
}

void Toggle::OnClick(const Touch&) {
    if (!Works() || (_on && _group && !_group->AllowsNone())) return;
    const ButtonFeel& feel = GetGame().Keep<ButtonFeel>();
    if (feel.sound) feel.sound(true);
    SetOn(!_on);
}

void ToggleGroup::Describe(Description& d) { d.Field("allowsNone", &ToggleGroup::SetAllowsNone); }

void ToggleGroup::Add(Toggle& toggle) {
    if (std::ranges::find(_toggles, &toggle) == _toggles.end()) _toggles.push_back(toggle);
    if (toggle.IsOn()) TurnOthersOff(toggle);
}

void ToggleGroup::TurnOthersOff(Toggle& on) {
    // Walks a copy, since SetOn calls listeners, and one that adds a toggle to this group would
    // change the list under the loop.
    for (auto& toggle : std::vector<Ref<Toggle>>(_toggles)) {
        if (toggle && toggle != &on) toggle->SetOn(false);
    }
}

}  // namespace engine
