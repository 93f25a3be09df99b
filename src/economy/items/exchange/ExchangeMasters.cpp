/*
 * Reads the records of both exchanges into one set of types, so the code above them needs no
 * second version. Where the keys differ, the Read methods map the ticket exchange's name onto the
 * same field as the stamps' name. Type and Pictured then turn the raw words and codes of an entry
 * into a kind and a picture.
 */
#include "economy/items/exchange/ExchangeMasters.h"

namespace rosarium::exchange {

PresentType ExchangeEntry::Type() const {
    if (type == "card") return PresentType::Card;
    if (type == "avatar") return PresentType::Avatar;
    return type == "item" ? PresentType::Item : PresentType::Story;
}

Reward ExchangeEntry::Pictured() const {
    switch (Type()) {
        // The picture goes by card_cd, but the item behind the card has its own code, which is the
        // one used for expiry and for finding the card's master row.
        case PresentType::Card: return {.kind = RewardKind::Card, .code = card_cd, .expiresAs = item_cd};
        case PresentType::Avatar:
            return {.kind = RewardKind::Avatar, .code = avatar_item_cd, .expiresAs = item_cd};
        case PresentType::Item: return {RewardKind::Item, item_cd};
        case PresentType::Story: return {RewardKind::SpecialStory, special_story_cd};
    }
}

void ExchangeEntry::Read(Fields& fields) {
    fields.Optional(NAMED(exchange_cd, present_cd, type, item_cd, card_cd, avatar_item_cd, special_story_cd));
    fields.Optional(NAMED(exchange_count, limit_type, limit_count, started_at, ended_at, order_no));
    fields.Optional(NAMED(barterstamp_filter_cd));
    fields.Optional("exchange_item_cd", exchange_cd);
}

void TicketExchangeMst::Read(Fields& fields) {
    // This exchange_cd names the whole exchange; that of an ExchangeEntry names one thing in it.
    fields.Optional(NAMED(exchange_cd, ticket_item_cd, disp_name, present_info));
    fields.Optional("item_list", present_info);
}

void ExchangeStatus::Row::Read(Fields& fields) {
    fields.Optional(NAMED(exchange_cd, is_possible_flg, possible_barter_count, new_disp_ended_at));
    // Names and fields pair up by position: possible_ticketexchange_count fills
    // possible_barter_count. Change both lists together.
    fields.Optional("exchange_item_cd, possible_ticketexchange_count", exchange_cd, possible_barter_count);
}

void ExchangeStatus::Read(Fields& fields) {
    fields.Optional(NAMED(item_count, list));
    fields.Optional("ticket_item_count, exchange_possible_item_list", item_count, list);
}

void ExchangeHistoryRow::Read(Fields& fields) {
    fields.Optional(NAMED(exchange_cd, history_text, history_date, history_from, history_to));
    fields.Optional("exchange_item_cd", exchange_cd);
}

}  // namespace rosarium::exchange
