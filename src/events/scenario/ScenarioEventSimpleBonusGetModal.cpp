/*
 * Puts one reward's thumbnail and three texts, worded by the caller, into a modal.
 */
#include "events/scenario/ScenarioEventSimpleBonusGetModal.h"

namespace rosarium {

REGISTER_COMPONENT(ScenarioEventSimpleBonusGetModal);

void ScenarioEventSimpleBonusGetModal::Describe(Description& d) {
    // Modal describes its own members here; without this call only the ones below would be
    // described.
    Modal::Describe(d);
    d.Has(MEMBERS(ScenarioEventSimpleBonusGetModal, _thumbnail, _bonusName, _contents, _announce));
}

void ScenarioEventSimpleBonusGetModal::Fill(const Content& content) {
    _thumbnail->Show(content.reward);
    _bonusName->SetText(content.bonusName);
    _contents->SetText(content.contents);
    _announce->SetText(content.announce);
}

}  // namespace rosarium
