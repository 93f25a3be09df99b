/*
 * Leads from an item to the screen where it is spent. OfferTransition asks first, and on any
 * answer but dismissal picks the target by the item's TransitionScene. Two targets need data
 * before they open: the ticket exchange looks up its code in a master, and the collect event takes
 * the time from a server reply.
 */
#include "economy/items/itembox/ItemTransition.h"

#include "economy/items/exchange/ExchangeMasters.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "purchase/CountDialog.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/Send.h"

namespace rosarium::items {
namespace {

void OpenGachaOf(const UserItem& item) {
    if (item.gacha_cd.empty()) return OpenScene("GachaScene");
    OpenScene("GachaScene", ScreenPlace{.tab = -1, .code = item.gacha_cd});
}

// The ticket is taken by value, so it outlives the wait for the master. A ticket without a row
// still opens the scene, with an empty code.
Routine<> OpenExchangeOf(std::string ticket) {
    using exchange::TicketExchangeMst;
    if (!co_await Masters::Load<TicketExchangeMst>()) co_return;
    auto found = Masters::FindBy<&TicketExchangeMst::ticket_item_cd>(ticket);
    OpenScene("TicketExchangeScene", ScreenPlace{.code = found ? found->exchange_cd : ""});
}

Routine<> OpenCollectEventOf(std::string item) {
    Replies replies = co_await Send(User("user/statusmin"));
    co_await SceneMove::MoveToDuringEvent(item, replies.Timestamp());
}

}  // namespace

Routine<> OfferTransition(UserItem item) {
    using enum ItemTransitionScene;
    bool isForGacha = item.TransitionScene() == GachaTop;
    bool namesGacha = isForGacha && !item.gacha_cd.empty();
    // The dialog gets no price and no upper count here, and its answer is compared with dismissed
    // alone.
    int answer = co_await Ask<CountDialog>(
        {.reward = {RewardKind::Item, item.item_cd},
         .name = item.item_name,
         .remark = Localize("OWNED_COUNT", item.ItemCount),
         .description = item.description,
         .question = namesGacha ? "MESSAGE_TRANSITION_GACHA_PAGE" : "MESSAGE_TRANSITION_USE_PAGE",
         .wording = {.title = "USE_DIALOG_TITLE", .yes = isForGacha ? "TO_GACHA_PAGE" : "TO_USE_PAGE"}});
    if (answer == dismissed) co_return;

    switch (item.TransitionScene()) {
        case StoryList: co_return OpenScene("StoryScene");
        case GachaTop: co_return OpenGachaOf(item);
        case Barterstamp: co_return OpenScene("BarterstampScene");
        case TicketExchange: co_return co_await OpenExchangeOf(item.item_cd);
        case CollectEvent: co_return co_await OpenCollectEventOf(item.item_cd);
        case None: co_return;
    }
}

}  // namespace rosarium::items
