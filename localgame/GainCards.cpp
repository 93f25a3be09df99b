/*
 * Looks up which cards an event rewards and works out what a deck gains by them, reading the list
 * from the event's row at each call.
 */
#include "localgame/GainCards.h"

#include <algorithm>

namespace localgame {
namespace {

bool GainsWith(const Event& event, const std::string& cardCode) {
    return !FindRow(event.row["gain_card_list"], "card_cd", cardCode).IsNull();
}

}  // namespace

JsonValue GainCardList(Visit& visit, Event::Family family) {
    JsonValue::Array cards;
    for (const Event& event : Event::Running(visit, family))
        for (const Json& card : event.row["gain_card_list"].Elements()) cards.emplace_back(card);
    return cards;
}

bool IsGainCard(Visit& visit, Event::Family family, const std::string& cardCode) {
    return std::ranges::any_of(Event::Running(visit, family),
                               [&](const Event& event) { return GainsWith(event, cardCode); });
}

int64_t GainOfDeck(const Event& event, const Deck& deck, int64_t earned) {
    // Each bool counts as 0 or 1, so the total is 0 to 2. Dividing last loses less to rounding: 25
    // earned with one card give 1250 / 100 = 12.
    int cards = GainsWith(event, deck.partner_card_cd) + GainsWith(event, deck.sub_partner_card_cd);
    return earned * cards * gainCardPercent / 100;
}

}  // namespace localgame
