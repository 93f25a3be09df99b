/*
 * Fills the shared views from figures that the screens hand in; the panels keep no state beyond
 * their node references, so a later call simply overwrites an earlier one.
 */
#include "minigames/Panels.h"

#include "engine/scene/Description.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"

namespace rosarium::minigames {

REGISTER_COMPONENT(PartnerController);
REGISTER_COMPONENT(ExcellentCountController);
REGISTER_COMPONENT(MinigamePowerMeterController);

void SetPartnerImage(Thumbnail& thumbnail, const Card& card) {
    // The place is switched both ways, so a view used again for another card comes back.
    thumbnail.GetNode().SetActive(!card.IsEmptyCard());
    if (!card.IsEmptyCard()) thumbnail.Show(Reward{RewardKind::Card, card.CardCode});
}

void PartnerController::Describe(Description& d) {
    d.Has(MEMBERS(PartnerController, _present, _absent, _avatar, _nickname, _charm, _pointName, _point,
                  _mainCard, _subCard, _mainGain, _subGain));
}

void PartnerController::SetPlayer(const Venue& venue, const Option<Player>& player) {
    _present->SetActive(player.NonEmpty());
    _absent->SetActive(!player);
    // Everything below reads through player, so this return has to come first; the old texts stay
    // as they were.
    if (!player) return;

    _avatar->Show(player->FriendSearchCode);
    _nickname->SetText(player->Nickname);
    _charm->SetText(WithCommas(player->TotalParameter));
    _pointName->SetText(Localize(venue.pointName));
    _point->SetText(WithCommas(player->MinigamePoint));
    SetPartnerImage(*_mainCard, player->PartnerCard);
    SetPartnerImage(*_subCard, player->SubPartnerCard);
    _mainGain->SetActive(player->PartnerCard.IsGain);
    _subGain->SetActive(player->SubPartnerCard.IsGain);
}

void ExcellentCountController::Describe(Description& d) {
    d.Field("crowns", &ExcellentCountController::_crowns);
}

void ExcellentCountController::SetExcellentCount(int64_t count) {
    // The loop runs over the crowns, not the count: with five crowns, 3 lights the first three, 7
    // lights all and 0 none.
    for (int64_t i = 0; i < std::ssize(_crowns); ++i) _crowns[i]->SetActive(i < count);
}

void MinigamePowerMeterController::Describe(Description& d) {
    d.Has(MEMBERS(MinigamePowerMeterController, _gauge, _counter));
}

void MinigamePowerMeterController::SetMinigamePower(int64_t stamina) {
    _gauge->Show(stamina, MinigameConfig::FullStamina);
    // Stamina is not capped here, so 120 reads as 120/100.
    _counter->SetText(Format("{0:#,0}/{1}", stamina, MinigameConfig::FullStamina));
}

}  // namespace rosarium::minigames
