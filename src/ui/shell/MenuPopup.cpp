/*
 * Runs the menu popup: three badges, the way to other scenes and the replay of the login stamps.
 * Instance makes the popup on demand and keeps a reference to it in the game. Start binds the
 * badges to the counts in UserBadge, and Show asks for fresh counts, which then arrive through
 * those subscriptions.
 */
#include "ui/shell/MenuPopup.h"

#include "core/CoreManager.h"
#include "core/services/UserBadge.h"
#include "engine/input/Button.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "ui/ForemostCanvasController.h"
#include "ui/OpenScene.h"
#include "ui/actions/ChangePartner.h"

namespace rosarium {

REGISTER_COMPONENT(MenuPopup);

namespace {
struct MenuPlace {
    Ref<MenuPopup> instance;
};

std::string BadgeTextFormat(int count) { return count > 99 ? "99+" : std::to_string(count); }

// The badge is hidden at 0. 99 is written out, while 100 and more become "99+".
void ShowWaiting(Badge& badge, int count) {
    badge.SetText(BadgeTextFormat(count));
    badge.SetVisibility(count > 0);
}
}  // namespace

void MenuPopup::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(MenuPopup, _presentBadge, _friendBadge, _panelMissionBadge, _loginstampButton, Open,
                  OnTouchEndChangePartnerButton, OnLoginstampButton));
}

MenuPopup& MenuPopup::Instance() {
    Game& game = Game::Current();
    auto& instance = game.Keep<MenuPlace>().instance;
    // The reference is empty before the first call, and the menu is made anew whenever it is found
    // empty.
    if (!instance) {
        Node& menu =
            ForemostCanvasController::Instance().InstantiateModal(game.Keep<Layouts>().Find("MenuPopup"));
        instance = menu.Get<MenuPopup>();
    }
    return *instance;
}

void MenuPopup::Start() {
    Modal::Start();
    UserBadge& badge = CoreManager::Instance().UserBadge();
    badge.Present.Subscribe(*this, [this](int count) { ShowWaiting(*_presentBadge, count); });
    badge.Friend.Subscribe(*this, [this](int count) { ShowWaiting(*_friendBadge, count); });
    badge.Panelmission.Subscribe(*this, [this](int count) { ShowWaiting(*_panelMissionBadge, count); });
}

void MenuPopup::Show() {
    Modal::Show();
    CoreManager::Instance().UserBadge().RefreshRequest();
}

void MenuPopup::SetLoginstamp(std::function<Routine<>()> replay) {
    _replay = std::move(replay);
    _loginstampButton->SetActive(true);
    _loginstampButton->Get<Button>()->SetInteractable(_replay != nullptr);
}

void MenuPopup::Open(const std::string& scene) { OpenScene(scene); }

void MenuPopup::OnTouchEndChangePartnerButton() { ChangePartner(); }

Routine<> MenuPopup::ReplayLoginstamps() {
    Close();
    // The stamps start only once the menu has gone. Show then brings it back and asks for the
    // counts again.
    co_await Until([this] { return !IsShowing(); });
    // Needs a replay that is set: SetLoginstamp makes the button interactable only with one.
    co_await _replay();
    Show();
}

}  // namespace rosarium
