/*
 * Buys one order: tests the balances at hand, sends the request, writes the new totals into the
 * status and reports how it ended. Shortages found here and those that the server reports become
 * the same kind of Purchase through ShortOf, so TellFailure needs to know only one form.
 * TellFailure is a separate step for the caller, since Buy itself opens no dialog for a shortage
 * that it finds before sending.
 */
#include "purchase/Buy.h"

#include "core/net/Statuses.h"
#include "foundations/LanguageManager.h"
#include "purchase/Balances.h"
#include "ui/InputPause.h"
#include "ui/OpenScene.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium {
namespace {

using End = Purchase::End;
constexpr const char* buyAction = "shop/buyitem";

Purchase ShortOf(const Price& price, const UserStatus& status) {
    // Indexed by the number of the currency, so the entries have to keep the order of Currency.
    constexpr End ends[] = {End::ShortOfGems, End::ShortOfPaidGems, End::ShortOfGold};
    return {.end = ends[int(price.currency)], .price = price.amount, .balance = price.Balance(status)};
}

// What the order takes of gems of any kind: for one unit, or for all.
Price GemsOf(const Order& order, int count) {
    // The closet is paid once, whatever the count, and in gems even when the goods cost gold. If
    // three units come to 150 gems and the closet to 100, the order takes 250. An unset flag
    // counts like false.
    int64_t closet = order.buy_closet_flg == true ? order.closetPrice : 0;
    return {Currency::Gems, SafeSum(order.price.IsGold() ? 0 : order.price.Total(count), closet)};
}

// Only a currency that pays is tested.
Option<Purchase> FindShortage(const Order& order, const UserStatus& status) {
    const Price& price = order.price;
    // The test is for the whole count, but what gets reported is the price of one unit.
    bool lacksOwn = price.amount > 0 && price.Balance(status) < price.Total(order.count);
    // Paid gems come before the sum of all gems, so that a player who lacks them is told of that
    // kind and not of gems in general.
    if (lacksOwn && price.currency == Currency::PaidGems) return ShortOf(price, status);
    int64_t gems = GemsOf(order, order.count).amount;
    if (gems > 0 && status.point < gems) return ShortOf(GemsOf(order, 1), status);
    // Reached by a gold order whose closet, if any, can be paid: a lack of gems for the closet is
    // reported before a lack of gold.
    if (lacksOwn) return ShortOf(price, status);
    return {};
}

User RequestOf(const Order& order) {
    JsonValue::Object asked{{"shop_item_cd", order.shop_item_cd},
                            {"buy_count", order.count},
                            {"buy_type", order.price.IsGold() ? 2 : 1}};
    if (!order.event_cd.empty()) asked.emplace_back("event_cd", order.event_cd);
    if (!order.scene_key.empty()) asked.emplace_back("scene_key", order.scene_key);
    // Tests whether the flag is set, not its value: a refused closet is sent as 0, and only an
    // order without the question leaves the key out.
    if (order.buy_closet_flg) asked.emplace_back("buy_closet_flg", int(*order.buy_closet_flg));
    return User(buyAction, std::move(asked));
}

// Totals that the reply lacks stay as they are, and so does the collect parameter, which falls
// back on its own value. The scenario event's parameter differs: without one in the reply, 0 is
// handed on.
void UpdateUserStatusByShopBuyItem(const Json& reply, const std::string& eventCd, UserStatus& status) {
    TakeBalances(reply, status,
                 {{"point", &UserStatus::point},
                  {"gold", &UserStatus::gold},
                  {"avatar_p", &UserStatus::avatar_point},
                  {"minigame_p", &UserStatus::minigame_point},
                  {"stamina_p", &UserStatus::stamina_point},
                  {"love_p1", &UserStatus::love_p_a},
                  {"love_p2", &UserStatus::love_p_b},
                  {"room_avatar_max", &UserStatus::room_avatar_max},
                  {"room_coordinate_max", &UserStatus::room_coordinate_max}});
    status.UpdateScenarioEventParameter(eventCd, reply["scenario_event_parameter"].As<double>().GetOrElse(0));
    if (status.collectStatus.empty()) return;
    int64_t& collected = status.collectStatus.front().collect_event_parameter;
    collected = reply.GetAsLong("collect_event_parameter", collected);
}

Purchase FailureOf(const Replies& replies, const Order& order, const UserStatus& status) {
    // Comes first because an abandoned call is reported as such, without looking at a refusal.
    if (replies.HowItEnded() == Replies::Outcome::Abandoned) return {.end = End::Abandoned};
    std::string refusal = replies.Refusal().Status();
    // The server can find a shortage that the test before sending did not. The balance reported
    // with it is still the one in `status`, as a failed call updates nothing.
    if (refusal == Statuses::NotGoldOrPointError) return ShortOf(order.price, status);
    if (refusal == Statuses::NotGemQuantityError) return ShortOf(GemsOf(order, 1), status);
    return {.end = End::Refused, .expectedStatus = replies.HasNotice() ? "" : refusal};
}

Routine<> TellShortage(Purchase purchase, ShortageWays ways) {
    bool isGold = purchase.end == End::ShortOfGold;
    std::string keys = isGold ? "ERROR_1405_DIALOG_" : "ERROR_1412_DIALOG_";
    const char* message = purchase.end == End::ShortOfPaidGems ? "MESSAGE2" : "MESSAGE";
    MessageDialog::Content notice{.title = keys + "TITLE",
                                  .message = Localize(keys + message, purchase.price, purchase.balance),
                                  .no = "CLOSE",
                                  .isClosable = true};
    // Replaces the whole content, not just the texts: the "CLOSE" label and isClosable fall back
    // to their defaults. It applies to both kinds of gem shortage, never to gold.
    if (!isGold && !ways.gemsMessage.empty())
        notice = {.title = ways.gemsTitle,
                  .message = Localize(ways.gemsMessage, purchase.price, purchase.balance)};
    std::string way = isGold ? ways.gold : ways.gems;
    if (way.empty()) {
        co_await Ask<MessageDialog>(notice);
        co_return;
    }
    notice.yes = keys + "BUTTON1_TEXT";
    if (co_await Ask<ConfirmDialog>(notice) == ConfirmDialog::Yes) OpenScene(way);
}

}  // namespace

// The order is taken by value because the routine still reads it after the wait.
Routine<Purchase> Buy(Order order, UserStatus& status) {
    if (auto shortage = FindShortage(order, status)) co_return *shortage;
    // Begins after the test for shortages, which needs no wait, and lasts until the routine ends,
    // so input is still off while the status gets its new totals.
    InputPause pause;
    Replies replies = co_await Call(RequestOf(order), OnStatus(order.onStatus),
                                    Expect(Statuses::NotGoldOrPointError, Statuses::NotGemQuantityError))
                          .OrAbandoned();
    if (!replies) co_return FailureOf(replies, order, status);
    UpdateUserStatusByShopBuyItem(replies[buyAction], order.event_cd, status);
    co_return Purchase{.end = End::Bought, .reply = replies.As<ShopBuyItem>(buyAction)};
}

Routine<> TellFailure(Purchase purchase, ShortageWays ways) {
    if (purchase.IsShort()) co_return co_await TellShortage(purchase, ways);
    if (purchase.end != End::Refused)
        co_return;  // whether it was bought nobody knows, and a notice has said so
    std::string keys = "ERROR_ITEM_PURCHASE_";
    // Only these two statuses have texts of their own; any other refusal keeps the general ones.
    if (purchase.expectedStatus == Statuses::NotSaleShopItemError) keys = "ERROR_1401_DIALOG_";
    if (purchase.expectedStatus == Statuses::NotCanBuyShopItemError) keys = "ERROR_1402_DIALOG_";
    co_await Ask<MessageDialog>({.title = keys + "TITLE", .message = keys + "MESSAGE", .isClosable = true});
}

}  // namespace rosarium
