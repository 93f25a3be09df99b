#pragma once

#include "economy/gacha/GachaUserStatus.h"
#include "engine/scene/Component.h"
#include "engine/view/Label.h"

namespace rosarium::gacha {

// The player's gems and medals. GachaStatusController.ui is the bare row, for a light sheet;
// GachaStatusPlate.ui puts it on plum, with the help button.
class GachaStatusController : public Component {
  public:
    static void Describe(Description& d);
    void SetGachaStatusText(const UserStatus& status);

  protected:
    void Start() override;

  private:
    Ref<Label> _gemFreeText;
    Ref<Label> _gemPurchasedText;
    Ref<Label> _medalText;
    Ref<Label> _medalOver4Text;
    Ref<Label> _medalOver5Text;
    Color _captionColor;
    Color _valueColor;
};

}  // namespace rosarium::gacha
