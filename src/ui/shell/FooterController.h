#pragma once

#include <string>
#include <vector>

#include "engine/input/Button.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// One of the five ways in the footer. It shows whether the player is there.
class FooterButton : public Component {
  public:
    static void Describe(Description& d);

    void Open();

  protected:
    void Start() override;

  private:
    void ShowWhetherOpen(const std::string& scene);

    std::string _scene;
    std::vector<std::string> _family;  // how the names of the scenes begin that belong to it
    Ref<Node> _open;
    Ref<Node> _away;
    Ref<Label> _label;
};

// The bar below most screens: events, shop, home, collection, gacha.
class FooterController : public Component {
  public:
    static void Describe(Description& d);

    // Takes it away and brings it back without ending anything in it.
    void SetActive(bool isActive);
    void SetInteractable(bool isInteractavle);
    // The buttons as the player's home frame has them.
    RoutineHandle LoadFrameTexture();

  protected:
    void Start() override;

  private:
    Ref<Node> _eventMark;
    Ref<Node> _shopNewMark;
};

}  // namespace rosarium
