#include "assets/sound/Speak.h"
#include "core/services/AppShareSheet.h"
#include "events/scenario/BonusNews.h"
#include "events/scenario/Voices.h"
#include "events/scenario/story/StoryScreen.h"
#include "events/state/Lookup.h"
#include "events/state/ScenarioRules.h"
#include "foundations/LanguageManager.h"
#include "foundations/ReplaceAll.h"
#include "records/PictureOf.h"
#include "rewards/RewardLine.h"
#include "story/catalogue/complete/InformationDialog.h"
#include "story/catalogue/views/ProgressionSteps.h"
#include "ui/InputPause.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium::scenario {
namespace {

std::string CompleteText(const std::string& part, const auto&... values) {
    return Localize("SCENARIO_EVENT_STORY_COMPLETE_" + part, values...);
}

ptrdiff_t GetDisplayOrder(const ScenarioEvent::Bonus& bonus) {
    const auto& order = StoryConfig::ClearBonusDisplayPriority;
    return std::ranges::find(order, bonus.bonus_type) - std::begin(order);
}

// After a ticket: what was read, what that has brought, page by page, and one way on.
class ScenarioEventStoryCompleteTicketSceneController : public ScenarioStoryScreen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ScenarioEventStoryCompleteTicketSceneController, _backdrop, _headerImage, _chapterNo,
                      _progress, _gauge, _message, _dialog, _nextText, _shareButton, _capture, OnClickNext,
                      Share));
    }

  private:
    const StoryCompleteticket& Result() { return Given(EventStoryRoute).CompleteTicket; }
    const UserStatus& Status() const { return _standing.eventStatus; }
    bool HasMoreTickets() { return Result().ticket_order_no < Result().last_ticket_order_no; }

    std::string FirstBgmState() override { return "CompleteTicket"; }

    ScreenPlan Plan() override {
        return WithStanding(EventPlan())
            .Masters(Reward::Masters())
            .Packages(Reward::Packages(), PackageTextureChara);
    }

    void Build(const Replies& replies) override {
        _standing = Standing(replies);
        auto chapter = CurrentStoryChapter(Event(), Status());
        const int number = chapter ? chapter->story_num : Result().chapter_order_no;
        _backdrop->Show(*this);
        Files().Show(*_headerImage, "scenes/story/complete_titles/" + _standing.Route() + ".png");
        _chapterNo->SetText(Localize("SCENARIO_EVENT_STORY_CHAPTER_NUMBER_FORMAT", number));
        _message->SetText(CompleteText(
            "MESSAGE", Result().route_end ? CurrentRouteEndName(Event(), Status())
                                          : CompleteText("TICKET_NUMBER", number, Result().ticket_order_no)));
        _gauge->ShowPosition(Result().ticket_order_no, Result().last_ticket_order_no);
        _shareButton->SetActive(Result().route_end);

        // A single bonus shows only the first of its presents.
        if (CreateInformations() < 2) _pages = std::min(_pages, 1);
        if (_pages == 0) _progress->SetAnchoredPosition({0, 300});
        ShowButton();
    }

    void Add(const char* layout, Information page) {
        _dialog->Add(layout, {std::move(page)});
        ++_pages;
    }

    // How many things there are to tell of.
    int CreateInformations() {
        const StorySceneParam& param = Given(EventStoryRoute);
        const std::string him = param.CharaCd.empty() ? Status().chara_cd : param.CharaCd;
        if (param.IsClearMission) {
            auto voice = VoiceIdentification::FindVoiceByTiming(
                Event(), Status(), VoiceIdentification::TIMING_MISSION_CLEAR, him);
            Add("FaceView", {.title = CompleteText("MISSION_TITLE"),
                             .message = Localize("PARAM_MISSION_CONDITION_SATISFY"),
                             .picture = PictureOf::CharaFace(him),
                             .voice = voice});
        }
        int count = param.IsClearMission + AddBonuses();
        count += AddSecretEnd();
        return count + AddEpilogue(him);
    }

    int AddBonuses() {
        std::vector<ScenarioEvent::Bonus> bonuses;
        for (const std::string& code : Result().route_clear_bonus)
            if (auto bonus = BonusFinder::FindByBonusCode(Event(), code)) bonuses.push_back(*bonus);
        std::ranges::stable_sort(bonuses, {}, GetDisplayOrder);

        for (const ScenarioEvent::Bonus& bonus : bonuses) {
            for (const Reward& reward : bonus.rewards.All())
                Add("RewardView",
                    {.title = Localize("NEWS_BONUS_TITLE"),
                     .lead = CompleteText("GOT_BONUS", bonus.bonus_name),
                     .message = RewardLine(reward, ScenarioEventRewards.WithVoiceLength(29)).DisplayName(),
                     .note = WhereaboutsOf(reward),
                     .reward = reward});
        }
        return int(bonuses.size());
    }

    bool AddSecretEnd() {
        const std::string& route = _standing.Route();
        if (!Result().route_end || !IsOpenRouteEndC(Event(), Status(), _standing.storyList) ||
            IsSecretEndAnnounced(Event(), route))
            return false;
        Add("SecretEndView",
            {.title =
                 CompleteText("UNLOCK_SECRET_END", GetRouteEndName(Event(), route, UserStatus::RouteTypeC)),
             .picture =
                 PictureFile{Files().Package(), Files().Path("common/routes/secret/" + route + "_c.png")}});
        return true;
    }

    bool AddEpilogue(const std::string& him) {
        auto epilog = FirstWith(Event().event_epilog.epilog_list, &ScenarioEvent::Epilog::event_chara_cd,
                                Status().event_chara_cd);
        _unlockEpilogue = epilog && Result().first_chara_clear_flg && Event().epilog_flg;
        if (!_unlockEpilogue) return false;

        Add("FaceView", {.title = CompleteText("UNLOCK_EPILOGUE"),
                         .message = ReplaceAll(epilog->preview, "<br />", "\n"),
                         .picture = PictureOf::CharaFace(him)});
        return true;
    }

    void Opened() override {
        _dialog->Present();
        if (!Result().route_end) return;
        StartRoutine(
            Speak(VoiceController().SelectVoice(Event(), Status(), VoiceIdentification::TIMING_STORY_CLEAR)));
    }

    std::string ButtonText() {
        if (_pages > 1) return CompleteText("NEXT_BONUS");
        if (_unlockEpilogue) return CompleteText("TO_EPILOGUE");
        if (Result().route_end) return CompleteText("TO_MYPAGE");
        return HasMoreTickets() ? CompleteText("NEXT_SCENE") : Localize("GO_TO_STORY_LIST");
    }
    void ShowButton() { _nextText->SetText(ButtonText()); }

    Routine<> OnClickNext() {
        if (_pages > 1) {
            --_pages;
            _dialog->Next();
            co_return ShowButton();
        }
        if (_unlockEpilogue) {
            AppSceneManager::Instance().SetSceneHistory(MypageRoute.name);
            co_return OpenScene(EpilogShopScene);
        }
        if (Result().route_end) co_return OpenScene(MypageRoute);
        if (!HasMoreTickets()) co_return OpenStoryList(_standing.Route());
        co_await ReadNextTicket();
    }

    Routine<> Share() {
        InputPause pause;
        for (const ScenarioEvent::Chapter& chapter : CurrentStoryChapters(Event(), Status())) {
            auto fork = FirstWith(chapter.mission, &ScenarioEvent::Chapter::Mission::mission_type,
                                  StoryConfig::MissionGroupCodeSelectRouteMission);
            if (!fork) continue;
            SpriteRef picture =
                co_await Files().LoadSprite(EndingPreview(fork->mission_cd, Status().route_type));
            co_return AppShareSheet::ShareImage(
                Localize("SNS_SHARING_SCENARIO_EVENT_STORY_END", Event().title,
                         GetRouteName(Event(), _standing.Route()), CurrentRouteEndName(Event(), Status())),
                picture ? _capture->Capture(picture) : "");
        }
    }

    int _pages = 0;  // the one in sight and those behind it
    bool _unlockEpilogue = false;
    Ref<EventBackdrop> _backdrop;
    Ref<Picture> _headerImage;
    Ref<Label> _chapterNo, _message, _nextText;
    Ref<Node> _progress, _shareButton;
    Ref<ProgressionSteps> _gauge;
    Ref<InformationDialog> _dialog;
    Ref<SingleImageTextureCapture> _capture;
};
REGISTER_COMPONENT(ScenarioEventStoryCompleteTicketSceneController);

}  // namespace
}  // namespace rosarium::scenario
