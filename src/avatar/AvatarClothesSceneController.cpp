/*
 * Dresses the doll on the stage, the player's own or her partner's, as IsForPartner tells. A
 * tapped item goes to the doll directly, while a new character or a reset changes the data first
 * and has LoadAvatar show the doll again. All three end in MarkChanged, which makes the finish
 * button usable; the first choice of a partner is saved at once instead.
 */
#include <algorithm>

#include "avatar/AvatarEditor.h"
#include "avatar/DollStage.h"
#include "tutorial/ChooseFirstPartner.h"

namespace rosarium::avatar {
namespace {

// The editor of her doll and that of his: MyAvatarClothesScene and PartnerAvatarClothesScene.
class AvatarClothesSceneController : public AvatarEditor {
  public:
    static void Describe(Description& d) {
        AvatarEditor::Describe(d);
        d.Has(MEMBERS(AvatarClothesSceneController, _stage, _resetButton, OnClickInitAvatarButton));
    }

  private:
    RoutineHandle LoadAvatar() override {
        // Decided anew with each load, because inviting a partner in between changes the answer.
        Offer(*_resetButton, !IsForPartner() || _avatarDataManager.HasChosenPartner());
        return _stage->Show(_avatarDataManager, SceneType);
    }

    std::vector<AvatarTile> Categories() const override {
        std::vector<AvatarTile> tiles = AvatarEditor::Categories();
        // Worked out before the extra tile goes in, so that it depends on the real categories
        // alone: the tile for everything opens as soon as one of them does.
        bool hasAny = std::ranges::any_of(tiles, &AvatarTile::isOpen);
        PictureFile picture = AvatarDrawer::PictureOfCategory(SceneType + "_01");
        tiles.insert(tiles.begin(), {SceneType + "_00", "FILTER_ALL", picture, hasAny});
        return tiles;
    }

    ScreenPlan Plan() override {
        ScreenPlan plan = AvatarEditor::Plan();
        return IsForPartner() ? plan.Also([] { return PrepareFirstUse(FirstUse::AvatarPrince); }) : plan;
    }

    Routine<> OpenedRoutine() override {
        if (!IsForPartner()) co_return;
        co_await ChooseFirstPartner(!_avatarDataManager.HasChosenPartner(), [this](std::string charaCd) {
            return SaveFirstPartner(std::move(charaCd));
        });
    }

    // Whoever is her partner already keeps what he wears.
    Routine<> SaveFirstPartner(std::string charaCd) {
        if (charaCd != _avatarDataManager.AvatarCharaCd) _avatarDataManager.ChangePartner(std::move(charaCd));
        // The doll and the tiles are drawn from the changed data, and the save comes last so that
        // it finds the new partner in place.
        _avatarDataManager.InvitePartner();
        co_await LoadAvatar();
        ShowCategories();
        co_await OnSaveAvatar();
    }

    Routine<> Choose(AvatarItemRef item) override {
        if (item->EquipFlg) {
            co_await _stage->Doll().PutOffAvatar(item);
        } else {
            // Whoever dresses him wants to see him.
            if (IsForPartner()) _avatarDataManager.ReDispPartnerAvatar();
            co_await _stage->Doll().EquipAvatar(item);
            _stage->Sparkle();
        }
        MarkChanged();
    }

    Routine<> ChooseCharacter(std::string charaCd) override {
        _avatarDataManager.ChangePartner(std::move(charaCd));
        co_await LoadAvatar();
        _stage->Sparkle();
        MarkChanged();
    }

    Routine<> OnClickInitAvatarButton() {
        InputPause pause;
        const std::string& charaCd = _avatarDataManager.AvatarCharaCd;
        // Only flags change here, and the doll follows in LoadAvatar. Items of other types keep
        // theirs, so a reset of one doll does not undress the other. For a partner a starting item
        // must also fit his character: of two starting items with one that fits, he wears just
        // that one.
        for (auto& item : _avatarDataManager.TempAvatarList()) {
            if (item->IsOfType(SceneType))
                item->EquipFlg = item->InitEquipFlg() && (!IsForPartner() || item->Fits(charaCd));
        }
        co_await LoadAvatar();
        ShowThumbnailList();
        MarkChanged();
    }

    Ref<DollStage> _stage;
    Ref<Button> _resetButton;
};
REGISTER_COMPONENT(AvatarClothesSceneController);

}  // namespace
}  // namespace rosarium::avatar
