/*
 * Answers for either kind of exchange, so that the screens and dialogs can share their code. Every
 * difference hangs on _takesTickets: the stamps have one master read as a whole, while a ticket
 * exchange is the row of its master found by _code. Plan has to name the masters that Entries,
 * Title and CurrencyName read later.
 */
#include "economy/items/exchange/Exchange.h"

#include "assets/packages/Packages.h"
#include "foundations/LanguageManager.h"
#include "records/ItemMst.h"
#include "records/PresentMst.h"
#include "ui/SceneArguments.h"

namespace rosarium::exchange {

// Both tables are static, so the reference stays good after the Exchange is gone.
const Exchange::Keys& Exchange::GetKeys() const {
    static constexpr Keys stamps{"barterstamp/status", "barterstamp/exchange", "barterstamp/history",
                                 "exchange_cd", "BarterstampHistoryScene"};
    static constexpr Keys tickets{"ticketexchange/status", "ticketexchange/exchange",
                                  "ticketexchange/history", "exchange_item_cd", "TicketExchangeHistoryScene"};
    return _takesTickets ? tickets : stamps;
}

ScreenPlan Exchange::Plan(const char* action) const {
    using enum RewardKind;
    ScreenPlan plan;
    plan.Packages(PackageTextureCard, PackageTextureAvatar, PackageTextureItem, PackageTextureChara)
        .Masters<PresentMst>(Reward::Masters({Card, Avatar, Item, SpecialStory}));
    // The request must name the exchange, as many share this action. Here exchange_cd is the code
    // of the exchange itself, not of an entry.
    if (_takesTickets) return plan.Masters<TicketExchangeMst>().User(action, {{"exchange_cd", _code}});
    return plan.Masters<BarterstampMst>().User(action);
}

User Exchange::Order(const ExchangeEntry& entry, int count) const {
    // The entry's code goes out as "exchange_cd" for stamps and as "exchange_item_cd" for tickets.
    return User(GetKeys().exchange, {{GetKeys().entry, entry.exchange_cd}, {"exchange_count", count}});
}

void Exchange::OpenHistory() const { OpenScene(GetKeys().historyScene, ScreenPlace{.code = _code}); }

const std::vector<ExchangeEntry>& Exchange::Entries() const {
    return _takesTickets ? Masters::Row<TicketExchangeMst>(_code).present_info
                         : Masters::Whole<BarterstampMst>().present_info;
}

std::string Exchange::Title() const {
    return _takesTickets ? Masters::Row<TicketExchangeMst>(_code).disp_name : Localize("BARTERSTAMP_TITLE");
}

std::string Exchange::CurrencyName() const {
    if (!_takesTickets) return Localize("BARTERSTAMP");
    // Two steps: the exchange's row gives the code of its ticket, and the item master gives that
    // ticket's name.
    return Masters::Row<ItemMst>(Masters::Row<TicketExchangeMst>(_code).ticket_item_cd).item_name;
}

}  // namespace rosarium::exchange
