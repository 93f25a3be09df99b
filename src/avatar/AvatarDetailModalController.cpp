/*
 * Shows the details of one item and lets the player mark it as a favourite. Fill keeps a reference
 * and no copy, so a mark made here is seen by whoever opened the modal.
 */
#include "avatar/AvatarDetailModalController.h"

#include "avatar/AvatarFavoriteRequest.h"
#include "foundations/LanguageManager.h"
#include "ui/Send.h"
#include "ui/services/ExpireDateThumbnail.h"

namespace rosarium::avatar {

REGISTER_COMPONENT(AvatarDetailModalController);

void AvatarDetailModalController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(AvatarDetailModalController, _thumbnailImage, _name, _rarity, _charmValue, _getSituation,
                  _favoriteOn, OnClickFavoriteButton));
}

void AvatarDetailModalController::Fill(const AvatarItemRef& item) {
    _userAvatarItem = item;
    const AvatarMst& row = item->Master();
    _thumbnailImage->Show({RewardKind::Avatar, item->AvatarItemCd});
    // Runs alongside: the texts below are set without waiting for it.
    StartRoutine(ExpireDateThumbnailFactory::Compose(item->AvatarItemCd, _thumbnailImage->GetNode()));
    _name->SetText(row.item_name);
    _rarity->SetText(Localize("LABEL_RARITY") + std::to_string(row.rarity));
    _charmValue->SetText(Localize("LABEL_PARAMETER") + std::to_string(row.charm_value));
    _getSituation->SetText(Localize("LABEL_GET_SITUATION") + row.get_situation);
    SetFavoriteButton(item->FavoriteFlg);
}

// The item's flag and the visible mark change together here, so that they cannot disagree.
void AvatarDetailModalController::SetFavoriteButton(bool isOn) {
    _userAvatarItem->FavoriteFlg = isOn;
    _favoriteOn->SetActive(isOn);
}

Routine<> AvatarDetailModalController::OnClickFavoriteButton() {
    bool isOn = !_userAvatarItem->FavoriteFlg;
    // The mark changes before the server has answered. If the request fails, it is turned back:
    // off, on, and off again.
    SetFavoriteButton(isOn);
    if (!co_await Send(AvatarFavoriteRequest::Request(_userAvatarItem->UserItemId, isOn)))
        SetFavoriteButton(!isOn);
}

}  // namespace rosarium::avatar
