#pragma once

#include <set>

#include "avatar/rig/AvatarDataManager.h"
#include "ui/Screen.h"

namespace rosarium::avatar {

// A screen that lists avatar items in cells (AvatarThumbnailController.ui). The cells ask it how to mark
// their items, and tell it of taps.
class AvatarListScreen : public Screen {
  public:
    struct Marks {
        bool isChecked = false;
        bool isWorn = false;  // said in a word, where the check mark means something else
        bool isGrayedOut = false;
        bool takesTaps = true;
    };
    virtual Marks MarksOf(const UserAvatarItem& item) const = 0;
    virtual Routine<> OnClickThumbnail(AvatarItemRef item) = 0;

    // A package has a picture at hand while somebody holds it: so paging and sorting read none twice.
    void KeepThumbnail(SpriteRef picture) { _cacheAvatarTextures.insert(std::move(picture)); }

  protected:
    AvatarDataManager _avatarDataManager;

  private:
    std::set<SpriteRef> _cacheAvatarTextures;
};

}  // namespace rosarium::avatar
