#pragma once

#include <string>

#include "events/state/CollectEventMainPart.h"
#include "missions/story/MissionSceneContext.h"
#include "story/catalogue/mission/MissionMoments.h"
#include "story/catalogue/mission/MissionViews.h"
#include "ui/Screen.h"

namespace rosarium::missions {

// The screen of one kind of mission, inside the mission scene.
class MissionController : public Component {
  public:
    static void Describe(Description& d);

    void SetContext(MissionSceneContext context) { _context = std::move(context); }
    // What it needs beyond the scene's own.
    virtual ScreenPlan Plan() const { return {}; }
    // Behind the curtain.
    virtual Routine<> SetUp(const Replies& replies) = 0;
    // No start screen lies over it any more.
    virtual void OnBecomeVisible();
    virtual FirstUse Tutorial() const = 0;

  protected:
    const MissionSceneContext& Context() const { return _context; }
    // The partner's line of that section, and what a running collect event says to such a mission.
    void ShowWords(const std::string& voiceSection, CollectEventCollectItemAppielPopup::MessageType appeal);

    // The completion of the ticket before the mission, with that outcome in it: from the device, which then
    // forgets it, or else from the server.
    Routine<Option<CompleteTicketResult>> GetCompleteTicketResult(CompleteMissionResult outcome);
    // Ends when the player has tapped on.
    Routine<> ShowClearScreen();

  private:
    MissionSceneContext _context;
    Ref<BalloonView> _voiceBalloonView;
    Ref<CollectEventCollectItemAppielPopup> _appeal;
    Ref<MissionClearController> _clearScreen;
};

// Leads to the screen that closes the reading before the mission.
void ChangeToTicketCompleteScene(const MissionSceneContext& context, CompleteTicketResult result);

}  // namespace rosarium::missions
