/*
 * Declares a dialog of picture buttons that lead on to stories, the minigame, missions and the
 * shop, for one event and one player.
 */
#pragma once

#include "assets/packages/Picture.h"
#include "engine/scene/Description.h"
#include "events/state/ElectEvent.h"
#include "records/UserStatus.h"
#include "ui/Modal.h"

namespace rosarium::elect {

// Where ballots come from, with the ways there.
class ElectEventMypageCollectItemModal : public Modal {
  public:
    static void Describe(Description& d);
    // Has to be called before the dialog is of use, as the event and the player come in here; the
    // event's mypage does so from its Ask callback.
    void Init(const ElectEvent& event, const rosarium::UserStatus& player);

  private:
    void GoToStoryListOrChangePartner();
    void OnClickMinigameButton();
    void OnClickShopButton();
    void OnClickBarterstampButton();
    void OnClickCombinedsaleButton();

    Ref<Picture> _storyButtonImage, _minigameButtonImage, _missionButtonImage, _shopButtonImage;
    Ref<Picture> _descriptionImage;
    Ref<Label> _storyButtonFever, _minigameButtonFever, _missionButtonFever;
    EventRecord _event;
    bool _isStoryInProgress = false;
};

}  // namespace rosarium::elect
