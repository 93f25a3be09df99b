/*
 * Fetches the player's event status, shows it in the popup and the main part, and keeps the reply
 * for a later launch. Setup has to finish before ShowModeless, which passes on the reply that
 * Setup stored.
 */
#include "story/catalogue/complete/CollectEventInfoView.h"

#include "events/state/ActionNames.h"
#include "events/state/CollectEventModelessLauncher.h"

namespace rosarium {

REGISTER_COMPONENT(CollectEventInfoView);

void CollectEventInfoView::Describe(Description& d) {
    d.Has(MEMBERS(CollectEventInfoView, _collectEventInfo));
}

Routine<> CollectEventInfoView::Setup() {
    Replies replies = co_await Call(User("user/eventstatus").And(ActionNames::CollectItemInfo));
    // After a failed call neither part is shown, and _collectItemInfo stays as it was.
    if (!replies) co_return;
    _collectItemInfo = replies;
    const UserStatus status(replies);
    _collectEventInfo->Show(CollectEventCollectItemAppielPopup::MessageType::CompleteTicket, status);
    co_await Get<CollectEventMainPartSceneComponent>()->Show(status, true);
}

void CollectEventInfoView::ShowModeless() {
    StartRoutine(CollectEventModelessLauncher::Launch(_collectItemInfo));
}

}  // namespace rosarium
