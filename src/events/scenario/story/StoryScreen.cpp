/*
 * Opens the story screen that the scene argument asks for, and carries a ticket from its playing
 * to its report. The screens that show her standing add the same requests to their plans. After
 * the story has played, the server is told, and its answer decides whether the love mission or the
 * ticket's result comes next.
 */
#include "events/scenario/story/StoryScreen.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "events/state/ActionNames.h"
#include "story/player/PlayStory.h"
#include "ui/Modes.h"

namespace rosarium::scenario {
namespace {

class ScenarioEventStoryRootSceneController : public Modes {
    void Start() override {
        StorySceneParam param;
        // The history shares the argument: who comes back finds the chapters, not the news again.
        if (auto given = AppSceneManager::GetArgument().As<StorySceneParam>()) {
            // Copied before the shared argument is changed, since param must still say where she
            // goes this time.
            param = *given;
            given->scene = StorySceneParam::Scene::StoryList;
        }
        bool isList = param.scene == StorySceneParam::Scene::StoryList;
        Switch(isList ? "ScenarioEventStoryList" : "ScenarioEventCompleteTicket", param);
    }
};
REGISTER_COMPONENT(ScenarioEventStoryRootSceneController);

}  // namespace

ScreenPlan ScenarioStoryScreen::WithStanding(ScreenPlan plan) {
    return plan.Packages(PackageVoiceEvent)
        .User(ActionNames::EventUserStatus, {{"event_cd", EventCode()}})
        .User(ActionNames::EventStoryList,
              StoryListParameters(EventCode(), Given(EventStoryRoute).eventRouteCode))
        .User(ActionNames::EventStoryNextticket, {{"event_cd", EventCode()}})
        .Footer();
}

Routine<> ScenarioStoryScreen::ReadNextTicket() {
    using namespace ActionNames;
    // A chapter voice may still be running, and would sound over the story.
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
    // Played and reported under one copy, so both name the same ticket.
    const std::string ticketCode = _standing.nextticket.ticket_cd;
    co_await PlayStory(GetNode(), {.TicketCode = ticketCode});

    LOG_INFO("読了処理開始!!");
    User request(EventStoryCompleteticket, {{"event_cd", EventCode()}, {"ticket_cd", ticketCode}});
    request.And(EventUserStatus, {{"event_cd", EventCode()}});
    // Sent after the story has ended; if it fails, no scene is opened from here.
    Replies replies = co_await Call(request, OnStatus(Errors()));
    if (!replies) co_return;
    LOG_INFO("読了API実行完了!!");

    auto result = replies.As<StoryCompleteticket>(EventStoryCompleteticket);
    if (result.mission_group_cd == StoryConfig::MissionGroupCodeLoveMission) {
        // The love mission's scene is not handed the result, so it is saved first; the other scene
        // below gets it in its argument.
        result.Save(_standing.Route());
        co_return OpenScene(LoveMissionRoute, {.startMissionEffect = true});
    }
    // The route comes from the new status, as _standing still holds the one from before this
    // ticket.
    OpenScene(EventStoryRoute, {.scene = StorySceneParam::Scene::CompleteTicket,
                                .eventRouteCode = replies.As<UserStatus>(EventUserStatus).event_route_cd,
                                .CompleteTicket = result});
}

}  // namespace rosarium::scenario
