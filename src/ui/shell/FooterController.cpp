/*
 * Runs the bar at the foot of the screen. Each FooterButton listens for the active scene, compares
 * its name with the beginnings in _family and switches between two looks. FooterController sets
 * its marks by two badge flags and treats its buttons together, for input and for the pictures of
 * the home frame.
 */
#include "ui/shell/FooterController.h"

#include <algorithm>

#include "core/CoreManager.h"
#include "core/services/UserBadge.h"
#include "engine/layout/Layouts.h"
#include "engine/layout/Scenes.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "ui/OpenScene.h"
#include "ui/shell/FramePicture.h"

namespace rosarium {

REGISTER_COMPONENT(FooterButton);
REGISTER_COMPONENT(FooterController);

void FooterButton::Describe(Description& d) {
    d.Field("scene", &FooterButton::_scene)
        .Field("family", &FooterButton::_family)
        .Part("open", &FooterButton::_open)
        .Part("away", &FooterButton::_away)
        .Part("label", &FooterButton::_label)
        .Has(MEMBERS(FooterButton, Open));
}

void FooterButton::Start() {
    Scenes& scenes = GetGame().Keep<Scenes>();
    scenes.onActiveChanged.Subscribe(*this,
                                     [this](auto&, const std::string& scene) { ShowWhetherOpen(scene); });
    // The subscription tells of changes; this sets the look for the scene that is active already.
    ShowWhetherOpen(scenes.Active());
}

void FooterButton::ShowWhetherOpen(const std::string& scene) {
    // One beginning is enough: "Shop" would match both "Shop" and "ShopList". With an empty family
    // the button does not show as open.
    bool isOpen =
        std::ranges::any_of(_family, [&](const std::string& begin) { return scene.starts_with(begin); });
    _open->SetActive(isOpen);
    _away->SetActive(!isOpen);
    _label->SetColor(*GetGame().Keep<Layouts>().FindColor(isOpen ? "deep" : "soft"));
}

void FooterButton::Open() { OpenScene(_scene); }

void FooterController::Describe(Description& d) {
    d.Has(MEMBERS(FooterController, _eventMark, _shopNewMark));
}

void FooterController::SetActive(bool isActive) { GetNode().SetScale(isActive ? 1 : 0); }

void FooterController::SetInteractable(bool isInteractavle) {
    for (Button* button : GetNode().GetAllBelow<Button>(true)) button->SetInteractable(isInteractavle);
}

// LoadAll keeps a reference to this node, so the routine runs on this component and not on the
// caller's. The handle lets the caller wait for it.
RoutineHandle FooterController::LoadFrameTexture() { return StartRoutine(FramePicture::LoadAll(GetNode())); }

void FooterController::Start() {
    UserBadge& badge = CoreManager::Instance().UserBadge();
    badge.EventFlg.Subscribe(*this, [this](bool isOn) { _eventMark->SetActive(isOn); });
    badge.CardshopFlg.Subscribe(*this, [this](bool isNew) { _shopNewMark->SetActive(isNew); });
}

}  // namespace rosarium
