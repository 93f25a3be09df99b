/*
 * Shows two lists, the minigame point items that the player owns and those on sale, above her
 * points and gold. Build fills everything from one UserStatus, and both button routines hand that
 * same _status on, so what they show afterwards comes from it. Using or buying may end with the
 * wish to go on, which opens the mission scene.
 */
#include "assets/packages/Packages.h"
#include "foundations/LanguageManager.h"
#include "purchase/ItemRows.h"
#include "ui/Screen.h"
#include "ui/views/List.h"
#include "ui/views/Tabs.h"

namespace rosarium::shop {
namespace {

// Where the player uses and buys what raises the points that parameter missions ask for.
class FriendshipItemController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(FriendshipItemController, _tabs, _userItemList, _shopItemList, _userPoint, _userGold));
    }

  private:
    // The values go to SwitchTab, so their order has to match that of the tabs.
    enum Tab { Owned, OnSale };
    static constexpr const char* missionScene = "MissionScene";
    static constexpr const char* goToMission = "FRIENDSHIP_ITEM_GO_TO_MISSION";

    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureItem)
            .Masters<ItemMst, ShopItemMst>()
            .User("user/statusmin")
            .User("item/list")
            .Header("FRIENDSHIP_ITEM_SHOP_TITLE", Back::To(missionScene))
            .Footer();
    }

    void Build(const Replies& replies) override {
        _status = UserStatus(replies);
        _userItemList->Show(RowsToUse(replies, ItemMst::ITEM_CATEGORY_CODE_MINIGAME_POINT, _status,
                                      [this](auto& item) { RunAlone(OnUseButton(item)); }));
        _shopItemList->Show(RowsToBuy(SHOP_CATEGORY_CODE::parameter_up_item, _status,
                                      [this](auto& item) { RunAlone(OnPurchaseButton(item)); }));
        ShowBalances();
        // The exchange yields the old value, so the first Build alone picks a tab: the owned items
        // if there are any, else the shop. Later calls leave her on the tab that she has chosen.
        if (!std::exchange(_hasChosenTab, true))
            _tabs->SwitchTab(_userItemList->Count() > 0 ? Owned : OnSale);
    }

    void ShowBalances() {
        _userPoint->SetText(WithCommas(_status.point));
        _userGold->SetText(WithCommas(_status.gold));
    }

    Routine<> OnPurchaseButton(ShopItem item) {
        Offer offer = item.ToOffer(_status);
        offer.finish.goOn = goToMission;
        // Runs when the outcome is told and writes the balances anew from _status.
        offer.tellOutcome = [this](auto&&...) { ShowBalances(); };
        if (co_await OfferForSale(offer, _status) == OfferEnd::BoughtAndGoesOn) OpenScene(missionScene);
    }

    Routine<> OnUseButton(OwnedItem item) {
        OfferEnd end = co_await OfferUse(item, {}, goToMission, _status);
        if (end == OfferEnd::BoughtAndGoesOn) OpenScene(missionScene);
        // The use changes what she owns, so the lists are built again.
        if (end == OfferEnd::Bought) Reload();
    }

    UserStatus _status;
    bool _hasChosenTab = false;
    Ref<Tabs> _tabs;
    Ref<List> _userItemList;
    Ref<List> _shopItemList;
    Ref<Label> _userPoint;
    Ref<Label> _userGold;
};
REGISTER_COMPONENT(FriendshipItemController);

}  // namespace
}  // namespace rosarium::shop
