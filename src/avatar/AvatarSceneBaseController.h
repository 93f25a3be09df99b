#pragma once

#include <string>
#include <vector>

#include "avatar/AvatarDrawer.h"
#include "avatar/AvatarListScreen.h"

namespace rosarium::avatar {

// What the editors and the shops share: something to look at, above a drawer with the items of one avatar
// type.
class AvatarSceneBaseController : public AvatarListScreen {
  public:
    static void Describe(Description& d);

    Marks MarksOf(const UserAvatarItem& item) const override;
    Routine<> OnClickThumbnail(AvatarItemRef item) final;

  protected:
    // The items of that category, as the drawer is to show them.
    virtual AvatarItems ItemsOf(const std::string& itemCategoryCd) const = 0;
    // A tap on an item that is not grayed out.
    virtual Routine<> Choose(AvatarItemRef item) = 0;
    virtual bool IsChecked(const UserAvatarItem& item) const { return item.EquipFlg; }
    // Another than the present one.
    virtual Routine<> ChooseCharacter(std::string charaCd) { co_return; }
    virtual void OnSelectCategory(const std::string& itemCategoryCd);

    virtual std::vector<AvatarTile> Categories() const = 0;
    // His has a tile for changing the character before them; until she has chosen one, it alone opens.
    void ShowCategories();
    // Shows anew what the drawer has open.
    void ShowThumbnailList();
    bool IsForPartner() const;

    std::string SceneType;  // the avatar type; the layout says it
    Ref<AvatarDrawer> _drawer;
    Ref<Button> _finishButton;

  private:
    bool IsAnothersPrivate(const UserAvatarItem& item) const;
    // Tells whose it is.
    Routine<> OnClickGrayOutButton(std::string avatarCharaCd);
    void OnSelectChangePartner();
    Routine<> OnClickPartnerThumbnail(std::string charaCd);

    std::string _currItemCategoryCd;
};

}  // namespace rosarium::avatar
