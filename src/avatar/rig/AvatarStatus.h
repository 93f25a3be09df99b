#pragma once

#include "avatar/rig/UserAvatarItem.h"
#include "engine/view/Graphic.h"

namespace rosarium {

// One slot of a doll: shows the layer of an item that bears its node's name.
class AvatarStatus : public Image {
  public:
    AvatarStatus() { SetTakesTaps(false); }

    const std::string& SpritePath() const { return GetNode().Name(); }
    const AvatarItemRef& EquipItem() const { return _equipItem; }
    AvatarItemRef DefaultItem;  // what it shows when nothing else is worn there

    void Show(AvatarItemRef item, const AvatarSprite& layer);
    void ClearAvatarItem();

  private:
    AvatarItemRef _equipItem;
};

}  // namespace rosarium
