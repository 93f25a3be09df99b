/*
 * Shows the chapters of the player's route in a scenario event and takes her on to the next
 * ticket. The screen is filled from one Standing, made out of the server's replies, and the
 * routines behind a tap work on that same Standing. The mission group of the next ticket decides
 * whether the tap leads to the love mission, to the choice of an ending or straight to the story.
 * Before the story plays, the server is asked whether the ticket may be read.
 */
#include "assets/sound/Speak.h"
#include "events/scenario/Voices.h"
#include "events/scenario/story/RouteMission.h"
#include "events/scenario/story/ScenarioEventStoryChapterListViewModel.h"
#include "events/scenario/story/StoryScreen.h"
#include "events/state/ActionNames.h"
#include "events/state/Lookup.h"
#include "events/state/ScenarioRules.h"
#include "foundations/LanguageManager.h"
#include "ui/Ask.h"
#include "ui/Send.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/List.h"

namespace rosarium::scenario {
namespace {

// The chapters of her route. The current one leads to its next ticket, or to the mission before that.
class ScenarioEventStoryListSceneController : public ScenarioStoryScreen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ScenarioEventStoryListSceneController, _ground, _face, _number, _preview, _routeName,
                      _love, _list, CallChapterVoice));
    }

  private:
    const UserStatus& Status() const { return _standing.eventStatus; }

    std::string FirstBgmState() override { return "StoryList"; }

    ScreenPlan Plan() override {
        return WithStanding(EventPlan("SCENARIO_EVENT_STORY_LIST_SCENE_HEADER_TITLE", Back::To(MypageRoute)));
    }

    void Build(const Replies& replies) override {
        _standing = Standing(replies);
        // Past the end there is nothing to list, so this leaves before the views are filled.
        if (Status().IsPostEnd()) return OpenScene(MypageRoute);

        Files().Show(*_ground, "common/bg_pattern.png");
        Files().Show(*_face, RouteThumbnail(_standing.Route()));
        _love->SetText(Status().DisplayEventParameter());
        _routeName->SetText(GetRouteName(Event(), _standing.Route()));
        // Without a current chapter both labels keep the text they had.
        if (auto chapter = CurrentStoryChapter(Event(), Status())) {
            _preview->SetText(chapter->preview);
            _number->SetText(Localize("SCENARIO_EVENT_STORY_CHAPTER_NUMBER_FORMAT", chapter->story_num));
        }
        ShowChapters();
    }

    void ShowChapters() {
        std::vector<ScenarioEventStoryChapterListViewModel> rows;
        for (const ScenarioEvent::Chapter& chapter : CurrentStoryChapters(Event(), Status())) {
            rows.push_back(ScenarioEventStoryChapterListViewModel::Of(chapter, Event(), _standing));
            // Each row gets the same action: what is read next comes from _standing at the time of
            // the tap, not from the row's chapter. The callback holds a bare this, so it must not
            // be called once the screen is gone.
            rows.back().onRead = [this] { RunAlone(OnClickStoryListCell()); };
        }
        _list->Show(std::move(rows));
    }

    // The voice is started without being awaited, so the guide to the secret end need not wait for
    // it to finish.
    Routine<> OpenedRoutine() override {
        CallChapterVoice();
        if (IsOpenRouteEndC(Event(), Status(), _standing.storyList)) co_await ShowGuide(GuideKind::SecretEnd);
    }

    // Named in Describe as well, so the layout can call it besides the call on opening. If no
    // voice fits, nothing starts.
    void CallChapterVoice() {
        if (auto voice = _voices.SelectVoice(Event(), Status(), VoiceIdentification::ChapterTiming(Status())))
            StartRoutine(Speak(voice));
    }

    // --- reading on ---

    Routine<> OnClickStoryListCell() {
        // This is no coroutine: it picks one of three routines and hands it back. The reference
        // into _standing is done with before a routine can replace _standing.
        const std::string& group = _standing.nextticket.mission_group_cd;
        if (group == StoryConfig::MissionGroupCodeLoveMission) return CheckLoveMission();
        if (group == StoryConfig::MissionGroupCodeSelectRouteMission) return CheckRouteMission();
        return PlayStory();
    }

    // Nothing is sent from here. An answer other than Yes leaves her on the list with the mission
    // still ahead.
    Routine<> CheckLoveMission() {
        int answer = co_await Ask<ConfirmDialog>({.title = "SCENARIO_EVENT_LOVE_MISSION_NAME",
                                                  .message = "SCENARIO_EVENT_LOVE_MISSION_MESSAGE",
                                                  .yes = "GO_TO_MISSION_TOP",
                                                  .no = "CLOSE"});
        if (answer == ConfirmDialog::Yes) OpenScene(LoveMissionRoute);
    }

    Routine<> CheckRouteMission() {
        // A copy, because the code must stay valid across the awaits below, and _standing is
        // replaced on the way.
        const std::string mission = _standing.nextticket.mission_cd;
        if (!FirstWith(Event().event_route_mission, &ScenarioEvent::RouteMission::mission_cd, mission)) {
            LOG_ERROR("the event has no route mission {}", mission);
            co_return;
        }
        Option<std::string> ending = co_await ChooseEnding(Event(), _standing);
        // Without a chosen ending nothing is sent, and the mission stays open.
        if (ending) co_await RouteMissionCompleteAPIRequest(mission, *ending);
    }

    // Both strings are taken by value so that the coroutine owns them while it waits for the
    // server.
    Routine<> RouteMissionCompleteAPIRequest(std::string mission, std::string ending) {
        using namespace ActionNames;
        User request(EventStoryCompletemission,
                     {{"event_cd", EventCode()}, {"mission_cd", mission}, {"route_type", ending}});
        // The status, the list and the next ticket are asked for along with the completion, so one
        // set of replies is enough to rebuild the whole Standing.
        request.And(EventStoryList, StoryListParameters(EventCode(), _standing.Route()))
            .And(EventUserStatus, {{"event_cd", EventCode()}})
            .And(EventStoryNextticket, {{"event_cd", EventCode()}});
        Replies replies = co_await Send(request, OnStatus(Errors()));
        if (!replies) co_return;
        // Must come before PlayStory, which would otherwise ask for the ticket from before the
        // mission was completed.
        _standing = Standing(replies);
        co_await PlayStory();
    }

    // If the server lets her read on.
    Routine<> PlayStory() {
        User request(ActionNames::EventStoryValid,
                     {{"event_cd", EventCode()}, {"ticket_cd", _standing.nextticket.ticket_cd}});
        Replies replies = co_await Send(request, OnStatus(Errors()));
        if (!replies) co_return;
        // A refusal is not an error reply: the request has succeeded, but the flag is off. It is
        // only logged, and she stays on the list.
        if (replies.As<StoryValid>(ActionNames::EventStoryValid).readable_flg)
            co_return co_await ReadNextTicket();
        LOG_ERROR("認可されていないストーリーチケットの要求が行われた");
    }

    VoiceController _voices;
    Ref<Picture> _ground, _face;
    Ref<Label> _number, _preview, _routeName, _love;
    Ref<List> _list;
};
REGISTER_COMPONENT(ScenarioEventStoryListSceneController);

}  // namespace
}  // namespace rosarium::scenario
