#include "players/PlayerView.h"

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(PlayerView);

void PlayerView::Describe(Description& d) {
    d.Part("avatar", &PlayerView::_avatar).Part("name", &PlayerView::_name);
}

void PlayerView::Show(const std::string& friendSearchCode, const std::string& nickname) {
    _name->SetText(nickname);
    // A row that is filled again for the same player does not blink.
    if (std::exchange(_shownCode, friendSearchCode) != friendSearchCode) _avatar->Show(friendSearchCode);
}

}  // namespace rosarium
