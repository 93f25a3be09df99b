/*
 * Runs the event's main page: figures, route and endings, voice lines, bonuses and the vote.
 * Prepare sends a player who hasn't entered, or has no route, to the scene where she can do so,
 * and otherwise keeps her status for the steps that follow. BuildRoutine fills the page and stores
 * what is to be told later: new bonuses, a sale and an opened secret ending. OpenedRoutine then
 * tells them in turn. After a vote only the two vote figures are fetched into the stored status
 * and the buttons drawn again.
 */
#include <utility>

#include "assets/sound/Speak.h"
#include "cards/MyPagePartnerMessageControl.h"
#include "events/scenario/BonusNews.h"
#include "events/scenario/Routes.h"
#include "events/scenario/ScenarioEventMypageRouteStatus.h"
#include "events/scenario/Standing.h"
#include "events/scenario/Voices.h"
#include "events/shell/EventBand.h"
#include "events/shell/EventShare.h"
#include "events/shell/FamilyScreens.h"
#include "events/shell/VoteDialogs.h"
#include "events/state/ActionNames.h"
#include "events/state/ScenarioRules.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "purchase/sales/AppealCombinedsaleUtil.h"
#include "records/CharaMst.h"
#include "ui/InputPause.h"
#include "ui/Send.h"
#include "ui/look/Gauge.h"

namespace rosarium::scenario {
namespace {

// The event's hub, for a player who has entered it and has a route.
class ScenarioEventMypageController : public ScenarioEventScene {
  public:
    static void Describe(Description& d) {
        using Self = ScenarioEventMypageController;
        d.Has(MEMBERS(Self, _backdrop, _routeImage, _band, _banners, _rank, _love, _stamina, _staminaMeter))
            .Has(MEMBERS(Self, _balloon, _routeStatus, _balloonFever, _storyText, _shareButton, _voteButton))
            .Has(MEMBERS(Self, _menuBadge, OnClickStoryButton, OnTouchEndMinigameButton, Share))
            .Has(MEMBERS(Self, OnClickShopButton, OnClickMenuButton, OnClickRankingButton, OnClickHelpButton))
            .Has(MEMBERS(Self, OnClickBonusButton, OnClickVoteButton, OnClickMessagePanel));
    }

  private:
    using Bonuses = std::vector<ScenarioEvent::Bonus>;

    // --- starting ---

    Routine<> Prepare() override {
        co_await ScenarioEventScene::Prepare();
        // Entry is tested before the route, so a player with neither goes to the top scene first.
        Option<UserStatus> status = co_await EntryCheck(EventCode());
        if (!status) co_await EndRoutine();
        if (!status->entry_flg) co_return OpenScene(TopScene);
        if (status->event_route_cd.empty()) co_return OpenScene(ChangePartnerScene);
        // Stored only for a player with an entry and a route, because the requests in Plan and the
        // picture paths are built from Route().
        _status = *status;
    }

    ScreenPlan Plan() override {
        return EventPlan()
            .Packages(Reward::Packages(), PackageTextureChara, PackageVoiceEvent)
            .Masters<CharaMst>(Reward::Masters())
            .User(ActionNames::EventStoryList, StoryListParameters(EventCode(), Route()))
            .User(ActionNames::EventUserMypagevisited, {{"event_cd", EventCode()}})
            .User("user/statusmin")
            .User(ActionNames::EventUserBadge, {{"event_cd", EventCode()}})
            .Footer();
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        // Kept for the sale dialog, which OpenedRoutine shows much later.
        _balances = rosarium::UserStatus(replies);
        _bonuses = BonusesToTell(replies.As<UserMypagevisited>(ActionNames::EventUserMypagevisited));
        auto badge = replies.As<UserBadge>(ActionNames::EventUserBadge);
        SetMenuBadge(badge);
        _menuBadge->SetActive(badge.existFriendCount());

        _band->Show(Event(), Style());
        ShowFigures();
        ShowButtons();
        ShowRoute(replies.As<StoryList>(ActionNames::EventStoryList));

        _backdrop->Show(*this);
        // The picture of the route takes the place of standing partners, so only one of the two is
        // shown.
        if (!_backdrop->HasStandingPartners())
            Files().Show(*_routeImage, "scenes/mypage/routes/" + Route() + ".png");
        // The banners' pictures lie in the event's package, which is open only now.
        co_await InitBanners(_banners);
        co_await _backdrop->ShowPartners(PartnersOf(Event(), Route()));
        // Fetched while the page is built but shown only in OpenedRoutine, after the bonuses.
        _appeal =
            co_await AppealCombinedsaleUtil::Get(AppealCombinedsaleUtil::SCENARIO_EVENT_MYPAGE, EventCode());
    }

    // Those of her entry, which the history must not bring again, then those of her love.
    Bonuses BonusesToTell(const UserMypagevisited& visit) {
        Bonuses bonuses;
        // The exchange takes the codes out of the scene's own parameters and leaves an empty list
        // there. Merely reading them would announce the same bonuses again when the scene is
        // reopened with those parameters.
        for (const std::string& code : std::exchange(Given(MypageRoute).entry_bonus_cd_list, {})) {
            // A code is looked up among both kinds of entry bonus, and the result keeps the order
            // of the codes.
            for (std::string_view type : {BonusType::BonusTypeEntry, BonusType::BonusTypeFirstEntry}) {
                for (const ScenarioEvent::Bonus& bonus : BonusFinder::FindByBonusType(Event(), type))
                    if (bonus.event_bonus_cd == code) bonuses.push_back(bonus);
            }
        }
        // A code that the event doesn't know is dropped without a message.
        for (const std::string& code : visit.bonus_list)
            if (auto bonus = BonusFinder::FindByBonusCode(Event(), code)) bonuses.push_back(*bonus);
        return bonuses;
    }

    void ShowFigures() {
        _rank->SetText(_status.DisplayRank());
        _love->SetText(_status.DisplayEventParameter());
        _stamina->SetText(Format("{0}/{1}", _status.stamina_point, MaxStaminaPoint));
        _staminaMeter->Show(_status.stamina_point, MaxStaminaPoint);
    }

    // Also called after a vote, so it must depend on nothing but the event and _status.
    void ShowButtons() {
        _balloonFever->SetActive(_status.IsInFever());
        _shareButton->SetActive(!_status.IsPostEnd());
        // The label goes with OnClickStoryButton, which after the end leads to the choice of a
        // partner instead of the story list.
        _storyText->SetText(Localize(_status.IsPostEnd() ? "SCENARIO_EVENT_MYPAGE_NEW_STORY"
                                                         : "SCENARIO_EVENT_MYPAGE_STORY"));
        _voteButton->GetNode().SetActive(Event().vote_flg);
        // There must be something left to vote with: event_p 500 against vote_parameter 300 turns
        // the button on, 500 against 500 turns it off.
        _voteButton->SetInteractable(_status.event_p > _status.vote_parameter);
    }

    void ShowRoute(const StoryList& stories) {
        const bool isAnnounced = IsSecretEndAnnounced(Event(), Route());
        // In the order of Endings, because the loop below reads both with the same index.
        const bool cleared[] = {stories.clear_a1_flg, stories.clear_b1_flg, stories.clear_c1_flg};

        _routeStatus->Show(GetRouteName(Event(), Route()), LitLamps(_status));
        for (size_t i = 0; i < Endings.size(); ++i) {
            // Lit and cleared are independent: the first follows the route type she is on now, the
            // second the story list. Only the secret ending can be locked, and it stays so until
            // it has been announced.
            _routeStatus->End(i).Show({.name = GetRouteEndName(Event(), Route(), Endings[i]),
                                       .isLit = _status.route_type == Endings[i],
                                       .isCleared = cleared[i],
                                       .isLocked = i == SecretEnding && !isAnnounced});
        }
        // Computed here but acted on in OpenedRoutine. The ending has just been drawn as locked,
        // so the player can watch it open. A route without a name for this ending is left out.
        _opensSecretEnd = !isAnnounced && IsOpenRouteEndC(Event(), _status, stories) &&
                          !GetRouteEndName(Event(), Route(), UserStatus::RouteTypeC).empty();
    }

    // The order is that of what the player sees: the secret ending opens, the partner speaks, the
    // bonuses follow one by one, and the sale comes last.
    Routine<> OpenedRoutine() override {
        if (_opensSecretEnd) {
            InputPause pause;
            // Marked before the wait, so the ending counts as announced even if the scene is left
            // during the animation. On the next visit ShowRoute draws it unlocked from the start.
            MarkSecretEndAnnounced(Event(), Route());
            // Unlock gives the seconds to wait, and the input pause ends with this block, before
            // the pop-ups need her input.
            co_await Seconds(_routeStatus->End(SecretEnding).Unlock());
        }
        // Doesn't wait for the voice, so the first pop-up can appear while he is still speaking.
        OnClickMessagePanel();
        co_await AnnounceBonuses(_bonuses);
        // When the dialog reports true, the scene opens itself again and so fetches its figures
        // anew.
        if (_appeal && co_await AppealCombinedsaleUtil::Show(*_appeal, _balances)) OpenScene(MypageRoute);
    }

    // --- buttons ---

    void OnClickMessagePanel() {
        using namespace VoiceIdentification;
        // Once she has selected a partner the line depends on the chapter; until then the one for
        // a cleared story is used.
        std::string_view timing = _status.DidSelectPartner() ? ChapterTiming(_status) : TIMING_STORY_CLEAR;
        Option<Voice> voice = _voiceController.SelectVoice(Event(), _status, timing);
        // Without a fitting line the balloon gets an empty text and false, and nothing is spoken.
        _balloon->SetMessage(voice ? voice->MessageText : "", voice.NonEmpty());
        if (voice) StartRoutine(Speak(voice));
    }

    void OnClickStoryButton() {
        // After the end there is no story list to open for this route, so she goes on to choose a
        // partner.
        if (_status.IsPostEnd()) return OpenScene(ChangePartnerScene);
        // Set before the list opens, so that the history names this scene by then.
        AppSceneManager::Instance().SetSceneHistory(MypageRoute.name);
        OpenStoryList(Route());
    }

    void OnTouchEndMinigameButton() { OpenScene(LessonScene); }
    void OnClickShopButton() { SceneMove::MoveToCombinedsaleScene(Event()); }
    void OnClickMenuButton() { ShowMenuModal(); }
    void OnClickRankingButton() { SceneMove::MoveToRanking(EventFamily::Scenario); }
    void OnClickBonusButton() { SceneMove::MoveToBonusList(EventFamily::Scenario); }
    void OnClickHelpButton() { SceneMove::MoveToHelp(Event()); }

    Routine<> Share() {
        return ShareEventPicture(*this, Localize("SNS_SHARING_SCENARIO_EVENT_PARTNER", Event().title,
                                                 GetRouteName(Event(), Route())));
    }

    // --- the vote ---

    Routine<> OnClickVoteButton() {
        // The dialogs get the current figures and two callbacks: one sends the vote, the other
        // refreshes this page.
        co_await RunVote(
            VoteSetting::Of(Event()), ElectEventVoteParam(_status.event_p, _status.vote_parameter),
            [this](const ElectEventVoteParam& vote) { return Vote(vote); },
            [this] { return UpdateUserStatus(); });
    }

    // Takes the vote by value, since a reference from the callback might not outlive the wait. The
    // new figures come from UpdateUserStatus.
    Routine<> Vote(ElectEventVoteParam vote) {
        co_await Send(User(ActionNames::EventParameterVote, {{"event_cd", EventCode()},
                                                             {"vote_parameter", vote.VoteNum},
                                                             {"vote_chara_cd", vote.VoteCharaCd}}));
    }

    Routine<> UpdateUserStatus() {
        Option<UserStatus> status = co_await EntryCheck(EventCode());
        // Without a status the old figures stay on the page.
        if (!status) co_return;
        // Only the two figures that decide the vote button are taken over; route, rank and stamina
        // keep the values from Prepare.
        _status.event_p = status->event_p;
        _status.vote_parameter = status->vote_parameter;
        ShowButtons();
    }

    const std::string& Route() const { return _status.event_route_cd; }

    UserStatus _status;
    // Qualified because plain UserStatus means the event's own status here, as in _status above.
    rosarium::UserStatus _balances;
    VoiceController _voiceController;
    // Collected in BuildRoutine and announced in OpenedRoutine.
    Bonuses _bonuses;
    Option<AppealCombinedsaleGet> _appeal;
    // Set by ShowRoute for the one visit on which the secret ending is unlocked before her eyes.
    bool _opensSecretEnd = false;

    Ref<EventBackdrop> _backdrop;
    Ref<Picture> _routeImage;
    Ref<EventBand> _band;
    Ref<BannerRow> _banners;
    Ref<Label> _rank, _love, _stamina, _storyText;
    Ref<Gauge> _staminaMeter;
    Ref<MyPagePartnerMessageControl> _balloon;
    Ref<ScenarioEventMypageRouteStatus> _routeStatus;
    Ref<Node> _balloonFever, _shareButton, _menuBadge;
    Ref<Button> _voteButton;
};
REGISTER_COMPONENT(ScenarioEventMypageController);

}  // namespace
}  // namespace rosarium::scenario
