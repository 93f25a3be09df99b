#pragma once

#include <vector>

#include "avatar/AvatarListScreen.h"
#include "records/UserStatus.h"
#include "ui/views/ChoiceButton.h"
#include "ui/views/PagedCollection.h"
#include "ui/views/Tabs.h"

namespace rosarium::avatar {

// All that the player owns, on a tab for each avatar type. The sale is the same with other cells and taps.
class AvatarClosetSceneController : public AvatarListScreen {
  public:
    static void Describe(Description& d);

    Marks MarksOf(const UserAvatarItem& item) const override { return {.isWorn = item.EquipFlg}; }
    Routine<> OnClickThumbnail(AvatarItemRef item) override;

  protected:
    void Created() override;
    ScreenPlan Plan() override;
    void Build(const Replies& replies) override;
    // Shows all tabs anew; the player stays on her pages.
    void ExecReSort();

    UserStatus _userStatus;

  private:
    void InitFilter(Node& tab, std::string_view avatarType);
    void ShowCapacity();
    Routine<> OnClickShowBuyModal();

    // Of each tab, in the order of now: among equals a new order keeps the one before.
    std::vector<AvatarItems> _gridDataSource;
    Ref<Tabs> _tabs;
    Ref<Node> _pages;  // one ClosetTabView for each tab
    Ref<ChoiceButton> _sortButton;
    Ref<Label> _roomAvatarCount;
};

}  // namespace rosarium::avatar
