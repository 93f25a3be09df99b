/*
 * Fills the purchase dialog from a BuyAvatarInfo: the avatar with its prices, the values that
 * would change, the closet extension if one is needed, and the cost in each currency. It only
 * displays; nothing is bought here. Fill, ShowCloset and ShowPayment all ask HasEnoughRoom, so
 * they agree on whether the closet is part of the deal.
 */
#include "avatar/rig/BuyAvatarDialogController.h"

#include "foundations/LanguageManager.h"
#include "ui/services/ExpireDateThumbnail.h"

namespace rosarium {

REGISTER_COMPONENT(BuyAvatarDialogController);

void BuyAvatarDialogController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(BuyAvatarDialogController, _thumbnail, _avatarName, _rarity, _pointPrice, _goldPrice,
                  _annotation, _changes))
        .Has(MEMBERS(BuyAvatarDialogController, _closetView, _closetThumbnail, _closetMessage, _closetPrice))
        .Has(MEMBERS(BuyAvatarDialogController, _myPoint, _myGold, _pointCost, _goldButton, _goldCost));
}

void BuyAvatarDialogController::Fill(const Content& content) {
    auto& [avatar, closet, status] = content.info;
    ShowAvatar(avatar, content.userAvatarCount);
    // A forecast made before anything is bought: 1200 charm and an avatar worth 30 show 1200 and
    // 1230.
    std::vector<ValueChange> changes{
        {"CHARM_VALUE_NAME", status.avatar_point, SafeSum(status.avatar_point, avatar.charm_value)}};
    if (!content.info.HasEnoughRoom())
        changes.push_back({"NUMBER_OF_STORED_AVATAR", status.room_avatar_max,
                           SafeSum(status.room_avatar_max, closet.item_effect)});
    _changes->Show(changes);
    ShowCloset(content.info);
    // A gold price below 1 means that the avatar is not sold for gold, whatever the caller asked
    // for.
    ShowPayment(content.info, content.isPointOnly || avatar.gold_price < 1);
}

void BuyAvatarDialogController::ShowAvatar(const AvatarMst& avatar, int userAvatarCount) {
    _thumbnail->Show({RewardKind::Avatar, avatar.avatar_item_cd});
    StartRoutine(ExpireDateThumbnailFactory::Compose(avatar.item_cd, _thumbnail->GetNode()));
    _avatarName->SetText(avatar.item_name);
    _rarity->SetText(Localize("AVATAR_RARITY_AND_CHARM", Localize("RARITY_VALUE_WITH_UNIT", avatar.rarity),
                              avatar.charm_value));
    _pointPrice->Show({Currency::Gems, avatar.point_price});
    _goldPrice->Show({Currency::Gold, avatar.gold_price});
    _goldPrice->GetNode().SetActive(avatar.gold_price >= 1);
    // The text is set even for 0 copies, as the next line hides it then.
    _annotation->SetText(Localize("AVATAR_OWNED_ALREADY", userAvatarCount));
    _annotation->GetNode().SetActive(userAvatarCount >= 1);
}

void BuyAvatarDialogController::ShowCloset(const BuyAvatarInfo& info) {
    _closetView->SetActive(!info.HasEnoughRoom());
    // The closet's picture and texts need no filling while their view is hidden.
    if (info.HasEnoughRoom()) return;
    _closetThumbnail->Show(Reward{RewardKind::Item, info.Closet.item_cd});
    _closetMessage->SetText(Localize("BUY_AVATAR_WITH_CLOSET", info.Closet.shop_item_name));
    _closetPrice->Show({Currency::Gems, info.Closet.point_price});
}

// The closet is always paid with gems.
void BuyAvatarDialogController::ShowPayment(const BuyAvatarInfo& info, bool isPointOnly) {
    // Zero stands for no closet in the sums below, so its price must not count while she has room.
    int64_t closetPrice = info.HasEnoughRoom() ? 0 : info.Closet.point_price;
    _myPoint->Show(Currency::Gems, Localize("TAKE_MAGICSTONE_LABEL", info.Status.point));
    _myGold->Show(Currency::Gold, Localize("TAKE_GOLD_LABEL", info.Status.gold));
    _myGold->GetNode().SetActive(!isPointOnly);
    _goldButton->SetActive(!isPointOnly);
    // Avatar and closet in one sum: 30 and 10 gems show 40.
    _pointCost->SetText(Localize("GEM_AMOUNT", SafeSum(info.Avatar.point_price, closetPrice)));
    std::string gold = Localize("GOLD_AMOUNT", info.Avatar.gold_price);
    // Two currencies cannot be summed, so both amounts are named, such as 5000 gold and 10 gems.
    // Without a closet price the gold stands alone.
    _goldCost->SetText(closetPrice > 0 ? Localize("AVATAR_GOLD_AND_GEMS", gold, closetPrice) : gold);
}

}  // namespace rosarium
