/*
 * Runs a whole purchase or use of items as one routine: the count dialog, the request, then a
 * failure notice or the finish dialog. The status is copied before the request, because the
 * request changes it and the finish dialog tells old and new values side by side. Dismissing the
 * count dialog ends the routine before anything is sent.
 */
#include "purchase/Offer.h"

#include <algorithm>

#include "foundations/LanguageManager.h"

namespace rosarium {
namespace {

// The status already has the balance after the payment, so the earlier one is found by adding the
// cost back: 700 gold left after 3 units at 100 gives 1000 before and 700 after.
ValueChange PaymentOf(const Offer& offer, const UserStatus& status) {
    const Price& price = offer.order.price;
    int64_t left = price.IsGold() ? status.gold : status.point;
    return {price.IsGold() ? offer.goldName : "GEM", SafeSum(left, price.Total(offer.order.count)), left};
}

}  // namespace

Routine<OfferEnd> OfferForSale(Offer offer, UserStatus& status) {
    Order& order = offer.order;
    offer.goods.price = order.price;
    offer.goods.balance = order.price.Balance(status);
    const UserStatus before = status;
    // Changes that the caller has set stay. The lambda holds copies of the effect and the earlier
    // status, so it depends on neither later on.
    if (!offer.goods.changes)
        offer.goods.changes = [=, effect = offer.effect](int count) { return effect.Preview(count, before); };
    order.count = co_await Ask<CountDialog>(offer.goods);
    if (order.count == dismissed) co_return OfferEnd::Declined;

    Purchase purchase = co_await Buy(order, status);
    if (!purchase) {
        co_await TellFailure(purchase, offer.ways);
        co_return OfferEnd::Failed;
    }
    co_await ShowCommonBonusGetModal(purchase.reply.complete_bonus_list);
    offer.finish.changes = offer.effect.Outcome(order.count, before, status);
    // The callback runs after the effect's changes are set and before the payment is added, so it
    // can alter them and the payment still stands last.
    if (offer.tellOutcome) offer.tellOutcome(offer.finish, order.count, purchase.reply);
    offer.finish.changes.push_back(PaymentOf(offer, status));
    bool goesOn = co_await Ask<FinishDialog>(offer.finish) == FinishDialog::GoOn;
    co_return goesOn ? OfferEnd::BoughtAndGoesOn : OfferEnd::Bought;
}

Routine<OfferEnd> OfferUse(OwnedItem owned, ItemUse use, std::string goOn, UserStatus& status) {
    const ItemMst item = Masters::Row<ItemMst>(owned.item_cd);
    const ItemEffect effect(item.category_cd, item.item_effect);
    const UserStatus before = status;
    use.item_cd = item.item_cd;
    // The picker ends at the smaller of the use limit and the owned count: a limit of 10 with 4
    // owned offers 4.
    use.count =
        co_await Ask<CountDialog>({.reward = {RewardKind::Item, item.item_cd},
                                   .name = item.item_name,
                                   .remark = Localize("OWNED_COUNT", owned.item_count),
                                   .description = item.description,
                                   .most = std::min(item.use_limit, owned.item_count),
                                   .changes = [=](int count) { return effect.Preview(count, before); },
                                   .wording = CountDialog::Using});
    if (use.count == dismissed) co_return OfferEnd::Declined;
    if (!co_await UseItem(use, status)) {
        co_await TellFailure({.end = Purchase::End::Refused});
        co_return OfferEnd::Failed;
    }
    bool goesOn =
        co_await Ask<FinishDialog>({.title = "USE_FINISH_TITLE",
                                    .message = Localize("MESSAGE_FINISH_USE_ITEM", item.item_name, use.count),
                                    .changes = effect.Outcome(use.count, before, status),
                                    .goOn = goOn}) == FinishDialog::GoOn;
    co_return goesOn ? OfferEnd::BoughtAndGoesOn : OfferEnd::Bought;
}

}  // namespace rosarium
