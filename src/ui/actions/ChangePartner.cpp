/*
 * Opens the partner scene, or tells by a dialog that a suspended story prevents it.
 */
#include "ui/actions/ChangePartner.h"

#include "core/store/TicketProgression.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium {
namespace {

Routine<> TellOfSuspendedStory() {
    co_await Ask<MessageDialog>(
        {.title = "CHANGE_PARTNER_SUSPENDED_TITLE", .message = "CHANGE_PARTNER_SUSPENDED_MESSAGE"});
}

}  // namespace

// LeadsOn in ActionRunner.cpp makes the same test to learn whether a screen follows, so both must
// change together.
void ChangePartner(int index) {
    if (!TicketProgression::IsStorySuspended())
        return OpenScene("ChangePartnerScene", ScreenPlace{.tab = index});
    (void)ForemostCanvasController::Instance().StartRoutine(TellOfSuspendedStory());
}

}  // namespace rosarium
