/*
 * Writes a card's fields into the picture and labels of a summary that dialogs can embed. The
 * finish dialog only passes its card on to one. The rarity is put into a localized pattern, the
 * parameter is appended to its localized label.
 */
#include "cards/CardSummary.h"

#include "foundations/LanguageManager.h"
#include "records/PictureOf.h"

namespace rosarium {

REGISTER_COMPONENT(CardSummary);
REGISTER_COMPONENT(CardChangeFinishController);

void CardSummary::Describe(Description& d) {
    d.Has(MEMBERS(CardSummary, _picture, _name, _rarity, _parameter, _situation));
}

void CardSummary::Show(const CardMst& card) {
    _picture->Show(PictureOf::LongCard(card.card_cd));
    _name->SetText(card.name);
    _rarity->SetText(Localize("RARITY_VALUE_WITH_UNIT", card.rarity));
    _parameter->SetText(Localize("LABEL_PARAMETER") + std::to_string(card.parameter));
    _situation->SetText(card.get_situation);
}

void CardChangeFinishController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(CardChangeFinishController, _summary));
}

}  // namespace rosarium
