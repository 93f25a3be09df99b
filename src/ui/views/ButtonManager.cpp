/*
 * Keeps a list of buttons and pauses them all, the clicked one included, as soon as one is
 * clicked.
 */
#include "ui/views/ButtonManager.h"

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(ButtonManager);

namespace {
constexpr float deafSeconds = 1;
}

void ButtonManager::Describe(Description& d) { d.Field("buttons", &ButtonManager::_buttons); }

void ButtonManager::Start() {
    // The list is emptied first because AddButton appends to it; otherwise each button would stand
    // there twice and the loop would run over a growing vector.
    for (auto& button : std::exchange(_buttons, {})) AddButton(*button);
}

void ButtonManager::AddButton(Button& button) {
    _buttons.push_back(button);
    button.onClick.Subscribe(*this, [this] {
        for (auto& each : _buttons) {
            if (each) each->Pause(deafSeconds);
        }
    });
}

void ButtonManager::RemoveButton(const Button& button) {
    std::erase_if(_buttons, [&](auto& each) { return each == &button; });
}

}  // namespace rosarium
