#pragma once

#include "assets/packages/Picture.h"
#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "events/state/ElectStatus.h"
#include "rewards/Thumbnail.h"

namespace rosarium::elect {

// What the player holds and has voted, the next reward, and the button with which she votes.
class ElectEventRouteStatusController : public Component {
  public:
    static void Describe(Description& d);
    void Init(const ElectEvent& event, const UserStatus& status);

  private:
    void ShowNextBonus(const ElectEvent& event, const std::string& collectBonusCode);

    Ref<Picture> _collectItemImage, _goToTouchGameButtonImage;
    Ref<Label> _collectItemName, _haveCollectItemCount, _totalTouchName, _totalTouchCount;
    Ref<Label> _nextBonusText, _nextTouchCount, _changePartnerButton, _voteText;
    Ref<Thumbnail> _nextCollectionBonusImage;
    Ref<Button> _goToTouchGameButton;
};

}  // namespace rosarium::elect
