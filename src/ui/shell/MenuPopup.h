#pragma once

#include <functional>
#include <string>

#include "ui/Badge.h"
#include "ui/Modal.h"

namespace rosarium {

// The menu behind the header's button: the ways to all that has no place in the footer.
class MenuPopup : public Modal {
  public:
    static void Describe(Description& d);

    // It lies above the present scene and goes with it.
    static MenuPopup& Instance();

    // Asks the server what waits for the player, too.
    void Show() override;
    // The home screen tells how the login stamps of these days are shown once more; without any (`nullptr`)
    // their button is disabled. Elsewhere the menu has no such button.
    void SetLoginstamp(std::function<Routine<>()> replay);

    void Open(const std::string& scene);
    void OnTouchEndChangePartnerButton();
    void OnLoginstampButton() { (void)StartRoutine(ReplayLoginstamps()); }

  protected:
    void Start() override;

  private:
    Routine<> ReplayLoginstamps();

    std::function<Routine<>()> _replay;
    Ref<Badge> _presentBadge;
    Ref<Badge> _friendBadge;
    Ref<Badge> _panelMissionBadge;
    Ref<Node> _loginstampButton;
};

}  // namespace rosarium
