/*
 * Puts deck data into labels and pictures: a small card for lists and dialogs, a large one for
 * each place, and the sums of the charm. Each setter writes its whole state anew from what it is
 * given, so a view can be filled again and again. Empty cards are told by IsEmptyCard, and each of
 * the two card views treats its picture differently then.
 */
#include "home/DeckViews.h"

#include "engine/scene/Description.h"
#include "foundations/Format.h"
#include "records/PictureOf.h"

namespace rosarium::home {

REGISTER_COMPONENT(OGSelectCharaSmallControl);
REGISTER_COMPONENT(OGPartnerController);
REGISTER_COMPONENT(OGCharmStatusController);

void OGSelectCharaSmallControl::Describe(Description& d) {
    d.Has(MEMBERS(OGSelectCharaSmallControl, _cardImage, _charmTag, _charm, _gainMark));
}

void OGSelectCharaSmallControl::UpdateContent(const DeckCard& card) {
    // An empty card shows an empty Reward, which replaces the picture of the card the cell held
    // before.
    _cardImage->Show(card.IsEmptyCard() ? Reward() : Reward{RewardKind::Card, card.cardCode});
    _charmTag->SetActive(!card.IsEmptyCard());
    _charm->SetText(WithCommas(card.parameter));
    _gainMark->SetActive(card.isGain);
}

void OGPartnerController::Describe(Description& d) {
    d.Has(MEMBERS(OGPartnerController, _cardImage, _charm, _gainMark, _setObjects, _emptyObjects));
}

void OGPartnerController::SetCard(const DeckCard& card) {
    _setObjects->SetActive(!card.IsEmptyCard());
    _emptyObjects->SetActive(card.IsEmptyCard());
    _charm->SetText(WithCommas(card.parameter));
    _gainMark->SetActive(card.isGain);
    // Without a card there is no code to make a picture from, so the old picture stays set and the
    // switch between the set and the empty objects does the work.
    if (!card.IsEmptyCard()) _cardImage->Show(PictureOf::LongCard(card.cardCode));
}

void OGCharmStatusController::Describe(Description& d) {
    d.Has(MEMBERS(OGCharmStatusController, _avatarCharm, _partnerCharm, _subPartnerCharm, _totalCharm));
}

void OGCharmStatusController::SetData(const Deck& deck) {
    _avatarCharm->SetText(WithCommas(deck.avatarPoint));
    _partnerCharm->SetText(WithCommas(deck.partnerCard.parameter));
    _subPartnerCharm->SetText(WithCommas(deck.subPartnerCard.parameter));
    // The total is the deck's own sum and is not added up from the three labels above.
    _totalCharm->SetText(WithCommas(deck.TotalParameter()));
}

}  // namespace rosarium::home
