/*
 * Holds taps back for the 0.4 seconds in which the dialog fades in, then waits for its one button,
 * which takes away the header and footer before the title scene is loaded.
 */
#include "ui/dialogs/Am5DialogController.h"

#include "core/AppSceneManager.h"
#include "core/IUIManager.h"

namespace rosarium {

REGISTER_COMPONENT(Am5DialogController);

void Am5DialogController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(Am5DialogController, OnReturnToTopButton));
}

void Am5DialogController::Show() {
    Modal::Show();
    // Not waited for: Show returns while the fade still runs.
    StartRoutine(Appear());
}

// The tap that brought it must not answer it.
Routine<> Am5DialogController::Appear() {
    UIManager::Instance().InputNG();
    co_await Seconds(FadeSpeed);
    UIManager::Instance().InputOK();
}

Routine<> Am5DialogController::OnReturnToTopButton() {
    co_await UIManager::Instance().DeleteHeaderFooter();
    AppSceneManager::Instance().LoadScene("TitleScene", false);
}

}  // namespace rosarium
