#include "assets/packages/Packages.h"
#include "foundations/LanguageManager.h"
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
        d.Has(MEMBERS(ParameterMissionController, _character, _gaugeView, _myValue, _requiredValue,
                      _trainingButtons, _minigameButtonView, _challengeButton, _collectEvent,
                      ChallengeMission, GotoMinigame, ShowItems));
    }

  private:
    FirstUse Tutorial() const override { return FirstUse::ParameterMission; }

    Routine<> SetUp(const Replies&) override {
        _character->Show(PackageTextureChara, Context().ChapterVoiceCharaCode + "/portrait/b.png");
        ShowWords(StoryVoices::ParameterMissionStart,
                  CollectEventCollectItemAppielPopup::MessageType::MissionParameter);
        Show();
        co_await _collectEvent->Show(Context().Status, /*isRibonActive=*/false);
    }

    void Show() {
        const UserStatus& status = Context().Status;
        const int64_t points = status.minigame_point;
        const int64_t required =
            SafeSum(Context().Mission.ConditionAs<ParameterCondition>().RequiredParameter,
                    status.mission_minigame_p_base);
        _minigameButtonView->SetStamina(status.stamina_point);
        _gaugeView->SetRatio(points, required);
        _myValue->SetText(Localize("PARAM_MISSION_PARAM_FORMAT", points));
        _requiredValue->SetText(Localize("PARAM_MISSION_PARAM_FORMAT", required));
        _trainingButtons->SetActive(points < required);
        _challengeButton->SetActive(points >= required);
    }

    void OnBecomeVisible() override {
        MissionController::OnBecomeVisible();
        _gaugeView->Rise();
    }

    void GotoMinigame() { OpenScene("MinigameTopScene"); }
    void ShowItems() { OpenScene("FriendshipItemScene"); }

    Routine<> ChallengeMission() {
        Option<CompleteMissionResult> outcome = co_await CompleteMission(Context().Mission.Code);
        if (!outcome) co_return;
        Option<CompleteTicketResult> ticket = co_await GetCompleteTicketResult(*outcome);
        co_await ShowClearScreen();
        ticket ? ChangeToTicketCompleteScene(Context(), *ticket) : OpenScene(StorySceneName);
    }

    Ref<Picture> _character;
    Ref<GaugeView> _gaugeView;
    Ref<Label> _myValue;
    Ref<Label> _requiredValue;
    Ref<Node> _trainingButtons;
    Ref<MinigameButtonView> _minigameButtonView;
    Ref<Node> _challengeButton;
    Ref<CollectEventMainPartSceneComponent> _collectEvent;
};
REGISTER_COMPONENT(ParameterMissionController);

}  // namespace
}  // namespace rosarium::missions
