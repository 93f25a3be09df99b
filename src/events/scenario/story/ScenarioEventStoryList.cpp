#include "assets/sound/Speak.h"
#include "events/scenario/Voices.h"
#include "events/scenario/story/ChapterRow.h"
#include "events/scenario/story/StoryScreen.h"
#include "events/state/ActionNames.h"
#include "events/state/Lookup.h"
#include "events/state/ScenarioRules.h"
#include "foundations/LanguageManager.h"
#include "story/catalogue/views/ProgressionSteps.h"
#include "ui/Ask.h"
#include "ui/Send.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/List.h"

namespace rosarium::scenario {
namespace {

using Chapter = ScenarioEvent::Chapter;
using namespace StoryConfig;

std::string RouteMissionKey(const std::string& part) { return "SCENARIO_EVENT_ROUTE_MISSION_" + part; }

struct ChapterRow {
    Chapter chapter;
    ChapterState state;
    StoryList stories;
    std::string endName, secretDescription;
};

class ScenarioChapterCell : public ListViewCell<ChapterRow> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ScenarioChapterCell, _number, _endName, _secretText, _gauge, _prompt, _cover, _secret,
                      _mission, _clear, _occur));
    }

    void UpdateContent(const ChapterRow& row) override {
        auto [isCurrent, isCleared] = row.state;
        const int count = row.chapter.ticket_count, ticket = row.stories.ticket_no;
        _number->SetText(Localize("SCENARIO_EVENT_STORY_CHAPTER_NUMBER_FORMAT", row.chapter.story_num));
        _endName->SetText(row.endName);
        _prompt->SetActive(isCurrent);
        _cover->SetActive(!isCurrent && !isCleared);
        _secret->SetActive(_cover->IsActive() && !row.secretDescription.empty());
        _secretText->SetText(row.secretDescription);
        _gauge->Show(isCurrent ? ticket : isCleared ? 6 : 0, count);

        const std::vector<Chapter::Mission>& missions = row.chapter.mission;
        auto pending = FirstWith(missions, &Chapter::Mission::mission_cd, row.stories.mission_cd);
        auto isBehind = [&](const Chapter::Mission& mission) { return mission.order_no < ticket; };
        _gauge->Mark(pending ? pending->order_no : 0);
        _mission->SetActive(!missions.empty());
        _occur->SetActive(pending.NonEmpty());
        _clear->SetActive(isCurrent ? std::ranges::all_of(missions, isBehind) : isCleared);
    }

  private:
    Ref<Label> _number, _endName, _secretText;
    Ref<ProgressionSteps> _gauge;
    Ref<Node> _prompt, _cover, _secret, _mission, _clear, _occur;
};
REGISTER_COMPONENT(ScenarioChapterCell);

// The endings at the fork. It answers with the place of one among `Endings`.
class RouteMissionConfirmModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(RouteMissionConfirmModal, _contents, _lock));
    }

    void SetUP(const ScenarioEvent& event, const Standing& her) {
        auto name = [&](size_t i) { return GetRouteEndName(event, her.Route(), Endings[i]); };
        const bool isOpen = IsOpenRouteEndC(event, her.eventStatus, her.storyList);
        std::string text;
        for (size_t i = 0; i < Endings.size(); ++i) {
            Buttons[i]->GetNode().SetActive(i != SecretEnding || !name(i).empty());
            if (!Buttons[i]->GetNode().IsActive()) continue;
            EventFiles(event).Show(
                *Buttons[i]->Get<Picture>(),
                fmt::format("common/missions/route/branch/{}_{}.png", her.nextticket.mission_cd, Endings[i]));
            std::string key = RouteMissionKey(fmt::format("CONFIRM_MODAL_CONTENTS_CASE_{}_ROUTE_", "ABC"[i]));
            int64_t lack = int64_t{her.RequiredFor(Endings[i])} - her.eventStatus.event_p;
            if (i == SecretEnding && !isOpen)
                text += Localize(key + "LOCK", name(i), name(0), name(1)) + "\n";
            else
                text += Localize(key + (lack > 0 ? "NG" : "OK"), name(i), Format("{0:#,0}", lack)) + "\n";
        }
        _contents->SetText(text + Localize(RouteMissionKey("CONFIRM_MODAL_CONTENTS_BUTTON_COMMENT")));
        _lock->SetActive(!isOpen);
        Buttons[SecretEnding]->SetInteractable(isOpen);
        if (!isOpen) Buttons[SecretEnding]->Get<Picture>()->SetEffect(engine::PictureEffect::Grey());
    }

  private:
    Ref<Label> _contents;
    Ref<Node> _lock;
};
REGISTER_COMPONENT(RouteMissionConfirmModal);

class RouteMissionPeepingModal : public Modal {
  public:
    enum Answer { GoBack, GoOn };

    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(RouteMissionPeepingModal, _picture, _short, _goText));
    }

    void SetUP(const EventFiles& files, const std::string& path, int64_t lack) {
        files.Show(*_picture, path);
        _short->GetNode().SetActive(lack > 0);
        _short->SetText(Localize(RouteMissionKey("CONFIRM_MODAL_SHORT_EVENTPARAMETER_TEXT"), lack));
        _goText->SetText(Localize(RouteMissionKey(lack > 0 ? "RAISE" : "GO")));
    }

  private:
    Ref<Picture> _picture;
    Ref<Label> _short, _goText;
};
REGISTER_COMPONENT(RouteMissionPeepingModal);

// The chapters of her route. The current one leads to its next ticket, or to the mission before that.
class ScenarioEventStoryListSceneController : public ScenarioStoryScreen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ScenarioEventStoryListSceneController, _ground, _face, _number, _preview, _routeName,
                      _love, _list, CallChapterVoice, OnClickStoryListCell));
    }

  private:
    std::string FirstBgmState() override { return "StoryList"; }

    ScreenPlan Plan() override {
        return WithStanding(EventPlan("SCENARIO_EVENT_STORY_LIST_SCENE_HEADER_TITLE", Back::To(MypageRoute)));
    }

    void Build(const Replies& replies) override {
        _standing = Standing(replies);
        const UserStatus& status = _standing.eventStatus;
        if (status.IsPostEnd()) return OpenScene(MypageRoute);

        Files().Show(*_ground, "common/bg_pattern.png");
        Files().Show(*_face, RouteThumbnail(_standing.Route()));
        _love->SetText(status.DisplayEventParameter());
        _routeName->SetText(GetRouteName(Event(), _standing.Route()));
        if (auto chapter = CurrentStoryChapter(Event(), status)) {
            _preview->SetText(chapter->preview);
            _number->SetText(Localize("SCENARIO_EVENT_STORY_CHAPTER_NUMBER_FORMAT", chapter->story_num));
        }
        for (const Chapter& chapter : CurrentStoryChapters(Event(), status)) _rows.push_back(RowFor(chapter));
        _list->Show(_rows);
    }

    bool IsSecretOpen() const { return IsOpenRouteEndC(Event(), _standing.eventStatus, _standing.storyList); }

    ChapterRow RowFor(const Chapter& chapter) const {
        auto name = [&](const char* ending) { return ToEndNameString(Event(), chapter, ending); };
        ChapterRow row{chapter,
                       ChapterState::Of(chapter, _standing.eventStatus, _standing.storyList.ticket_no),
                       _standing.storyList, name(""), ""};
        if (chapter.route_type == UserStatus::RouteTypeC && !IsSecretOpen())
            row.secretDescription = Localize("SCENARIO_EVENT_STORY_SECRET_END_UNLOCK_DESCRIPTION", name("c"),
                                             name("a"), name("b"));
        return row;
    }

    Routine<> OpenedRoutine() override {
        CallChapterVoice();
        if (IsSecretOpen()) co_await ShowGuide(GuideKind::SecretEnd);
    }

    void CallChapterVoice() {
        const UserStatus& status = _standing.eventStatus;
        if (auto voice = _voices.SelectVoice(Event(), status, VoiceIdentification::ChapterTiming(status)))
            StartRoutine(Speak(voice));
    }

    Routine<> OnClickStoryListCell(int index) {
        if (!_rows.at(index).state.isCurrent) co_return;
        const std::string group = _standing.nextticket.mission_group_cd;
        if (group == MissionGroupCodeSelectRouteMission) co_return co_await ChooseEnding();
        if (group != MissionGroupCodeLoveMission) co_return co_await ValidateAndRead();

        int answer = co_await Ask<ConfirmDialog>({.title = "SCENARIO_EVENT_LOVE_MISSION_NAME",
                                                  .message = "SCENARIO_EVENT_LOVE_MISSION_MESSAGE",
                                                  .yes = "GO_TO_MISSION_TOP",
                                                  .no = "CLOSE"});
        if (answer == ConfirmDialog::Yes) OpenScene(LoveMissionRoute);
    }

    Routine<> ValidateAndRead() {
        Replies replies =
            co_await Send(User(ActionNames::EventStoryValid,
                               {{"event_cd", EventCode()}, {"ticket_cd", _standing.nextticket.ticket_cd}}),
                          OnStatus(Errors()));
        if (!replies) co_return;
        if (replies.As<StoryValid>(ActionNames::EventStoryValid).readable_flg)
            co_return co_await ReadNextTicket();
        LOG_ERROR("認可されていないストーリーチケットの要求が行われた");
    }

    Routine<> ChooseEnding() {
        using Peeping = RouteMissionPeepingModal;
        const std::string mission = _standing.nextticket.mission_cd;
        if (!FirstWith(Event().event_route_mission, &ScenarioEvent::RouteMission::mission_cd, mission)) {
            LOG_ERROR("the event has no route mission {}", mission);
            co_return;
        }
        for (int answer = Peeping::GoBack; answer == Peeping::GoBack;) {
            int chosen = co_await Ask<RouteMissionConfirmModal>(
                [this](RouteMissionConfirmModal& modal) { modal.SetUP(Event(), _standing); });
            if (chosen == dismissed) co_return;

            const std::string ending = Endings.at(chosen);
            const int64_t lack = int64_t{_standing.RequiredFor(ending)} - _standing.eventStatus.event_p;
            answer = co_await Ask<Peeping>(
                [&](Peeping& modal) { modal.SetUP(Files(), EndingPreview(mission, ending), lack); });
            if (answer != Peeping::GoOn) continue;
            if (lack <= 0) co_return co_await RequestEnding(mission, ending);
            OpenScene(LoveItemRoute,
                      {[route = _standing.Route()] { OpenStoryList(route); }, Localize("GO_TO_STORY_LIST")});
        }
    }

    Routine<> RequestEnding(std::string mission, std::string ending) {
        using namespace ActionNames;
        const std::string name = GetRouteEndName(Event(), _standing.Route(), ending);
        auto text = [&](const std::string& part) {
            return Localize(RouteMissionKey("REQUEST_MODAL_" + part), name);
        };
        int answer = co_await Ask<ConfirmDialog>(
            {.title = name, .message = text("MESSAGE") + "\n" + text("DESCRIPTION"), .yes = text("BUTTON")});
        if (answer != ConfirmDialog::Yes) co_return;

        User request(EventStoryCompletemission,
                     {{"event_cd", EventCode()}, {"mission_cd", mission}, {"route_type", ending}});
        request.And(EventStoryList, StoryListParameters(EventCode(), _standing.Route()))
            .And(EventUserStatus, {{"event_cd", EventCode()}})
            .And(EventStoryNextticket, {{"event_cd", EventCode()}});
        Replies replies = co_await Send(request, OnStatus(Errors()));
        if (!replies) co_return;
        _standing = Standing(replies);
        co_await ValidateAndRead();
    }

    std::vector<ChapterRow> _rows;
    VoiceController _voices;
    Ref<Picture> _ground, _face;
    Ref<Label> _number, _preview, _routeName, _love;
    Ref<List> _list;
};
REGISTER_COMPONENT(ScenarioEventStoryListSceneController);

}  // namespace
}  // namespace rosarium::scenario
