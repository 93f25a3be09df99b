#pragma once

#include <string>

#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "events/state/CollectEvent.h"
#include "records/UserStatus.h"
#include "ui/views/FeverRemainingTimeView.h"

namespace rosarium {

// A bubble in which an event says what the screen's action brings. It is hidden until it has something to
// say.
//
//     CollectEventCollectItemAppielPopup { id: _appeal  anchor: bottom  at: 0 300 }
class CollectEventCollectItemAppielPopup : public Component {
  public:
    enum class MessageType { MinigameTop = 1, MissionParameter, MissionAvatar, CompleteTicket };

    static void Describe(Description& d);
    static std::string MakeMessage(MessageType type, const UserStatus::Collect& event);

    // What the first collect event of her status has for such a screen.
    void Show(MessageType type, const UserStatus& status);
    // Such as the "gain_add_message" of a scenario event's deck.
    void Show(const std::string& message);
    void Close();

    Signal<> onClose;

  private:
    Ref<Label> _message;
};

// The ribbons that tell of a collect event's fevers on screens outside the event. A screen that has a place
// for only one kind names only that.
//
//     CollectEventMainPartSceneComponent { id: _collect  story: _storyFever  minigame: _lessonFever }
//     FeverRemainingTimeView { id: _storyFever … }
class CollectEventMainPartSceneComponent : public Component {
  public:
    static void Describe(Description& d);

    // With the event that runs at the time of her status, which holds "user/eventstatus".
    Routine<> Show(UserStatus status, bool isRibonActive);
    // Without `isRibonActive` an election shows no ribbon for stories.
    void LoadMasterData(const CollectEvent& event, const UserStatus& status, bool isRibonActive);

  protected:
    void Created() override { HideAll(); }

  private:
    void HideAll();

    std::vector<Ref<Node>> _storyFeverAppeilObjects;
    std::vector<Ref<Node>> _minigameFeverAppeilObjects;
};

}  // namespace rosarium
