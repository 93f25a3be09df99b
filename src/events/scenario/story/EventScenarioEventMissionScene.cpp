/*
 * Shows her love beside what the next ticket requires, offers two ways to raise it, and completes
 * the mission when she takes the challenge. Plan runs first and settles in _isAnnounced whether
 * the opening title plays. Build then fills the views from the replies, and OpenedRoutine brings
 * in title, music, points, voice and guide in turn. The challenge sends its request, plays the
 * clearing screen and hands the loaded result to the story scene.
 */
#include "events/scenario/Routes.h"
#include "events/scenario/Standing.h"
#include "events/scenario/Voices.h"
#include "events/shell/FamilyScreens.h"
#include "events/state/ActionNames.h"
#include "foundations/LanguageManager.h"
#include "foundations/Random.h"
#include "story/catalogue/mission/MissionMoments.h"
#include "story/catalogue/mission/MissionViews.h"
#include "ui/Send.h"
#include "ui/shell/HeaderController.h"

namespace rosarium::scenario {
namespace {

// The story waits until she has enough love. Straight from a reading, a title announces that first.
class ScenarioEventMissionSceneController : public ScenarioEventScene {
  public:
    static void Describe(Description& d) {
        using Self = ScenarioEventMissionSceneController;
        d.Has(MEMBERS(Self, _backdrop, _points, _serif, _startScreen, _clearScreen, UpByItem, GotoMinigame,
                      OnClickChallengeButton));
    }

  private:
    std::string FirstBgmState() override { return ""; }  // the jingle may come first

    ScreenPlan Plan() override {
        // The flag is read and cleared in the route's own parameters in one step, so a later Plan
        // with the same parameters does not announce the mission again.
        _isAnnounced = std::exchange(Given(LoveMissionRoute).startMissionEffect, false);
        ScreenPlan plan = EventPlan("SCENARIO_EVENT_LOVE_MISSION_NAME",
                                    Back::Do([this] { OpenStoryList(_standing.Route()); }))
                              .Packages(PackageTextureChara, PackageVoiceStory)
                              .User(ActionNames::EventUserStatus, {{"event_cd", EventCode()}})
                              .User(ActionNames::EventStoryNextticket, {{"event_cd", EventCode()}});
        // The footer is left out while the title announces the mission.
        return _isAnnounced ? plan : plan.Footer();
    }

    void Build(const Replies& replies) override {
        _standing = Standing(replies);
        auto missions = Event().FindParameterMissionMst(_standing.nextticket.mission_cd);
        // Without a mission for the next ticket there is nothing to show, and she goes to my page
        // before any view is filled.
        if (missions.empty()) return OpenScene(MypageRoute);

        // Several rows may fit the mission, and one is picked. The choice is kept, so that the
        // points, the voice and the story scene afterwards all use the same character. A portrait
        // that is no character of this event gives way to the one in her status.
        _viewCharaCd = Sample(missions)->portrait_chara_cd;
        if (!Event().FindEventChara(_viewCharaCd)) _viewCharaCd = _standing.eventStatus.chara_cd;
        _backdrop->Show(*this);
        _points->Show(_viewCharaCd, _standing.eventStatus.event_p, _standing.nextticket.required_b_parameter,
                      _standing.eventStatus.stamina_point);
        _serif->SetVoice(VoiceIdentification::FindVoiceByTiming(
            Event(), _standing.eventStatus, VoiceIdentification::TIMING_MISSION_OPEN, _viewCharaCd));

        Files().Show(_startScreen->Logo(), "scenes/mission/start.png");
        Files().Show(_clearScreen->Logo(), "scenes/mission/clear.png");
        if (!_isAnnounced) return;
        // Hidden only for the title; OpenedRoutine turns the header on again once that has played.
        EventHeader()->GetNode().SetActive(false);
        _startScreen->Show(MissionType::ParameterInScenarioEvent);
    }

    // The title gets the start of the music as a callback, and the rest waits until it is over.
    // The voice is started without waiting for it, so it can run while the guide is shown.
    Routine<> OpenedRoutine() override {
        if (_isAnnounced)
            co_await _startScreen->Play([this] { PlayBgm(); });
        else
            PlayBgm();
        EventHeader()->GetNode().SetActive(true);
        _points->Rise();
        StartRoutine(_serif->PlayVoiceFirst());
        co_await ShowGuide(GuideKind::LoveMission);
    }

    void GotoMinigame() { OpenScene(LessonScene); }
    void UpByItem() {
        // The item scene receives both the way back to this mission and the text for its button.
        OpenScene(LoveItemRoute, {[] { OpenScene(LoveMissionRoute); }, Localize("GO_TO_MISSION_TOP")});
    }

    Routine<> OnClickChallengeButton() {
        // Needed again after the waits below, to load the result of this same mission.
        const std::string mission = _standing.nextticket.mission_cd;
        User request(ActionNames::EventStoryCompletemission,
                     {{"event_cd", EventCode()}, {"mission_cd", mission}});
        // When the request does not succeed the routine ends here, with the header still in place
        // and no clearing screen.
        if (!co_await Send(request, OnStatus(Errors()))) co_return;

        EventHeader()->GetNode().SetActive(false);
        co_await _clearScreen->Show(MissionType::ParameterInScenarioEvent);
        co_await _clearScreen->Completion();
        // The result is looked up by route and mission. If none is found, the story list takes the
        // place of the story scene.
        auto result = StoryCompleteticket::Load(_standing.Route(), mission);
        if (!result) co_return OpenStoryList(_standing.Route());
        OpenScene(EventStoryRoute,
                  {StorySceneParam::Scene::CompleteTicket, _standing.Route(), *result, true, _viewCharaCd});
    }

    Standing _standing;
    bool _isAnnounced = false;
    std::string _viewCharaCd;
    Ref<EventBackdrop> _backdrop;
    Ref<PointsMission> _points;
    Ref<BalloonView> _serif;
    Ref<MissionStartController> _startScreen;
    Ref<MissionClearController> _clearScreen;
};
REGISTER_COMPONENT(ScenarioEventMissionSceneController);

}  // namespace
}  // namespace rosarium::scenario
