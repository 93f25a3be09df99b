#include <algorithm>

#include "assets/packages/Packages.h"
#include "economy/items/shop/ShopItem.h"
#include "foundations/LanguageManager.h"
#include "foundations/Period.h"
#include "purchase/UseItem.h"
#include "records/ItemMst.h"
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
    enum Tab { Owned, OnSale };
    static constexpr const char* ITEM_CATEGORY_CODE_MINIGAME_POINT = "nml_003";
    static constexpr const char* missionScene = "MissionScene";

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
        _userItemList->Show(OwnedRows(replies.List<OwnedItem>("item/list", "item_list")));
        _shopItemList->Show(ShopRows());
        ShowBalances();
        if (!std::exchange(_hasChosenTab, true))
            _tabs->SwitchTab(_userItemList->Count() > 0 ? Owned : OnSale);
    }

    void ShowBalances() {
        _userPoint->SetText(WithCommas(_status.point));
        _userGold->SetText(WithCommas(_status.gold));
    }

    std::vector<Goods> OwnedRows(std::vector<OwnedItem> owned) {
        std::ranges::stable_sort(owned, {}, &OwnedItem::item_cd);
        std::vector<Goods> rows;
        for (const OwnedItem& held : owned) {
            const ItemMst& item = Masters::Row<ItemMst>(held.item_cd);
            if (item.category_cd != ITEM_CATEGORY_CODE_MINIGAME_POINT) continue;
            bool isUsable =
                InPeriod(_status.Timestamp, item.use_start, item.use_end, PeriodEnd::OutsideOrNone);
            rows.push_back(
                {.reward = {RewardKind::Item, item.item_cd},
                 .name = item.item_name,
                 .description = item.description,
                 .amount = Localize("OWNED_COUNT", held.item_count),
                 .attention = isUsable ? "" : Localize("ATTENTION_OUT_OF_TERM_CANT_USE"),
                 .isDisabled = !isUsable,
                 .onButton = [this, item, held] { StartRoutine(OnUseButton(item, held.item_count)); }});
        }
        return rows;
    }

    std::vector<Goods> ShopRows() {
        std::vector<Goods> rows;
        for (ShopItem& item : ShopItem::Shown()) {
            if (!item.IsOf(SHOP_CATEGORY_CODE::parameter_up_item)) continue;
            item.master.purchased_only_flg = false;  // this shop takes all gems alike
            Goods& row = rows.emplace_back(item.ToGoods());
            row.priceText = Localize(row.price->IsGold() ? "GOLD_LABEL_WITH_UNIT" : "POINT_LABEL_WITH_UNIT",
                                     row.price->amount);
            row.isDisabled = !item.IsOnSaleAt(_status.Timestamp);
            if (row.isDisabled) row.attention = Localize("ATTENTION_OUT_OF_TERM_CANT_PURCHASE");
            row.onButton = [this, item] { StartRoutine(OnPurchaseButton(item)); };
        }
        return rows;
    }

    Routine<> OnPurchaseButton(ShopItem item) {
        Offer offer = item.ToOffer();
        offer.goods.most =
            std::min<int64_t>(item.GetPrice().Affordable(_status), item.master.one_time_limit_count);
        offer.goods.changes = [effect = item.Effect(), now = _status](int count) {
            return effect.Preview(count, now);
        };
        offer.tellOutcome = [this, effect = item.Effect(), before = _status](auto& finish, int count, auto&) {
            finish.changes = effect.Outcome(count, before, _status);
            ShowBalances();
        };
        offer.finish.goOn = "FRIENDSHIP_ITEM_GO_TO_MISSION";
        if (co_await OfferForSale(offer, _status) == OfferEnd::BoughtAndGoesOn) OpenScene(missionScene);
    }

    Routine<> OnUseButton(ItemMst item, int64_t owned) {
        const ItemEffect effect(item.category_cd, item.item_effect);
        const UserStatus before = _status;
        int count =
            co_await Ask<CountDialog>({.reward = {RewardKind::Item, item.item_cd},
                                       .name = item.item_name,
                                       .remark = Localize("OWNED_COUNT", owned),
                                       .description = item.description,
                                       .most = std::min(item.use_limit, owned),
                                       .changes = [=](int chosen) { return effect.Preview(chosen, before); },
                                       .wording = CountDialog::Using});
        if (count == dismissed) co_return;
        if (!co_await UseItem({.item_cd = item.item_cd, .count = count}, _status)) {
            co_return co_await TellFailure({.end = Purchase::End::Refused});
        }
        int answer =
            co_await Ask<FinishDialog>({.title = "USE_FINISH_TITLE",
                                        .message = Localize("MESSAGE_FINISH_USE_ITEM", item.item_name, count),
                                        .changes = effect.Outcome(count, before, _status),
                                        .goOn = "FRIENDSHIP_ITEM_GO_TO_MISSION"});
        if (answer == FinishDialog::GoOn) co_return OpenScene(missionScene);
        Reload();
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
