#include <map>

#include "core/services/AdUtility.h"
#include "engine/scene/Description.h"
#include "story/catalogue/ReadingModes.h"
#include "story/catalogue/reading/Bookmark.h"
#include "story/driver/ticket/ResumeSceneService.h"
#include "story/player/PlayStory.h"
#include "ui/FirstUse.h"

namespace rosarium {
namespace {

// A ticket of the route: each scene is remembered, each answer goes to the server, and at the end the server
// says what the ticket has brought.
class StoryPlaySceneController : public Component {
    void Start() override { StartRoutine(Run()); }

    Routine<> Run() {
        _sceneData = ReadingModes::Around(*this).Reading();
        StoryReading reading{.TicketCode = _sceneData.TicketCode, .LeavesForHome = false, .StopsMusic = true};
        reading.GetCommandProvider = [this](auto& context, auto ticket) {
            return GetCommandProviderFromTicket(context, ticket);
        };
        reading.OnStart = [this]() -> Routine<> {
            if (_explainsChoices) co_await PrepareFirstUse(FirstUse::StoryChoices);
        };
        StoryEnd end = co_await PlayStory(GetNode(), std::move(reading));
        if (end == StoryEnd::Left) co_return OpenScene("MyPageScene");
        co_await GoToFinishReadingScene();
    }

    // --- reading ---

    std::shared_ptr<ICommandProvider> GetCommandProviderFromTicket(NovelContext& context,
                                                                   std::shared_ptr<StoryTicket> ticket) {
        KeepBookmark(*ticket, {_sceneData.StoryKind, _sceneData.ChapterCode, ticket->Code,
                               _sceneData.SceneCode.GetOrElse(ticket->FirstSceneCode()),
                               _sceneData.TicketNoInChapter});
        ticket->OnSelectItem = [this](const SelectItemParam& answer) { return RequestAnswerScene(answer); };
        _explainsChoices = ticket->HasSelection() && !_sceneData.SelectionId;
        if (_explainsChoices)
            context.OnSelectionDialogOpen = [this] { StartRoutine(ShowFirstUse(FirstUse::StoryChoices)); };
        return ResumeSceneService::Resume(context, ticket, _sceneData.SceneCode, _sceneData.SelectionId);
    }

    // Asked once a frame until the server has the answer. One that failed is not sent again: a notice is up.
    bool RequestAnswerScene(const SelectItemParam& answer) {
        auto [scene, isNew] = _isAnswerTaken.try_emplace(answer.SceneCode, false);
        if (isNew) StartRoutine(AnswerScene(answer));
        return scene->second;
    }

    Routine<> AnswerScene(SelectItemParam answer) {
        Replies replies = co_await Call(
            User("story/answerscene", {{"scene_cd", answer.SceneCode}, {"selection", answer.Id}}));
        if (replies) _isAnswerTaken[answer.SceneCode] = true;
    }

    // --- the end of the ticket ---

    Routine<> GoToFinishReadingScene() {
        CompleteTicketResult result = co_await FetchResult();
        TicketProgression::Remove();
        if (co_await NeedsToShowMissiobnStart(result)) co_return GotoMission(result);
        GotoTicketComplete(std::move(result));
    }

    // The bonus story of a mission ends with the result that the ticket before it has left.
    Routine<CompleteTicketResult> FetchResult() {
        if (auto saved = CompleteTicketResult::Restore(_sceneData.ChapterCode, _sceneData.TicketNoInChapter))
            co_return *saved;
        Replies replies = co_await CompleteTicket(_sceneData.TicketCode);
        auto result = CompleteTicketResult::Of(replies);
        if (!result) {
            if (!replies.HasNotice()) OpenScene("TitleScene");
            co_await EndRoutine();
        }
        AdUtility::Track(result->AdToken);
        co_return *result;
    }

    // Letters and the choice of a route have no screen of their own.
    static Routine<bool> NeedsToShowMissiobnStart(const CompleteTicketResult& result) {
        if (result.Missions.empty()) co_return false;
        Replies loaded = co_await Masters::Load<Mission>();
        if (!loaded) co_await EndRoutine();  // its notice leads to the title
        co_return Mission::Find(result.Missions.front()).Exists([](const Mission& mission) {
            return mission.Type != MissionType::LetterAnnouncement &&
                   mission.Type != MissionType::RouteSelect;
        });
    }

    void GotoMission(const CompleteTicketResult& result) {
        CompleteTicketResult::Save(_sceneData.ChapterCode, _sceneData.TicketNoInChapter, result);
        OpenScene(MissionRoute, MissionSceneParam::After(_sceneData, result));
    }

    void GotoTicketComplete(CompleteTicketResult result) {
        CompleteTicketResult::Remove(_sceneData.ChapterCode, _sceneData.TicketNoInChapter);
        ReadingModes::Around(*this).Complete(StorySceneId::CompleteTicket, _sceneData, std::move(result));
    }

    MainSceneData _sceneData;
    bool _explainsChoices = false;
    std::map<std::string, bool> _isAnswerTaken;  // by scene, from when it was sent
};
REGISTER_COMPONENT(StoryPlaySceneController);

}  // namespace
}  // namespace rosarium
