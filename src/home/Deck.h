#pragma once

#include "core/net/Call.h"

namespace rosarium::home {

enum class DeckType { Normal, Event };
// Which place of the deck she is choosing for. With none, the two change places.
enum class SelectState { None, Partner, SubPartner };

// A card that she owns, or an empty place.
struct DeckCard {
    std::string cardCode;
    std::string charaCode;
    int64_t parameter = 0;  // its charm
    int64_t rarity = 0;
    int64_t count = 0;
    int64_t openedAt = 0;
    bool isGain = false;  // in this deck it earns an event's bonus

    bool IsEmptyCard() const { return cardCode.empty(); }
};

// One of her two decks, with all the cards that could be in it.
struct Deck {
    Deck() = default;
    // From "user/statusmin", "card/list" and the deck's own action. The card master has to be loaded.
    Deck(DeckType type, const Replies& replies);

    // Its action: "get" or "save".
    std::string Action(std::string_view verb) const;
    void ReadPartners(const Replies& replies);

    DeckCard Owned(std::string_view cardCode) const;
    std::vector<DeckCard> GetUnsetCardList() const;
    int64_t TotalParameter() const;
    // What she is choosing for; the main place while she is not.
    const DeckCard& CardAt(SelectState place) const {
        return place == SelectState::SubPartner ? subPartnerCard : partnerCard;
    }
    Deck With(SelectState place, const DeckCard& card) const;
    // Two empty places count as one character too, so no deck is ever left without a card.
    bool HasSameCharaTwice() const { return partnerCard.charaCode == subPartnerCard.charaCode; }

    DeckType type = DeckType::Normal;
    int64_t avatarPoint = 0;
    DeckCard partnerCard;
    DeckCard subPartnerCard;
    std::vector<DeckCard> haveCardList;
};

}  // namespace rosarium::home
