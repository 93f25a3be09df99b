/*
 * Shows the player each extra bonus in a modal of its own. ShowCommonBonusGetModal hands the
 * bonuses over one at a time, and Fill writes the texts and passes the bonus on to the thumbnail
 * as a Reward.
 */
#include "rewards/CommonBonusGetModal.h"

namespace rosarium {

REGISTER_COMPONENT(CommonBonusGetModal);

void CommonBonusInfo::Read(Fields& fields) {
    // Names and members are matched by position, so both lists must keep the same order.
    fields.Optional("bonus_description, item_cd, item_count, item_description", BonusDescription, ItemCd,
                    ItemCount, ItemDescription);
    fields.Optional("type, card_cd, avatar_item_cd, grant_message", Type, CardCd, AvatarItemCd, GrantMessage);
}

Reward CommonBonusInfo::ToReward() const {
    // present_cd stays empty, so ItemCount goes along as the count for a present that the master
    // lacks. For "card" the code becomes CardCd, and ItemCd remains as expiresAs.
    PresentInfo named{.type = Type, .item_cd = ItemCd, .card_cd = CardCd, .avatar_item_cd = AvatarItemCd};
    return named.ToReward(ItemCount);
}

void CommonBonusGetModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(CommonBonusGetModal, _thumbnail, _bonusNameText, _contentsText, _grantText));
}

void CommonBonusGetModal::Fill(const CommonBonusInfo& bonus) {
    _contentsText->SetText(bonus.ItemCount > 1 ? bonus.ItemDescription + "×" + std::to_string(bonus.ItemCount)
                                               : bonus.ItemDescription);
    _bonusNameText->SetText(bonus.BonusDescription);
    _grantText->SetText(bonus.GrantMessage);
    // Must follow the SetText calls, as it goes by the new texts. It also switches a label back on
    // that an earlier bonus left hidden.
    for (const Ref<Label>& text : {_contentsText, _grantText})
        text->GetNode().SetActive(!text->Text().empty());
    _thumbnail->Show(bonus.ToReward());
}

// The list is taken by value because the coroutine needs it across its waits, when a caller's
// temporary would be gone.
Routine<> ShowCommonBonusGetModal(std::vector<CommonBonusInfo> bonuses) {
    for (CommonBonusInfo& bonus : bonuses) co_await Ask<CommonBonusGetModal>(bonus);
}

}  // namespace rosarium
