/*
 * Uses up an item of the box, from the choice of an event to the report of what changed.
 * ConsumeItem first settles the event, since the question, the request and the closing message
 * depend on it, then asks for the count and sends the use. The end differs by item: a fever is
 * announced as an event, any other effect is shown as a before and after. The status is its own
 * copy, so the caller's stays as it was.
 */
#include "economy/items/itembox/ItemConsume.h"

#include "core/net/Statuses.h"
#include "economy/items/status/ItemEventSelectUtil.h"
#include "economy/items/status/ItemFevers.h"
#include "engine/base/Log.h"
#include "events/state/EventPromotion.h"
#include "foundations/LanguageManager.h"
#include "purchase/CountDialog.h"
#include "purchase/FinishDialog.h"
#include "purchase/UseItem.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::items {
namespace {

// The first that she has entered, but rather one without a fever of hers; empty when there is none.
std::string DefaultScenarioEvent(const UserStatus& status) {
    using Scenario = UserStatus::Scenario;
    // With A entered and in a fever and B entered without one, B is taken even if A comes first.
    // With A alone, it is A.
    return FirstOption(status.scenarioStatus,
                       [](const Scenario& row) { return row.IsEntry() && !row.IsFever(); })
        .OrElse(FirstOption(status.scenarioStatus, std::mem_fn(&Scenario::IsEntry)))
        .Map(&Scenario::event_cd)
        .GetOrElse("");
}

Routine<Option<std::string>> ChooseScenarioEvent(const UserItem& item, const UserStatus& status) {
    using namespace ItemEventSelectUtil;
    // An empty Option, from the dialog, means that she turned back. An empty string from the
    // default is an answer: the item is used without a scenario event.
    if (GetItemModalType(item.category_cd, item.parent_category_cd, status) == ModalType::ItemConsume)
        co_return DefaultScenarioEvent(status);
    co_return co_await OpenEventSelectModal(status, item.Fever() == ItemFever::Scenario);
}

CountDialog::Content ConsumeQuestion(const UserItem& item, const UserStatus& status,
                                     const std::string& feverEvent) {
    // A copy of the common wording, so the new title holds for this question alone.
    CountDialog::Wording wording = CountDialog::Using;
    wording.countTitle = "LABEL_CONSUME_NUM";
    // The preview is worked out anew for each count she tries; effect and status are captured as
    // copies, since the dialog outlasts this function.
    return {.reward = {RewardKind::Item, item.item_cd},
            .name = item.item_name,
            .remark = Localize("OWNED_COUNT", item.ItemCount),
            .description = item.description,
            .most = item.MostAtOnce(status),
            .changes = [effect = item.Effect(), status](int count) { return effect.Preview(count, status); },
            .attention = GetAttentionFeverOverlapText(item, feverEvent, status.Timestamp),
            .question = "MODAL_TEXT_ITEM_USE_CONFIRM",
            .wording = wording};
}

// The name goes in last: nothing in it is taken for a place to fill.
std::string ConsumedMessage(const UserItem& item, int count) {
    std::string text = LanguageManager::Instance().LocalizeText("MESSAGE_FINISH_CONSUME_ITEM", false);
    // Fills the first occurrence and leaves the text alone when the place is missing, as a
    // translation may do without it.
    auto fill = [&](std::string_view place, const std::string& value) {
        if (size_t at = text.find(place); at != text.npos) text.replace(at, place.size(), value);
    };
    fill("%ItemCount%", std::to_string(count));
    fill("%ItemName%", item.item_name);
    return text;
}

}  // namespace

Routine<bool> ConsumeItem(UserItem item, UserStatus status) {
    Option<std::string> event = co_await ChooseScenarioEvent(item, status);
    if (!event) co_return false;
    // Must precede the question, whose limit and preview are worked out from this status.
    status.SetScenarioEventParameter(*event);
    const ItemFever fever = item.Fever();
    // A scenario fever belongs to the event just chosen; for other items the event is looked up
    // from the status.
    const std::string feverEvent = fever == ItemFever::Scenario ? *event : CollectEventFor(fever, status);
    int count = co_await Ask<CountDialog>(ConsumeQuestion(item, status, feverEvent));
    if (count == dismissed) co_return false;

    // Taken before UseItem, which is handed status itself. Outcome needs both to show the change.
    const UserStatus before = status;
    ItemUse use{.item_cd = item.item_cd,
                .count = count,
                .event_cd = *event,
                .asksEventStatus = fever != ItemFever::None};
    // An expired item gets no dialog from here, just a line in the log.
    use.onStatus[Statuses::ExpiredItemError] = [](const WWWRecoverbleError& error) {
        LOG_INFO("{}", error.Message());
    };
    Replies replies = co_await UseItem(use, status);
    // Checked before the empty replies below, so that a notice is not followed by the message
    // about the limit as well.
    if (replies.HasNotice()) co_return false;

    if (!replies) {
        co_await Ask<MessageDialog>(
            {.title = "ITEM_USE_LIMIT_ERROR_TITLE", .message = "ITEM_USE_LIMIT_ERROR"});
    } else if (fever != ItemFever::None) {
        co_await EventPromotion::AnnounceItemFever(
            FamilyOf(fever), feverEvent, PrivateFeverCode(fever, feverEvent, status),
            replies["item/use"].GetAsLong("fever_ended_at", 0), replies.Timestamp());
    } else {
        co_await Ask<FinishDialog>({.title = "ITEM_USE_FINISH_TITLE",
                                    .message = ConsumedMessage(item, count),
                                    .changes = item.Effect().Outcome(count, before, status)});
    }
    // True also after the limit message, though nothing was announced as used: the caller then
    // renews a list that may be out of date.
    co_return true;
}

}  // namespace rosarium::items
