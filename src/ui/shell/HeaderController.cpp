/*
 * Runs the header's back button, title and menu. SetUpHeaderUIImmidiate comes first and
 * AdjustTitleWidth after it, since the width depends on the text and on which buttons are active.
 * Clicks go to onClickBack or onClickMenu where these are set, and otherwise to the scene history
 * or the menu popup. Start ties the dot on the menu to the badge total, unless _followsBadgeTotal
 * is off.
 */
#include "ui/shell/HeaderController.h"

#include <algorithm>
#include <cmath>

#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/services/UserBadge.h"
#include "engine/scene/Description.h"
#include "ui/shell/FramePicture.h"
#include "ui/shell/MenuPopup.h"

namespace rosarium {

REGISTER_COMPONENT(HeaderController);

void HeaderController::Describe(Description& d) {
    d.Field("followsBadgeTotal", &HeaderController::_followsBadgeTotal)
        .Has(MEMBERS(HeaderController, _backButton, _menuButton, _menuBadge, _mainName, OnClickBackButton,
                     OnClickMenu));
}

// A recorded scene has its own idea of where "back" leads.
void HeaderController::Start() {
    AppSceneManager::Instance().onRecorded.Subscribe(*this, [this] { onClickBack = nullptr; });
    if (!_followsBadgeTotal) return;
    CoreManager::Instance().UserBadge().Total.Subscribe(*this,
                                                        [this](int total) { SetMenuBadgeActive(total > 0); });
}

void HeaderController::SetUpHeaderUIImmidiate(bool backButton, bool menuButton, const std::string& mainName) {
    _backButton->SetActive(backButton);
    _menuButton->SetActive(menuButton);
    _mainName->SetText(mainName);
}

void HeaderController::AdjustTitleWidth() {
    Node& title = _mainName->GetNode();
    // The box grows and does not shrink: at 300 wide, with a text of 500 and room for 420, `more`
    // is 120. A text that fits already gives 0 or less.
    float more = std::min(_mainName->WantedWidth(), RoomForTitle()) - title.Size().x;
    if (more <= 0) return;
    // Taken before the plate grows: a title stretched over the plate has gained `more` by then and
    // would get it twice.
    Vector2 wanted = title.Size() + Vector2{more, 0};
    // The plate first: a box that stretches over it has then grown already.
    if (auto* plate = title.GetAbove<Image>())
        plate->GetNode().SetSize(plate->GetNode().Size() + Vector2{more, 0});
    title.SetSize(wanted);
}

// The title stays in the middle, so the nearer button counts for both sides.
float HeaderController::RoomForTitle() const {
    constexpr float gap = 10;
    const Node& title = _mainName->GetNode();
    // Half the header is the limit without buttons. A button whose nearest corner lies at 220
    // leaves 2 * (220 - 10) = 420.
    float reach = GetNode().Size().x / 2;
    for (const auto& button : {_backButton, _menuButton}) {
        if (!button->IsActive()) continue;
        for (Vector2 corner : button->WorldCorners())
            reach = std::min(reach, std::abs(title.ToLocal(corner).x));
    }
    return 2 * (reach - gap);
}

void HeaderController::SetInteractableMenu(bool isInteractavle) {
    for (Button* button : _menuButton->GetAllBelow<Button>(true)) button->SetInteractable(isInteractavle);
}

void HeaderController::SetMenuBadgeActive(bool isActive) { _menuBadge->SetActive(isActive); }

RoutineHandle HeaderController::LoadFrameTexture() { return StartRoutine(FramePicture::LoadAll(GetNode())); }

void HeaderController::OnClickBackButton() {
    // Taken out before it runs, so that it serves one click, and a new onClickBack set by the
    // action itself is kept.
    if (auto action = std::exchange(onClickBack, nullptr)) return action();
    UIManager::Instance().FadeOut([] { AppSceneManager::Instance().LoadPreviousScene(); });
}

void HeaderController::OnClickMenu() {
    // Unlike onClickBack, this stays for further clicks.
    if (onClickMenu) return onClickMenu();
    MenuPopup::Instance().Show();
}

}  // namespace rosarium
