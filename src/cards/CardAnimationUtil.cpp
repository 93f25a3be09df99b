/*
 * Plays a card's animated layout in a given layer, beneath the caller's camera. Init must come
 * first, since SetTemplate does nothing without layer and camera. SetCardTemplate loads the layout
 * by code and hands it to SetTemplate.
 */
#include "cards/CardAnimationUtil.h"

#include <algorithm>

#include "assets/packages/AssetPack.h"
#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "engine/animation/Animator.h"
#include "ui/InputPause.h"
#include "ui/SetCanvasBounds.h"

namespace rosarium {

void CardAnimationUtil::Init(Node& animation, Camera& cam, Node* modalContents, bool expandBgFlg) {
    _animationCardLayer = animation;
    _cam = cam;
    // Null keeps the node of an earlier call.
    if (modalContents) _modalObject = modalContents;
    _expandBgFlg = expandBgFlg;
}

Routine<> CardAnimationUtil::SetCardTemplate(std::string code) {
    // Lives until the routine ends, and so spans both waits.
    InputPause pause;
    if (_modalObject) _modalObject->SetActive(false);
    co_await PackageSet{NotPackageTemplateCard}.Need();
    std::shared_ptr<AssetPack> pack = co_await NotPackageTemplateCard.LoadAssetPack(code);
    if (TemplateRef card = pack ? pack->FindTemplate(code) : nullptr) SetTemplate(*card);
    // Also reached when no layout was found, so the contents come back either way.
    if (_modalObject) _modalObject->SetActive(true);
}

void CardAnimationUtil::SetTemplate(const Template& card) {
    if (!_animationCardLayer || !_cam) return;
    Node& copy = card.Make(*_animationCardLayer);
    if (_expandBgFlg && SetCanvasBounds::IsIPhoneX(_cam->PixelSize())) {
        for (Canvas* canvas : copy.GetAllBelow<Canvas>(true)) canvas->SetMatch(1);
    }
    PutCamerasBeneath(copy);
    if (auto* animator = copy.Get<Animator>()) animator->Play(size_t(0), 0);
}

// They keep their distances from each other.
void CardAnimationUtil::PutCamerasBeneath(Node& copy) const {
    std::vector<Camera*> cameras = copy.GetAllBelow<Camera>(true);
    float depth = _cam->Depth(), topmost = 0;
    for (Camera* camera : cameras) topmost = std::max(topmost, camera->Depth() + depth);
    // With the main camera at 10 and copies at 0 and 2, topmost is 12, and they end at 7 and 9.
    for (Camera* camera : cameras) camera->SetDepth(camera->Depth() + depth - (topmost - depth) - 1);
}

// SetTemplate adds a copy without clearing the layer, so earlier cards stay until this is called.
void CardAnimationUtil::destroyAnimationObject() {
    if (_animationCardLayer) _animationCardLayer->DestroyChildren();
}

}  // namespace rosarium
