#pragma once

#include "avatar/rig/UserAvatarItem.h"
#include "rewards/Thumbnail.h"
#include "ui/Ask.h"

namespace rosarium::avatar {

// One item of the closet, which can be marked as a favourite here.
class AvatarDetailModalController : public Modal {
  public:
    static void Describe(Description& d);

    using Content = AvatarItemRef;
    void Fill(const AvatarItemRef& item);

  private:
    void SetFavoriteButton(bool isOn);
    Routine<> OnClickFavoriteButton();

    AvatarItemRef _userAvatarItem;
    Ref<Thumbnail> _thumbnailImage;
    Ref<Label> _name;
    Ref<Label> _rarity;
    Ref<Label> _charmValue;
    Ref<Label> _getSituation;
    Ref<Node> _favoriteOn;
};

}  // namespace rosarium::avatar
