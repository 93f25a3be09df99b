/*
 * Shows the lesson points that a mission asks for beside those that the player has, and takes the
 * mission to its completion. SetUp fills the view from the mission's context before
 * OnBecomeVisible sets the points moving. From there the player either completes the mission or
 * leaves for one of two scenes.
 */
#include "missions/story/MissionController.h"
#include "purchase/Price.h"
#include "story/catalogue/Routes.h"
#include "story/catalogue/StoryVoices.h"
#include "story/catalogue/mission/CompleteMission.h"

namespace rosarium::missions {
namespace {

// Asks for lesson points. While they fall short it leads to where they are raised.
class ParameterMissionController : public MissionController {
  public:
    static void Describe(Description& d) {
        MissionController::Describe(d);
        d.Has(MEMBERS(ParameterMissionController, _points, _collectEvent, ChallengeMission, GotoMinigame,
                      ShowItems));
    }

  private:
    FirstUse Tutorial() const override { return FirstUse::ParameterMission; }

    Routine<> SetUp(const Replies&) override {
        ShowWords(StoryVoices::ParameterMissionStart,
                  CollectEventCollectItemAppielPopup::MessageType::MissionParameter);
        const UserStatus& status = Context().Status;
        // The goal lies on top of the player's base value: a condition of 200 with a base of 1000
        // asks for 1200.
        const int64_t required =
            SafeSum(Context().Mission.ConditionAs<ParameterCondition>().RequiredParameter,
                    status.mission_minigame_p_base);
        _points->Show(Context().ChapterVoiceCharaCode, status.minigame_point, required, status.stamina_point);
        co_await _collectEvent->Show(Context().Status, /*isRibonActive=*/false);
    }

    void OnBecomeVisible() override {
        MissionController::OnBecomeVisible();
        _points->Rise();
    }

    void GotoMinigame() { OpenScene("MinigameTopScene"); }
    void ShowItems() { OpenScene("FriendshipItemScene"); }

    Routine<> ChallengeMission() {
        Option<CompleteMissionResult> outcome = co_await CompleteMission(Context().Mission.Code);
        // Without an outcome the player stays in this scene, and no clear screen shows.
        if (!outcome) co_return;
        // Asked for before the clear screen, so that the next scene is already settled when that
        // one is over.
        Option<CompleteTicketResult> ticket = co_await GetCompleteTicketResult(*outcome);
        co_await ShowClearScreen();
        ticket ? ChangeToTicketCompleteScene(Context(), *ticket) : OpenScene(StorySceneName);
    }

    Ref<PointsMission> _points;
    Ref<CollectEventMainPartSceneComponent> _collectEvent;
};
REGISTER_COMPONENT(ParameterMissionController);

}  // namespace
}  // namespace rosarium::missions
