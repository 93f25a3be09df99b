/*
 * Builds a deck as a plain value from the server's replies: first the cards she owns, then the two
 * places, looked up among those cards by code. With makes its change on a copy, so the deck before
 * and the deck after can be compared. The type matters only for the names of the actions.
 */
#include "home/Deck.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "core/net/Masters.h"
#include "events/state/ActionNames.h"
#include "purchase/Price.h"
#include "records/CardMst.h"
#include "records/UserStatus.h"

namespace rosarium::home {

Deck::Deck(DeckType type, const Replies& replies)
    : type(type), avatarPoint(UserStatus(replies).avatar_point) {
    std::set<std::string> gaining;
    for (const Json& card : replies[Action("get")]["gain_card_list"].Elements())
        gaining.insert(card.GetAsString("card_cd"));

    for (const OwnedCard& owned : replies.List<OwnedCard>("card/list", "cards")) {
        auto card = Masters::Find<CardMst>(owned.card_cd);
        // A card that the master does not know is left out, and Owned then gives an empty place
        // for it.
        if (!card) continue;
        haveCardList.push_back({card->card_cd, card->chara_cd, card->parameter, card->rarity, owned.count,
                                owned.opened_at, gaining.contains(card->card_cd)});
    }
    // The cards of both decks come first, and so among equals too.
    std::set<std::string> placed;
    for (const char* deck : {"deck/get", ActionNames::EventDeckGet}) {
        for (const char* place : {"partner_card_cd", "sub_partner_card_cd"})
            placed.insert(replies[deck].GetAsString(place));
    }
    // The order within each group is kept: A B C D with C in a deck becomes C A B D.
    std::ranges::stable_partition(haveCardList, [&](auto& card) { return placed.contains(card.cardCode); });
    // This has to come last, since Owned searches haveCardList.
    ReadPartners(replies);
}

std::string Deck::Action(std::string_view verb) const {
    return fmt::format("{}deck/{}", type == DeckType::Event ? "event/" : "", verb);
}

void Deck::ReadPartners(const Replies& replies) {
    Json deck = replies[Action("get")];
    partnerCard = Owned(deck.GetAsString("partner_card_cd"));
    subPartnerCard = Owned(deck.GetAsString("sub_partner_card_cd"));
}

DeckCard Deck::Owned(std::string_view cardCode) const {
    auto found = std::ranges::find(haveCardList, cardCode, &DeckCard::cardCode);
    return found == haveCardList.end() ? DeckCard() : *found;
}

std::vector<DeckCard> Deck::GetUnsetCardList() const {
    std::vector<DeckCard> cards = haveCardList;
    std::erase_if(cards, [this](const DeckCard& card) {
        // A card with a count of 0 stays in haveCardList but is not offered.
        return card.count <= 0 || card.cardCode == partnerCard.cardCode ||
               card.cardCode == subPartnerCard.cardCode;
    });
    return cards;
}

int64_t Deck::TotalParameter() const {
    // An empty place adds 0: 100 for the avatar and one card of 30 make 130.
    return SafeSum(avatarPoint, SafeSum(partnerCard.parameter, subPartnerCard.parameter));
}

Deck Deck::With(SelectState place, const DeckCard& card) const {
    Deck changed = *this;
    switch (place) {
        case SelectState::Partner: changed.partnerCard = card; break;
        case SelectState::SubPartner: changed.subPartnerCard = card; break;
        // Here the given card is not used.
        case SelectState::None: std::swap(changed.partnerCard, changed.subPartnerCard); break;
    }
    return changed;
}

}  // namespace rosarium::home
