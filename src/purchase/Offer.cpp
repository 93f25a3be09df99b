#include "purchase/Offer.h"

namespace rosarium {
namespace {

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
    order.count = co_await Ask<CountDialog>(offer.goods);
    if (order.count == dismissed) co_return OfferEnd::Declined;

    Purchase purchase = co_await Buy(order, status);
    if (!purchase) {
        co_await TellFailure(purchase, offer.ways);
        co_return OfferEnd::Failed;
    }
    co_await ShowCommonBonusGetModal(purchase.reply.complete_bonus_list);
    if (offer.tellOutcome) offer.tellOutcome(offer.finish, order.count, purchase.reply);
    offer.finish.changes.push_back(PaymentOf(offer, status));
    bool goesOn = co_await Ask<FinishDialog>(offer.finish) == FinishDialog::GoOn;
    co_return goesOn ? OfferEnd::BoughtAndGoesOn : OfferEnd::Bought;
}

}  // namespace rosarium
