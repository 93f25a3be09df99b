#include "economy/items/exchange/Exchange.h"

#include "assets/packages/Packages.h"
#include "foundations/LanguageManager.h"
#include "records/ItemMst.h"
#include "records/PresentMst.h"
#include "ui/SceneArguments.h"

namespace rosarium::exchange {

ScreenPlan Exchange::Plan(std::string_view verb) const {
    using enum RewardKind;
    ScreenPlan plan;
    plan.Packages(PackageTextureCard, PackageTextureAvatar, PackageTextureItem, PackageTextureChara)
        .Masters<PresentMst>(Reward::Masters({Card, Avatar, Item, SpecialStory}));
    if (_takesTickets) return plan.Masters<TicketExchangeMst>().User(Action(verb), {{"exchange_cd", _code}});
    return plan.Masters<BarterstampMst>().User(Action(verb));
}

std::string Exchange::Action(std::string_view verb) const {
    return fmt::format("{}/{}", _takesTickets ? "ticketexchange" : "barterstamp", verb);
}

User Exchange::Order(const ExchangeEntry& entry, int count) const {
    const char* key = _takesTickets ? "exchange_item_cd" : "exchange_cd";
    return User(Action("exchange"), {{key, entry.exchange_cd}, {"exchange_count", count}});
}

void Exchange::OpenHistory() const {
    OpenScene(_takesTickets ? "TicketExchangeHistoryScene" : "BarterstampHistoryScene",
              ScreenPlace{.code = _code});
}

const std::vector<ExchangeEntry>& Exchange::Entries() const {
    return _takesTickets ? Masters::Row<TicketExchangeMst>(_code).present_info
                         : Masters::Whole<BarterstampMst>().present_info;
}

std::string Exchange::Title() const {
    return _takesTickets ? Masters::Row<TicketExchangeMst>(_code).disp_name : Localize("BARTERSTAMP_TITLE");
}

std::string Exchange::CurrencyName() const {
    if (!_takesTickets) return Localize("BARTERSTAMP");
    return Masters::Row<ItemMst>(Masters::Row<TicketExchangeMst>(_code).ticket_item_cd).item_name;
}

}  // namespace rosarium::exchange
