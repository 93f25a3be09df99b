#pragma once

#include "economy/gacha/DrawTexts.h"
#include "engine/scene/Component.h"

namespace rosarium::gacha {

// The draw buttons of one gacha. They see to the draw themselves.
class GachaPlayButtons : public Component {
  public:
    static void Describe(Description& d);
    void Bind(const Gacha& gacha, const UserStatus& status);

  private:
    void OnPressConfirmBtn(PlayCount type);

    Gacha _gacha;
    UserStatus _status;
    Ref<Node> _playDiscountButton;
    Ref<Node> _playOneButton;
    Ref<Node> _playTenButton;
    Ref<Node> _playPurchasedTenButton;
};

}  // namespace rosarium::gacha
