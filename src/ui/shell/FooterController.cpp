#include "ui/shell/FooterController.h"

#include "core/CoreManager.h"
#include "core/services/UserBadge.h"
#include "engine/scene/Description.h"
#include "ui/OpenScene.h"

namespace rosarium {

REGISTER_COMPONENT(FooterController);

void FooterController::Describe(Description& d) {
    d.Part("_eventMark", &FooterController::_eventMark)
        .Part("_shopNewMark", &FooterController::_shopNewMark)
        .Method("Open", &FooterController::Open);
}

void FooterController::SetActive(bool isActive) { GetNode().SetScale(isActive ? 1 : 0); }

void FooterController::SetInteractable(bool isInteractavle) {
    for (Button* button : GetNode().GetAllBelow<Button>(true)) button->SetInteractable(isInteractavle);
}

void FooterController::Start() {
    UserBadge& badge = CoreManager::Instance().UserBadge();
    badge.EventFlg.Subscribe(*this, [this](bool isOn) { _eventMark->SetActive(isOn); });
    badge.CardshopFlg.Subscribe(*this, [this](bool isNew) { _shopNewMark->SetActive(isNew); });
}

void FooterController::Open(const std::string& scene) { OpenScene(scene); }

}  // namespace rosarium
