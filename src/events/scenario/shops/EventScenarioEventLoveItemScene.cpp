/*
 * Runs the screen that shows her gold and gems over two lists: the items she can use and those on
 * sale. Build can run again after the first time, and then it refreshes the amounts and both lists
 * from the new status. A tap on a row starts a routine of its own for the use or the purchase, and
 * both end in Finish. Finish reloads, leaves by the way given with LoveItemRoute, or stays where
 * she is.
 */
#include "events/scenario/EventBackdrop.h"
#include "events/scenario/Routes.h"
#include "events/shell/FamilyScreens.h"
#include "foundations/LanguageManager.h"
#include "purchase/ItemRows.h"
#include "ui/Ask.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/Tabs.h"

namespace rosarium::scenario {
namespace {

// The items that raise her love: those that she has, and those that she can buy.
class EventScenarioEventLoveItemController : public ScenarioEventScene {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(EventScenarioEventLoveItemController, _backdrop, _gold, _gems, _tabs, _owned, _shop,
                      OnClickGoToShop));
    }

  private:
    ScreenPlan Plan() override {
        return EventPlan("LOVE_ITEM_SHOP_TITLE")
            .Packages(PackageTextureItem)
            .Masters<ItemMst, ShopItemMst>()
            .User("user/statusmin")
            .User("user/eventstatus")
            .User("item/list")
            .Footer();
    }

    void Build(const Replies& replies) override {
        _status = rosarium::UserStatus(replies);
        // Both lists below are given this status, so it must know the event before they are made.
        _status.SetScenarioEventParameter(EventCode());
        _gold->SetText(WithCommas(_status.gold));
        _gems->SetText(WithCommas(_status.point));
        _owned->Show(RowsToUse(replies, ItemMst::ITEM_CATEGORY_CODE_SCENARIO_PARAMETER, _status,
                               [this](auto& item) { RunAlone(OnUseButton(item)); }));
        _shop->Show(RowsToBuy(SHOP_CATEGORY_CODE::scenario_parameter_up_item, _status,
                              [this](auto& item) { RunAlone(OnPurchaseButton(item)); }));
        // The first Build gets false back and goes on. Later ones stop here, so the backdrop is
        // not shown twice and the tab she has open stays as it is.
        if (std::exchange(_isBuilt, true)) return;
        _backdrop->Show(*this);
        _tabs->SwitchTab(_owned->Count() == 0 ? 1 : 0);
    }

    // The item comes by value, because the routine waits and a reference to the row's item might
    // not live that long.
    Routine<> OnUseButton(OwnedItem item) {
        ItemUse use{.event_cd = EventCode(), .onStatus = Errors()};
        Finish(co_await OfferUse(item, use, ProceedText(), _status));
    }

    Routine<> OnPurchaseButton(ShopItem item) {
        Offer offer = item.ToOffer(_status);
        offer.order.event_cd = EventCode();
        offer.order.onStatus = Errors();
        offer.finish.goOn = ProceedText();
        offer.ways = {.gems = "GemShopScene", .gold = LessonScene};
        Finish(co_await OfferForSale(offer, _status));
    }

    // Without a text from the opener the button names my page, which is also where Finish goes
    // when no callback was given.
    std::string ProceedText() {
        const std::string& text = Given(LoveItemRoute).buttonText;
        return text.empty() ? "GOTO_MYPAGE" : text;
    }

    // Bought alone stays here and reloads. An end that is neither kind of purchase changes
    // nothing.
    void Finish(OfferEnd end) {
        if (end == OfferEnd::Bought) Reload();
        if (end != OfferEnd::BoughtAndGoesOn) return;
        auto proceed = Given(LoveItemRoute).cb;
        proceed ? proceed() : OpenScene("MyPageScene");
    }

    Routine<> OnClickGoToShop() {
        int answer = co_await Ask<ConfirmDialog>({.title = "GOTO_SHOP_CONFIRM_DIALOG_TITLE",
                                                  .message = "GOTO_SHOP_CONFIRM_DIALOG_MESSAGE",
                                                  .yes = "GOTO_SHOP_CONFIRM_DIALOG_BUTTON1_TEXT"});
        if (answer == ConfirmDialog::Yes) OpenScene("GemShopScene");
    }

    rosarium::UserStatus _status;
    bool _isBuilt = false;
    Ref<EventBackdrop> _backdrop;
    Ref<Label> _gold, _gems;
    Ref<Tabs> _tabs;
    Ref<List> _owned, _shop;
};
REGISTER_COMPONENT(EventScenarioEventLoveItemController);

}  // namespace
}  // namespace rosarium::scenario
