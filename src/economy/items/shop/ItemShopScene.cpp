/*
 * Sells items for the player's currencies and shows what each purchase changes. Build joins the
 * goods on display with what she owns and with her purchase limits, and makes a row of each. A tap
 * runs OnPurchaseButton, which settles the scenario event first, then adapts the offer and has it
 * sold. The preview and the outcome are worked out from copies of _status and from its live value,
 * so the moment at which each is taken matters.
 */
#include <algorithm>

#include "assets/packages/Packages.h"
#include "core/IUIManager.h"
#include "core/net/Statuses.h"
#include "economy/items/status/ItemEventSelectUtil.h"
#include "engine/base/Log.h"
#include "foundations/LanguageManager.h"
#include "foundations/Period.h"
#include "purchase/ShopItem.h"
#include "records/ItemMst.h"
#include "ui/Screen.h"
#include "ui/views/List.h"

namespace rosarium::shop {
namespace {

// What a collect event has collected is no item in the box: the event counts it.
int64_t OwnedCountOf(const ShopItem& item, const UserStatus& status) {
    if (!item.IsOf(SHOP_CATEGORY_CODE::collect_item)) return item.userItemCount;
    // The first collect event stands for all; without one the count is 0.
    return status.collectStatus.empty() ? 0 : status.collectStatus.front().collect_event_parameter;
}

// What is not used at once raises nothing yet, but she has more of it.
std::vector<ValueChange> PreviewOfPurchase(const ShopItem& item, int count, const UserStatus& status) {
    int64_t owned = OwnedCountOf(item, status);
    return {{"USER_ITEM_COUNT", owned, SafeSum(owned, count)}};
}

// For a collect item the count after the purchase is the known end, and the start is counted back
// from it: 12 collected after buying 5 shows 7 to 12. Other items show the same change as the
// preview, from the count held before.
std::vector<ValueChange> OutcomeOfPurchase(const ShopItem& item, int count, const UserStatus& before,
                                           const UserStatus& after) {
    if (!item.IsOf(SHOP_CATEGORY_CODE::collect_item)) return PreviewOfPurchase(item, count, before);
    int64_t collected = OwnedCountOf(item, after);
    return {{"USER_ITEM_COUNT", SafeSum(collected, -count), collected}};
}

class ItemShopController : public Screen {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(ItemShopController, _list)); }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureItem)
            .Masters<ShopItemMst, ItemMst>()
            .User("user/status")
            .User("user/eventstatus")
            .User("item/list")
            .User("shop/getlimititem")
            .Header("ITEM_SHOP_TITLE")
            .Footer();
    }

    void Build(const Replies& replies) override {
        _status = UserStatus(replies);
        // Keyed by code, so that the loop below can look up each item's count and limit.
        Table<&OwnedItem::item_cd> owned(replies.List<OwnedItem>("item/list", "item_list"));
        Table<&ShopLimitItem::shop_item_cd> limits(
            replies.List<ShopLimitItem>("shop/getlimititem", "shop_list"));
        std::vector<Goods> rows;
        for (ShopItem& item : ShopItem::Shown()) {
            const ShopItemMst& row = item.master;
            if (!InPeriod(_status.Timestamp, row.display_start, row.display_end, PeriodEnd::InsideOrNone))
                continue;
            if (!item.Effect().RaisesAny())
                LOG_WARNING("Not user status target (itemEffectTarget) item category code : {}",
                            item.itemCategoryCd);
            // Both have to be filled in before RowOf, which copies the item into the button's
            // closure. An item without an entry keeps the values it came with.
            if (auto held = owned.Find(row.item_cd)) item.userItemCount = held->item_count;
            if (auto limit = limits.Find(row.shop_item_cd)) item.limit = *limit;
            rows.push_back(RowOf(item));
        }
        _list->Show(std::move(rows));
    }

    Goods RowOf(const ShopItem& item) {
        Goods row = item.ToGoods(_status);
        row.onButton = [this, item] { StartRoutine(OnPurchaseButton(item)); };
        const ShopLimitItem& limit = item.limit;
        // A disabled row keeps the attention it already has. With a limit of 5 and 2 bought, the
        // text gets 5 and 3.
        if (!row.isDisabled && limit.buy_limit > 0 && limit.constraint_type == "daily")
            row.attention = Localize("ATTENTION_DAILY_PURCHASE_LIMIT_COUNT", limit.buy_limit,
                                     limit.buy_limit - limit.buy_count);
        return row;
    }

    // The scenario event that the purchase counts for; empty when the player has entered none, and none when
    // she does not choose.
    Routine<Option<std::string>> ChooseEvent(const ShopItem& item) const {
        using namespace ItemEventSelectUtil;
        // The parent category is left empty, so here the item's own category alone can lead to the
        // dialog.
        if (GetItemModalType(item.itemCategoryCd, "", _status) == ModalType::SelectEvent)
            co_return co_await OpenEventSelectModal(_status);
        const auto& events = _status.scenarioStatus;
        auto first = std::ranges::find_if(events, &UserStatus::Scenario::IsEntry);
        co_return first == events.end() ? "" : first->event_cd;
    }

    Routine<> OnPurchaseButton(ShopItem item) {
        Option<std::string> event = co_await ChooseEvent(item);
        // None means that she closed the dialog, so nothing is bought. An empty code is a value
        // and goes on.
        if (!event) co_return;
        Offer offer = item.ToOffer(_status);
        offer.order.event_cd = *event;
        offer.order.onStatus[Statuses::NotPeriodScenarioEventError] = [](const WWWRecoverbleError& error) {
            LOG_INFO("{}", error.Message());
            UIManager::Instance().ShowEventPeriodErrorModal();
        };
        // Has to come before the lambdas below copy _status, so that their copies know the chosen
        // event.
        _status.SetScenarioEventParameter(offer.order.event_cd);
        // Goods that are used at once keep the changes that ToOffer gave them. The others raise
        // nothing yet, so their owned count is shown instead.
        if (!item.master.immediate_use_flg) {
            offer.goods.changes = [item, now = _status](int count) {
                return PreviewOfPurchase(item, count, now);
            };
            // `before` is a copy from now, while _status is read through `this` when the outcome
            // is told. Reading both at the same time would lose the difference.
            offer.tellOutcome = [this, item, before = _status](auto& finish, int count, auto&) {
                finish.changes = OutcomeOfPurchase(item, count, before, _status);
            };
        }
        offer.goldName = "GOLD_ORIGINAL";
        // The reload fetches counts and limits again, as the rows hold copies from the last Build.
        if (co_await OfferForSale(offer, _status) == OfferEnd::Bought) Reload();
    }

    UserStatus _status;
    Ref<List> _list;
};
REGISTER_COMPONENT(ItemShopController);

}  // namespace
}  // namespace rosarium::shop
