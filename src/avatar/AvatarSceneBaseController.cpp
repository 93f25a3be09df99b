/*
 * Turns taps on categories, items and partner faces into calls of the subclass's hooks, then
 * redraws what the drawer has open. A subclass supplies Categories, ItemsOf and Choose, and may
 * replace ChooseCharacter, which does nothing here. The shared state is
 * _avatarDataManager.AvatarCharaCd: it decides which private items are grayed out, which face is
 * checked and what the partner tile shows. After it changes, both ShowCategories and
 * ShowThumbnailList have to run.
 */
#include "avatar/AvatarSceneBaseController.h"

#include "assets/packages/Packages.h"
#include "avatar/rig/AvatarConfig.h"
#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "foundations/ReplaceAll.h"
#include "records/CharaMst.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::avatar {
namespace {

// Travels as a code among the real category codes of the tiles, so it must differ from all of
// them.
constexpr auto changePartnerTile = "ChangePartnerButton";

PictureFile FaceOfDoll(const std::string& charaCd) {
    return {PackageTextureChara, charaCd + "/thumbnail/avatar.png"};
}

// The home screen stores the names; before the player has been there, the master has them.
std::string NameOfCharacter(const std::string& charaCd) {
    std::string name = UserConfig::GetCharaMstCharaName(charaCd);
    return name.empty() ? Masters::Row<CharaMst>(charaCd).chara_name : name;
}

}  // namespace

void AvatarSceneBaseController::Describe(Description& d) {
    d.Has(MEMBERS(AvatarSceneBaseController, _drawer, _finishButton, OnSelectCategory,
                  OnClickPartnerThumbnail))
        .Field("type", &AvatarSceneBaseController::SceneType);
}

bool AvatarSceneBaseController::IsForPartner() const { return SceneType == AvatarConfig::PartnerAvatarType; }

bool AvatarSceneBaseController::IsAnothersPrivate(const UserAvatarItem& item) const {
    return item.IsOfCategory(AvatarConfig::PrivateCategory) &&
           item.Master().chara_cd != _avatarDataManager.AvatarCharaCd;
}

AvatarListScreen::Marks AvatarSceneBaseController::MarksOf(const UserAvatarItem& item) const {
    return {.isChecked = IsChecked(item), .isGrayedOut = IsAnothersPrivate(item)};
}

Routine<> AvatarSceneBaseController::OnClickThumbnail(AvatarItemRef item) {
    // Tested before Choose, so a tap on an item private to another character changes nothing: a
    // dialog names its owner, and the list is not redrawn.
    if (IsAnothersPrivate(*item)) co_return co_await OnClickGrayOutButton(item->Master().chara_cd);
    co_await Choose(std::move(item));
    ShowThumbnailList();
}

Routine<> AvatarSceneBaseController::OnClickGrayOutButton(std::string avatarCharaCd) {
    std::string message = Localize("PARTNER_AVATAR_CATEGORY_NOT_PARTNER_MODAL_MESSAGE");
    co_await Ask<MessageDialog>(
        {.title = "PARTNER_AVATAR_CATEGORY_NAME_PRIVATE",
         .message = ReplaceAll(message, "CHARA_NAME", NameOfCharacter(avatarCharaCd))});
}

void AvatarSceneBaseController::ShowCategories() {
    std::vector<AvatarTile> tiles = Categories();
    if (IsForPartner()) {
        bool isSomebodyThere = _avatarDataManager.HasChosenPartner();
        // A tile that Categories() left closed stays closed. The partner tile is inserted after
        // this loop and so escapes it; with nobody chosen it shows the face of character 1.
        for (AvatarTile& tile : tiles) tile.isOpen &= isSomebodyThere;
        std::string shown = isSomebodyThere ? _avatarDataManager.AvatarCharaCd : "1";
        tiles.insert(tiles.begin(), {changePartnerTile, "AVATAR_CHANGE_PARTNER", FaceOfDoll(shown)});
    }
    _drawer->ShowCategories(std::move(tiles));
}

void AvatarSceneBaseController::OnSelectCategory(const std::string& itemCategoryCd) {
    // Returns before _currItemCategoryCd is set. The tile's code is no category, and
    // ShowThumbnailList would later hand it to ItemsOf.
    if (itemCategoryCd == changePartnerTile) return OnSelectChangePartner();
    _currItemCategoryCd = itemCategoryCd;
    _drawer->ShowItems(ItemsOf(itemCategoryCd));
}

void AvatarSceneBaseController::ShowThumbnailList() {
    if (_drawer->ShowsItems()) _drawer->ShowItems(ItemsOf(_currItemCategoryCd));
    if (_drawer->ShowsCharacters()) OnSelectChangePartner();
}

// One whose doll the player doesn't have cannot be chosen: nobody would stand there.
void AvatarSceneBaseController::OnSelectChangePartner() {
    std::vector<AvatarTile> characters;
    for (std::string_view selectable : AvatarConfig::SelectableCharaList) {
        std::string code(selectable), name = NameOfCharacter(code);
        characters.push_back({.code = code,
                              .caption = name.empty() ? "AVATAR_UNKNOWN_PARTNER" : name,
                              .picture = FaceOfDoll(code),
                              .isOpen = _avatarDataManager.HasDollOf(code),
                              .isChecked = code == _avatarDataManager.AvatarCharaCd});
    }
    _drawer->ShowCharacters(std::move(characters));
}

Routine<> AvatarSceneBaseController::OnClickPartnerThumbnail(std::string charaCd) {
    if (charaCd == _avatarDataManager.AvatarCharaCd) co_return;
    // Held until the routine ends, so it covers the change of character and both redraws. A tap on
    // the present partner has returned above without a pause.
    InputPause pause;
    co_await ChooseCharacter(std::move(charaCd));
    ShowCategories();
    ShowThumbnailList();
}

}  // namespace rosarium::avatar
