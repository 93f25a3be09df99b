// The two cards that she takes to her lessons.
#include "localgame/actions/Decks.h"

#include "localgame/Actions.h"
#include "localgame/GainCards.h"

namespace localgame {
namespace {

// Being a Deck itself, it can go wherever a Deck& is taken, as in SaveInto, while its own key
// keeps it apart from her usual deck.
struct EventDeck : Deck {
    static constexpr auto key = "event_deck";
};

JsonValue DeckReply(Visit& visit, const Deck& deck, Event::Family family) {
    return With(ToJson(deck), {{"gain_card_list", GainCardList(visit, family)},
                               {"deck_p", CharmOf(deck, visit.masters)},
                               {"avatar_p", visit.Charm()}});
}

JsonValue GetDeck(Visit& visit) {
    return With(DeckReply(visit, visit.player.deck, Event::Family::Items),
                {{"minigame_p", visit.player.wallet.minigame_point}});
}

JsonValue GetEventDeck(Visit& visit) {
    return DeckReply(visit, EventDeckOf(visit.player), Event::Family::Scenario);
}

// Both saves run through here, and the deck passed in decides which one changes. A card code must
// be empty or among her cards. The two are compared by chara_cd and not by card code, so two
// different cards of the same character are refused as well.
JsonValue SaveInto(Deck& deck, Visit& visit) {
    auto charaOf = [&](const std::string& card) {
        if (!card.empty() && !Has(visit.player.cards, card))
            throw Refusal{"0101", "ParametersError", "She has no such card."};
        return visit.masters.Row("card/mst", "card_cd", card).GetAsString("chara_cd");
    };
    deck = FromJson<Deck>(visit.asked);
    if (charaOf(deck.partner_card_cd) == charaOf(deck.sub_partner_card_cd))
        throw Refusal{"1805", "NotContaintsSameChara", "同じ人物のカードは、いっしょに入れられません。"};
    return Done();
}

JsonValue SaveDeck(Visit& visit) { return SaveInto(visit.player.deck, visit); }
// Part is asked directly instead of EventDeckOf, because that may answer with the usual deck,
// which must stay as it is here.
JsonValue SaveEventDeck(Visit& visit) { return SaveInto(visit.player.Part<EventDeck>(), visit); }

const UserActions deckActions{{"deck/get", GetDeck},
                              {"deck/save", SaveDeck},
                              {"event/deck/get", GetEventDeck},
                              {"event/deck/save", SaveEventDeck}};

}  // namespace

const Deck& EventDeckOf(Player& player) {
    const Deck& deck = player.Part<EventDeck>();
    // One filled slot is enough for the event deck to count. The usual deck then lends nothing to
    // the empty slot.
    return deck.partner_card_cd.empty() && deck.sub_partner_card_cd.empty() ? player.deck : deck;
}

int64_t CharmOf(const Deck& deck, const Data& masters) {
    auto charmOf = [&](const std::string& card) {
        return masters.Row("card/mst", "card_cd", card).GetAsLong("parameter", 0);
    };
    return charmOf(deck.partner_card_cd) + charmOf(deck.sub_partner_card_cd);
}

}  // namespace localgame
