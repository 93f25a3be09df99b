/*
 * Runs the screen of the item box with its tabs for items, cards and home frames. Plan gathers the
 * masters and lists, Build hands the replies to the tabs and returns to the tab last open, and
 * OnClickTab notes each change of tab in the scene's arguments. The introduction to the card tab
 * waits until the screen is open.
 */
#include "assets/packages/Packages.h"
#include "economy/items/itembox/ItemBoxTabs.h"
#include "events/state/EventManager.h"
#include "records/CharaMst.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/views/Tabs.h"

namespace rosarium::items {
namespace {

class ItemBoxController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ItemBoxController, _tabs, _items, _cards, _frames, OnClickTab));
    }

  private:
    // These must match the order of the tabs in _tabs, because ActiveTabIndex() is compared with
    // them and SwitchTab gets them as a number.
    enum Tab { ItemTab, CardTab, FrameTab };

    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureItem, PackageTextureCard, PackageTextureChara, NotPackageTextureCard)
            .Packages(PackageVoiceCommon, PackageVoiceMypage)
            .Masters<ItemMst, CardMst, CharaMst, MyPageFrameMst, ScenarioEvent, CollectEvent>()
            .User("user/status")
            .User("user/eventstatus")
            .User("item/list")
            .User("card/list")
            .User("mypageframe/list")
            .Also([] { return PrepareFirstUse(FirstUse::ItemBoxCard); })
            .Header("ITEM_BOX_SCENE_TITLE", Back::None())
            .Footer();
    }

    void Build(const Replies& replies) override {
        // Each tab takes its own lists from the same replies, so an action dropped from Plan
        // leaves a tab without its data.
        _items->Show(replies);
        _cards->Show(replies);
        _frames->Show(
            UserMyPageFrame::Owned(replies.List<OwnedMyPageFrame>("mypageframe/list", "mypageframe_list")));
        // Any other number, 0 included, leaves the tab as it stands, so a stray value in the
        // arguments does no harm.
        if (int64_t tab = Given<ScreenPlace>().tab; tab == CardTab || tab == FrameTab)
            _tabs->SwitchTab(int(tab));
    }

    Routine<> OpenedRoutine() override {
        // Set before the call below. If Build went back to the card tab, that call is what shows
        // its introduction.
        _isOpen = true;
        return OnClickTab();
    }

    Routine<> OnClickTab() {
        Given<ScreenPlace>().tab = _tabs->ActiveTabIndex();  // for the way back
        if (_isOpen && _tabs->ActiveTabIndex() == CardTab) co_await ShowFirstUse(FirstUse::ItemBoxCard);
    }

    bool _isOpen = false;
    Ref<Tabs> _tabs;
    Ref<ItemPagingListViewController> _items;
    Ref<CardPagingListViewController> _cards;
    Ref<MyPageFramePagingListViewController> _frames;
};
REGISTER_COMPONENT(ItemBoxController);

}  // namespace
}  // namespace rosarium::items
