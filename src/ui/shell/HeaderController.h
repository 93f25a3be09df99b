#pragma once

#include <functional>
#include <string>

#include "engine/input/Button.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// The bar on top of most screens: back, the screen's title, the menu. Events put one of their own into their
// screens; with `followsBadgeTotal: false` the dot on its menu is theirs to set.
class HeaderController : public Component {
  public:
    static void Describe(Description& d);

    // The title is a text, not a key.
    void SetUpHeaderUIImmidiate(bool backButton, bool menuButton, const std::string& mainName);
    // For a long title: its box grows as far as the buttons let it, and the plate below it, too.
    void AdjustTitleWidth();
    void SetBackButtonActive(bool isActive) { _backButton->SetActive(isActive); }
    void SetInteractableMenu(bool isInteractavle);
    void SetMenuBadgeActive(bool isActive);
    // The menu button as the player's home frame has it.
    RoutineHandle LoadFrameTexture();

    void OnClickBackButton();
    void OnClickMenu();
    // Once, in place of walking back through the history.
    std::function<void()> onClickBack;
    // In place of the menu.
    std::function<void()> onClickMenu;

  protected:
    void Start() override;

  private:
    float RoomForTitle() const;

    Ref<Node> _backButton;
    Ref<Node> _menuButton;
    Ref<Node> _menuBadge;
    Ref<Label> _mainName;
    bool _followsBadgeTotal = true;
};

}  // namespace rosarium
