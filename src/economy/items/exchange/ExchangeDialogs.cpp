/*
 * Leads the player through one exchange, from the question to the way onwards. OfferEntry runs the
 * steps in order: it asks for the count, sends the order, reports the outcome and, if she wishes,
 * opens the scene where the thing went. The helpers before it only build the contents of the
 * dialogs and choose that scene.
 */
#include "economy/items/exchange/ExchangeDialogs.h"

#include "core/net/Statuses.h"
#include "foundations/LanguageManager.h"
#include "purchase/CountDialog.h"
#include "purchase/FinishDialog.h"
#include "ui/SceneArguments.h"
#include "ui/Send.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::exchange {
namespace {

CountDialog::Content ExchangeQuestion(const BarterstampModel& entry, const std::string& currency,
                                      int64_t owned) {
    int64_t price = entry.exchange_count;
    bool isShort = owned < price;
    // Captures copies, because the dialog calls it after this function has returned. At a price of
    // 20, a count of 3 shows 60.
    auto yes = [currency, price](int count) {
        return Localize("BARTERSTAMP_EXCHANGE_BUTTON_LABEL", currency) + '\n' +
               Localize("BARTERSTAMP_EXCHANGE_BUTTON_USE_COUNT", price * count);
    };
    // isSoldOut also covers a shortage: with 10 owned at a price of 20 it is set even if the entry
    // can still be had, and attention then gives the reason.
    return {.reward = entry.Pictured(),
            .name = entry.Name,
            .remark = entry.GetRarityString(),
            .description = Localize("BARTERSTAMP_EXCHANGE_USE_COUNT", currency, price),
            .most = entry.MostFor(owned),
            .holding = Localize("BARTERSTAMP_EXCHANGE_HAVE_COUNT", currency, owned),
            .attention = isShort ? Localize("BARTERSTAMP_SHORTAGE", currency) : "",
            .question = "BARTERSTAMP_EXCHANGE_CONFIRM",
            .isSoldOut = isShort || !entry.IsPossible(),
            .wording = {"BARTERSTAMP_EXCHANGE_TITLE", "BARTERSTAMP_EXCHANGE_NUMBER",
                        "BARTERSTAMP_EXCHANGE_COUNT"},
            .yes = yes};
}

FinishDialog::Content ExchangeOutcome(PresentType type, const std::string& currency, const Json& reply) {
    bool isStory = type == PresentType::Story;
    // The currency is shown before and after as the reply has it; a number missing there counts as
    // 0.
    return {.title = "BARTERSTAMP_FINISH_TITLE",
            .message = isStory ? "BARTERSTAMP_FINISH_MESSAGE_STORY" : "BARTERSTAMP_FINISH_MESSAGE",
            .changes = {{currency, reply.GetAsLong("item_count_before", 0),
                         reply.GetAsLong("item_count_after", 0)}},
            .goOn = isStory ? "BARTERSTAMP_FINISH_GOTO_STORY" : "GO_TO_PRESENT_BOX"};
}

void GoToWhereItWent(PresentType type) {
    // The tabs of the present box are not in the order of PresentType: items come first, then
    // cards, then avatars. A story does not go to the box at all.
    switch (type) {
        case PresentType::Item: return OpenScene("PresentBoxScene", ScreenPlace{.tab = 0});
        case PresentType::Card: return OpenScene("PresentBoxScene", ScreenPlace{.tab = 1});
        case PresentType::Avatar: return OpenScene("PresentBoxScene", ScreenPlace{.tab = 2});
        case PresentType::Story:
            return OpenScene("CollectionSavedStoryScene", ScreenPlace{.tab = 1, .code = "0"});
    }
}

}  // namespace

// The parameters are values because the routine outlives the call: it waits for dialogs and the
// server while still using them.
Routine<bool> OfferEntry(Exchange exchange, BarterstampModel entry, int64_t owned) {
    const std::string currency = exchange.CurrencyName();
    int count = co_await Ask<CountDialog>(ExchangeQuestion(entry, currency, owned));
    if (count == dismissed) co_return false;

    // The status for a card she already has is expected, so it comes back here as empty replies
    // and gets its own message below.
    Replies replies = co_await Send(exchange.Order(entry, count), Expect(Statuses::DuplicateCardError));
    if (!replies) {
        co_await Ask<MessageDialog>(
            {.title = "BARTERSTAMP_EXCHANGE_TITLE", .message = "BARTERSTAMP_DUPLICATE_CARD"});
        co_return false;
    }
    // The reply is found under the same action that Order sent, so both must take it from
    // GetKeys().
    int answer = co_await Ask<FinishDialog>(
        ExchangeOutcome(entry.Type(), currency, replies[exchange.GetKeys().exchange]));
    if (answer != FinishDialog::GoOn) co_return true;
    GoToWhereItWent(entry.Type());
    // False although the exchange went through, because she leaves for another scene. A caller
    // can't take false to mean that nothing was spent.
    co_return false;
}

}  // namespace rosarium::exchange
