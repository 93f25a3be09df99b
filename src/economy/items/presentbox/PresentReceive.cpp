/*
 * Asks the server for the chosen rows and puts its answer into words. RequestReceiveCore splits
 * the rows into rewards and presents, which have endpoints of their own, and gathers both answers
 * in one Receipt. ReceiveErrorNotice then turns the present reply's single reason into a notice,
 * with the received counts summed for a full closet.
 */
#include "economy/items/presentbox/PresentReceive.h"

#include "core/net/Statuses.h"
#include "foundations/LanguageManager.h"
#include "ui/InputPause.h"
#include "ui/Send.h"

namespace rosarium::presents {
namespace {

ReceiveNotice FullClosetNotice(int64_t received, ItemType type, int rowCount) {
    // Nothing fitted, so the plain error goes out without a reload. Otherwise the text names both
    // parts: of 10 rows with 7 received, it gets 7 and 3.
    if (received < 1) return {.text = "PRESENT_ERROR_01", .offersCloset = true};
    return {.title = "PRESENT_CONFIRM_RECEIPT_COMPLETE",
            .text = Localize("PRESENT_MODAL_09", received, GetItemTypeJpString(type), rowCount - received),
            .isReload = true,
            .offersCloset = true};
}

}  // namespace

int64_t PresentReceive::ReceivedCount() const {
    int64_t sum = 0;
    for (const auto& [key, count] : receive_count) sum += count;
    return sum;
}

Routine<Receipt> RequestReceiveCore(PresentRows rows, ItemType type, bool isFilter, int64_t listedAt) {
    JsonValue::Array rewards, presents;
    for (const PresentBoxListCellData& row : rows) {
        (row.IsReward ? rewards : presents)
            .push_back({{row.IsReward ? "user_reward_id" : "user_present_id", row.Id}});
    }

    // Lives until the routine ends, so it spans both requests.
    InputPause pause;
    Receipt receipt;
    if (!rewards.empty()) {
        Replies replies =
            co_await Send(User("reward/receive", {{"reward_list", rewards}, {"receive_type", "select"}}),
                          Expect(Statuses::RewardAlreadyReceivedError));
        // A reply that tests false means the expected refusal. The presents below are still asked
        // for, and the && keeps the next line from reading a refused reply.
        receipt.rewardsWereTaken = !replies;
        receipt.hasRewards = replies && !replies["reward/receive"]["receive_result"].Elements().empty();
    }
    if (!presents.empty()) {
        Replies replies =
            co_await Send(User("present/receive", {{"present_type", NameOf(type)},
                                                   {"present_list_acquired_at", listedAt},
                                                   {"present_list", presents},
                                                   {"receive_type", isFilter ? "limit" : "select"}}));
        receipt.presents = replies.As<PresentReceive>("present/receive");
    }
    co_return receipt;
}

Option<ReceiveNotice> ReceiveErrorNotice(const PresentReceive& reply, ItemType type, int rowCount) {
    using namespace Statuses;
    static const std::map<std::string, ReceiveNotice> notices{
        {PresentItemMstDataError, {.text = "PRESENT_ERROR_02"}},
        {UserGetPresentError, {.text = "PRESENT_ERROR_03"}},
        {GetCategoryTypeError, {.text = "PRESENT_ERROR_04"}},
        {AcceptLimitError, {.text = "PRESENT_ERROR_05", .isReload = true}},
        {UserItemCountMaxError, {.text = "PRESENT_ERROR_06", .isReload = true}}};

    // With no reason or several, no single text would fit.
    if (reply.error_cds.size() != 1) return {};
    const std::string& reason = reply.error_cds.front();
    if (reason == OverMaxCapacityError) return FullClosetNotice(reply.ReceivedCount(), type, rowCount);
    // A reason missing from the map still gives a notice, with the default title and an empty
    // text.
    return GetOption(notices, reason).GetOrElse(ReceiveNotice());
}

}  // namespace rosarium::presents
