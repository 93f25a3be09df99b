/*
 * Fills one season's button from its StrategyChara.
 */
#include "collection/replay/SeasonButton.h"

#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "records/PictureOf.h"

namespace rosarium::collection {

REGISTER_COMPONENT(SeasonButton);

void SeasonButton::Describe(Description& d) { d.Has(MEMBERS(SeasonButton, _banner, _name)); }

void SeasonButton::UpdateContent(const StrategyChara& chara) {
    _banner->Show(PictureOf::CharaSeason(chara.chara_cd));
    _name->SetText(Localize("STRATEGY_SEASON", chara.season));
    // NotSelected and NotDerivered both shut the button, though its banner and name are filled in
    // all the same.
    Get<Button>()->SetInteractable(chara.ShowType == StrategyChara::Type::Selected);
}

}  // namespace rosarium::collection
