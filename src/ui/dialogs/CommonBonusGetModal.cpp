/*
 * Shows bonuses one dialog at a time: Fill puts the texts and the picture of one bonus into the
 * layout, and the next is asked only when the one before has been answered.
 */
#include "ui/dialogs/CommonBonusGetModal.h"

#include "assets/packages/Packages.h"

namespace rosarium {

REGISTER_COMPONENT(CommonBonusGetModal);

void CommonBonusInfo::Read(Fields& fields) {
    // The names in the text pair with the fields after it by their place, so both have to be
    // changed together.
    fields.Optional("bonus_description, item_cd, item_count, item_description", BonusDescription, ItemCd,
                    ItemCount, ItemDescription);
    fields.Optional("type, card_cd, avatar_item_cd, grant_message", Type, CardCd, AvatarItemCd, GrantMessage);
}

void CommonBonusGetModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Part("_thumbnail", &CommonBonusGetModal::_thumbnail)
        .Part("_bonusNameText", &CommonBonusGetModal::_bonusNameText)
        .Part("_contentsText", &CommonBonusGetModal::_contentsText)
        .Part("_grantText", &CommonBonusGetModal::_grantText);
}

void CommonBonusGetModal::Fill(const CommonBonusInfo& bonus) {
    // The count is written from two on: "Gem" with 3 becomes "Gem×3", with 1 it stays "Gem".
    _contentsText->SetText(bonus.ItemCount > 1 ? bonus.ItemDescription + "×" + std::to_string(bonus.ItemCount)
                                               : bonus.ItemDescription);
    _bonusNameText->SetText(bonus.BonusDescription);
    _grantText->SetText(bonus.GrantMessage);

    auto show = [&](const Package& package, const std::string& code) {
        _thumbnail->Show(package, "thumbnail/" + code + ".png");
    };
    // The type decides both the package and which of the three codes names the file. With another
    // type no picture is set.
    if (bonus.Type == "item") show(PackageTextureItem, bonus.ItemCd);
    if (bonus.Type == "avatar") show(PackageTextureAvatar, bonus.AvatarItemCd);
    if (bonus.Type == "card") show(PackageTextureCard, bonus.CardCd);
}

// Takes the list by value, so that the routine holds it through its waits. An empty list ends at
// once.
Routine<> ShowCommonBonusGetModal(std::vector<CommonBonusInfo> bonuses) {
    for (CommonBonusInfo& bonus : bonuses) co_await Ask<CommonBonusGetModal>(bonus);
}

}  // namespace rosarium
