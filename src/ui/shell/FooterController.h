#pragma once

#include "engine/input/Button.h"
#include "foundations/Using.h"

namespace rosarium {

// The bar below most screens: events, shop, home, collection, gacha.
class FooterController : public Component {
  public:
    static void Describe(Description& d);

    // Takes it away and brings it back without ending anything in it.
    void SetActive(bool isActive);
    void SetInteractable(bool isInteractavle);
    void Open(const std::string& scene);

  protected:
    void Start() override;

  private:
    Ref<Node> _eventMark;
    Ref<Node> _shopNewMark;
};

}  // namespace rosarium
