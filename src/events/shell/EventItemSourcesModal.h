/*
 * Declares one dialog that serves two event families under two alias names, so a change to it
 * affects both. Init takes what it needs from the event and the player, and the private handlers
 * work from the two stored values afterwards.
 */
#pragma once

#include "assets/packages/Picture.h"
#include "engine/scene/Description.h"
#include "events/state/ItemEvent.h"
#include "records/UserStatus.h"
#include "ui/Modal.h"

namespace rosarium {

// Where the item of a vote or a collect event comes from, with the ways there.
class EventItemSourcesModal : public Modal {
  public:
    static void Describe(Description& d);
    void Init(const ItemEvent& event, const UserStatus& player);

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
    // As it was when Init ran; a story begun or ended later does not change it.
    bool _isStoryInProgress = false;
};

using CollectEventMypageCollectItemModal = EventItemSourcesModal;
using ElectEventMypageCollectItemModal = EventItemSourcesModal;

}  // namespace rosarium
