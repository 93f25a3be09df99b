#include <algorithm>
#include <utility>

#include "events/scenario/EventBackdrop.h"
#include "events/scenario/Routes.h"
#include "events/scenario/shops/LoveItems.h"
#include "events/shell/FamilyScreens.h"
#include "foundations/LanguageManager.h"
#include "purchase/Buy.h"
#include "purchase/GoodsRow.h"
#include "purchase/ItemEffects.h"
#include "purchase/Offer.h"
#include "purchase/UseItem.h"
#include "records/ItemMst.h"
#include "records/ShopItemMst.h"
#include "ui/Ask.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/Tabs.h"

namespace rosarium::scenario {
namespace {

constexpr auto ITEM_CATEGORY_CODE_SCENARIO_PARAMETER = "nml_008";
constexpr auto SHOP_CATEGORY_CODE_SCENARIO_PARAMETER_UP_ITEM = "10";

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
        _status.SetScenarioEventParameter(EventCode());
        _gold->SetText(WithCommas(_status.gold));
        _gems->SetText(WithCommas(_status.point));
        ShowOwned(replies.List<OwnedItem>("item/list", "item_list"));
        ShowShop();
        if (std::exchange(_isBuilt, true)) return;
        _backdrop->Show(*this);
        _tabs->SwitchTab(_owned->Count() == 0 ? 1 : 0);
    }

    Goods GreyedIfDue(Goods row, LoveItemDeed deed, int64_t start, int64_t end) const {
        std::string_view attention = AttentionOf(deed, start, end, _status);
        row.isDisabled = !attention.empty();
        if (row.isDisabled) row.attention = Localize(attention);
        return row;
    }

    void ShowOwned(std::vector<OwnedItem> items) {
        std::ranges::stable_sort(items, {}, &OwnedItem::item_cd);
        std::vector<Goods> rows;
        for (const OwnedItem& owned : items) {
            const ItemMst& item = Masters::Row<ItemMst>(owned.item_cd);
            if (item.category_cd != ITEM_CATEGORY_CODE_SCENARIO_PARAMETER) continue;
            rows.push_back(
                GreyedIfDue({.reward = {RewardKind::Item, item.item_cd},
                             .name = item.item_name,
                             .description = item.description,
                             .amount = Localize("LOVE_ITEM_OWNED_COUNT", owned.item_count),
                             .onButton = [=, this] { RunAlone(OnUseButton(item, owned.item_count)); }},
                            LoveItemDeed::Use, item.use_start, item.use_end));
        }
        _owned->Show(std::move(rows));
    }

    void ShowShop() {
        std::vector<ShopItemMst> items = Masters::All<ShopItemMst>();
        std::ranges::stable_sort(items, {}, &ShopItemMst::order_no);
        std::vector<Goods> rows;
        for (const ShopItemMst& item : items) {
            bool isListed =
                item.show_flg && item.shop_category_cd == SHOP_CATEGORY_CODE_SCENARIO_PARAMETER_UP_ITEM;
            if (!isListed || !Masters::Find<ItemMst>(item.item_cd)) continue;
            rows.push_back(GreyedIfDue({.reward = {RewardKind::Item, item.item_cd},
                                        .name = item.shop_item_name,
                                        .description = item.shop_item_description,
                                        .price = Price::Of(item.point_price, item.gold_price),
                                        .onButton = [=, this] { RunAlone(OnPurchaseButton(item)); }},
                                       LoveItemDeed::Purchase, item.start, item.end));
        }
        _shop->Show(std::move(rows));
    }

    Routine<> OnUseButton(ItemMst item, int64_t owned) {
        const ItemEffect effect(item.category_cd, item.item_effect);
        const rosarium::UserStatus before = _status;
        int count =
            co_await Ask<CountDialog>({.reward = {RewardKind::Item, item.item_cd},
                                       .name = item.item_name,
                                       .description = item.description,
                                       .most = std::min(item.use_limit, owned),
                                       .changes = [=](int units) { return effect.Preview(units, before); },
                                       .wording = CountDialog::Using});
        if (count == dismissed) co_return;
        ItemUse use{.item_cd = item.item_cd, .count = count, .event_cd = EventCode(), .onStatus = Errors()};
        if (!co_await UseItem(use, _status)) co_return co_await TellFailure({.end = Purchase::End::Refused});

        int answer =
            co_await Ask<FinishDialog>({.title = "USE_DIALOG_TITLE",
                                        .message = Localize("MESSAGE_FINISH_USE_ITEM", item.item_name, count),
                                        .changes = effect.Outcome(count, before, _status),
                                        .goOn = ProceedText()});
        Finish(answer == FinishDialog::GoOn);
    }

    Routine<> OnPurchaseButton(ShopItemMst item) {
        const ItemEffect effect(Masters::Row<ItemMst>(item.item_cd).category_cd, item.item_effect);
        const rosarium::UserStatus before = _status;
        Offer offer{.order = {.shop_item_cd = item.shop_item_cd,
                              .price = Price::Of(item.point_price, item.gold_price),
                              .event_cd = EventCode(),
                              .onStatus = Errors()},
                    .goods = {.reward = {RewardKind::Item, item.item_cd},
                              .name = item.shop_item_name,
                              .description = item.shop_item_description,
                              .most = MostToBuy(item, before),
                              .changes = [=](int units) { return effect.Preview(units, before); }},
                    .finish = {.goOn = ProceedText()},
                    .ways = {.gems = "GemShopScene", .gold = LessonScene}};
        offer.tellOutcome = [&](auto& finish, int count, auto&) {
            finish.changes = effect.Outcome(count, before, _status);
        };
        OfferEnd end = co_await OfferForSale(offer, _status);
        if (end == OfferEnd::Bought || end == OfferEnd::BoughtAndGoesOn)
            Finish(end == OfferEnd::BoughtAndGoesOn);
    }

    std::string ProceedText() {
        const std::string& text = Given(LoveItemRoute).buttonText;
        return text.empty() ? "GOTO_MYPAGE" : text;
    }

    void Finish(bool proceeds) {
        if (!proceeds) return void(Reload());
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
