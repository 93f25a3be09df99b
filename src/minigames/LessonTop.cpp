/*
 * Shows the player beside a rival drawn at random and starts a lesson against him, for the main
 * game and for the event. The template keeps what both share: the plan, the two sides, the buttons
 * and the way out of a shortage of stamina. A derived screen supplies its plan and build, and
 * BeginLesson, which either sends the play or passes the match on to the friend selection.
 * BuildSides has to run first in a build, because it fills the entrant that the other views read.
 */
#include <algorithm>

#include "core/AppSceneManager.h"
#include "core/net/Statuses.h"
#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "events/state/CollectEventMainPart.h"
#include "events/state/FeverUtility.h"
#include "foundations/LanguageManager.h"
#include "foundations/Random.h"
#include "minigames/MinigameContainer.h"
#include "minigames/Panels.h"
#include "minigames/Shells.h"
#include "minigames/StaminaRecovery.h"
#include "purchase/Price.h"
#include "records/CardMst.h"
#include "records/Mission.h"
#include "ui/SceneArguments.h"
#include "ui/Send.h"
#include "ui/views/FeverRemainingTimeView.h"

namespace rosarium::minigames {
namespace {

// The player beside a rival, her crowns and her stamina: where a lesson begins.
template <const MinigameRules& rules>
class LessonTop : public ShellOf<rules> {
  public:
    // One list serves both scenes, though some parts are used by one alone: the collect view by
    // the main screen, the pattern and the fever view by the event's.
    static void Describe(Description& d) {
        d.Has(MEMBERS(LessonTop, _pattern, _playerPanel, _rivalPanel, _crowns, _meter, _fever, _appeal,
                      _collect, _lessonButton, _summaryButton, _summaryCost, _secretDateButton,
                      _missionButton, _historyButton, _deckButton, _changeButton));
    }

  protected:
    static constexpr const Venue& venue = rules.venue;

    // With stamina enough. False when the server finds that there is not.
    virtual Routine<bool> BeginLesson(Match match, int summaryFlg) = 0;
    // Asked at the tap, as the mission button is wired here while its scene differs.
    virtual const char* MissionScene() const = 0;

    // The buttons are wired once, when the screen is made, so a later build does not subscribe
    // them again.
    void Created() override {
        auto onClick = [this](Ref<Button> button, auto action) { button->onClick.Subscribe(*this, action); };
        onClick(_lessonButton, [this] { OnLessonButton(MinigameConfig::MINIGAME_EXEC_ONCE); });
        onClick(_summaryButton, [this] { OnLessonButton(MinigameConfig::MINIGAME_EXEC_SUMMARY); });
        onClick(_secretDateButton, [] { OpenScene(venue.bonusScene); });
        onClick(_historyButton, [] { OpenScene(venue.historyScene); });
        onClick(_deckButton, [] { OpenScene("DeckOrganizeScene", ScreenPlace{.tab = venue.deckTab}); });
        onClick(_missionButton, [this] { OpenScene(MissionScene()); });
        onClick(_changeButton, [this] { ChangeRival(); });
    }

    // The part of the plan that both screens need; each adds its own requests to what this
    // returns. A shortage reported while loading leads to the same recovery as one met at a tap.
    ScreenPlan TopPlan(std::string title, Back back) {
        ScreenPlan plan = this->FramedPlan(std::move(title), std::move(back));
        return plan.Packages(PackageTextureCard)
            .Masters<CardMst, EffectMst>()
            .User("user/eventstatus")
            .User(venue.rivalAction, this->Parameters())
            .User(venue.deckAction, this->Parameters())
            .OnStatus(Statuses::NotEnoughStaminaError, [this](auto&) { this->StartRoutine(Recover()); });
    }

    // The reply is read under the same venue actions that TopPlan asked for, so the two must
    // change together.
    void BuildSides(const Replies& replies) {
        _entrant = Entrant::Of(venue, replies, "user/status");
        _rivalList.clear();
        for (const Json& rival : replies[venue.rivalAction]["rivals"].Elements())
            _rivalList.push_back(Player::Of(venue, rival, rival));
        // With no rivals in the reply there is nothing to draw, and on a first build _rival stays
        // empty.
        if (auto first = Sample(_rivalList)) _rival = *first;
        RefreshAllView();
    }

    Entrant _entrant;
    Ref<Picture> _pattern;
    Ref<FeverRemainingTimeView> _fever;
    Ref<CollectEventCollectItemAppielPopup> _appeal;
    Ref<CollectEventMainPartSceneComponent> _collect;
    Ref<Button> _missionButton;

  private:
    // Redraws everything that follows from the entrant and the rival; changes to stamina or rival
    // alone use the narrower calls.
    void RefreshAllView() {
        _playerPanel->SetPlayer(venue, _entrant.player);
        _rivalPanel->SetPlayer(venue, _rival);
        _crowns->SetExcellentCount(_entrant.status.excellent_count);
        ShowStamina();

        // The crowns decide which buttons are there: in bonus mode the secret date stands in place
        // of the lesson buttons.
        bool isBonus = IsBonusMinigameMode(_entrant.status.excellent_count);
        _secretDateButton->GetNode().SetActive(isBonus);
        _lessonButton->GetNode().SetActive(!isBonus);
        _summaryButton->GetNode().SetActive(!isBonus && !venue.isEvent);  // the event asks on its next screen
        // Without a rival these cannot be tapped. ChangeRival relies on it, since it reads _rival
        // without a test.
        for (Ref<Button> button : {_lessonButton, _summaryButton, _changeButton})
            button->SetInteractable(_rival.NonEmpty());
    }

    void ShowStamina() {
        constexpr int64_t each = MinigameConfig::MinimumRequiredStaminaPerPlay;
        // At least one lesson is shown, even when stamina falls short. If a play cost 10, then 35
        // would read 3 lessons for 30, and 5 would read 1 lesson for 10.
        int64_t lessons = std::max<int64_t>(_entrant.status.stamina_point / each, 1);
        _meter->SetMinigamePower(_entrant.status.stamina_point);
        _summaryCost->SetText(Localize("MINIGAME_SUMMARY_COST", lessons, lessons * each));
    }

    void ChangeRival() {
        std::vector<Player> others = _rivalList;
        // The present rival is taken out by code, so the draw brings a different one. If nobody
        // else is left, he stays.
        std::erase_if(
            others, [&](const Player& other) { return other.FriendSearchCode == _rival->FriendSearchCode; });
        if (others.empty()) return;
        _rival = *Sample(others);
        _rivalPanel->SetPlayer(venue, _rival);
    }

    void OnLessonButton(int summaryFlg) {
        // The rival is tested first, so that a tap without one does not close the lock.
        if (_rival && !std::exchange(_isLessonButton, true)) this->StartRoutine(ExecuteMinigame(summaryFlg));
    }

    // The lock opens again only after a shortage: every other way leads off this screen.
    Routine<> ExecuteMinigame(int summaryFlg) {
        // Stamina known to be too low goes straight to recovery without asking the server. The
        // figure may be out of date, so BeginLesson can still report a shortage, and both ways
        // meet at Recover.
        if (_entrant.status.stamina_point >= MinigameConfig::MinimumRequiredStaminaPerPlay) {
            if (co_await BeginLesson({_entrant, *_rival}, summaryFlg)) co_return;
        }
        co_await Recover();
        _isLessonButton = false;
    }

    // After a recovery only the meter and the cost are drawn again; the rival and the buttons stay
    // as they were.
    Routine<> Recover() {
        return ShowStaminaShortageModal(_entrant.status, this->Errors(), [this] { ShowStamina(); });
    }

    // Kept whole after the first draw, so that ChangeRival can choose again without a request.
    std::vector<Player> _rivalList;
    Option<Player> _rival;
    bool _isLessonButton = false;

    Ref<PartnerController> _playerPanel, _rivalPanel;
    Ref<ExcellentCountController> _crowns;
    Ref<MinigamePowerMeterController> _meter;
    Ref<Label> _summaryCost;
    Ref<Button> _lessonButton, _summaryButton, _secretDateButton, _historyButton, _deckButton, _changeButton;
};

class MinigameTopSceneController : public LessonTop<Lesson> {
    ScreenPlan Plan() override {
        return TopPlan("TITLE_MINIGAME_TOP", Back::None())
            .Masters<Mission>()
            .User("user/status")
            .Tutorial(FirstUse::MiniGame);
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        BuildSides(replies);
        // The button appears only once the open parameter mission has been fulfilled.
        _missionButton->GetNode().SetActive(IsParameterMissionClear());
        _appeal->Show(CollectEventCollectItemAppielPopup::MessageType::MinigameTop, _entrant.status);
        co_await _collect->Show(_entrant.status, false);
    }

    // Looks for the open mission of type "parameter", then for its master row, and compares her
    // points with the goal. A missing mission, a missing row or a row of another type all count as
    // not clear.
    bool IsParameterMissionClear() const {
        const UserStatus& status = _entrant.status;
        auto open = std::ranges::find(status.mission_list, "parameter", &UserStatus::OpenMission::type);
        if (open == status.mission_list.end()) return false;

        auto mission = Mission::Find(open->mission_cd);
        // The type is checked before the condition is read as a ParameterCondition, which only
        // suits this type.
        if (!mission || mission->Type != MissionType::Parameter) return false;
        int64_t required = mission->ConditionAs<ParameterCondition>().RequiredParameter;
        // The goal counts from a base, not from zero: with a base of 500 and 300 required, she
        // needs 800 points.
        return status.minigame_point >= SafeSum(required, status.mission_minigame_p_base);
    }

    Routine<bool> BeginLesson(Match match, int summaryFlg) override {
        User play(Lesson.execAction,
                  {{"friend_search_code", match.rival.FriendSearchCode}, {"summary_flg", summaryFlg}});
        // A shortage is expected here, so it comes back as an empty reply and makes the result
        // false, which sends ExecuteMinigame on to recovery.
        Replies replies = co_await Send(play, Expect(Statuses::NotEnoughStaminaError));
        if (replies) ShowPlay(Lesson, match, replies);
        co_return bool(replies);
    }

    const char* MissionScene() const override { return "MissionScene"; }
};
REGISTER_COMPONENT(MinigameTopSceneController);

class ScenarioEventMinigameTopController : public LessonTop<EventLesson> {
    ScreenPlan Plan() override {
        return TopPlan("SCENARIO_EVENT_MINIGAME_TOP_TITLE", Back::To("EventScenarioEventMypageScene"));
    }

    void Build(const Replies& replies) override {
        BuildSides(replies);
        Files().Show(*_pattern, "common/bg_pattern.png");
        Json deck = replies[venue.deckAction];
        // Here the server says whether the mission is clear; if the field is absent, 0 stands in
        // and the button stays hidden.
        _missionButton->GetNode().SetActive(deck.GetAsLong("is_clear_parameter_mission", 0) == 1);
        _appeal->Show(deck.GetAsString("gain_add_message"));
        ShowFever();
    }

    Routine<> OpenedRoutine() override { co_await ShowGuide(GuideKind::Minigame); }

    void ShowFever() {
        _fever->GetNode().SetActive(_entrant.IsInFever);
        Option<Fever> fever = RunningFever();
        if (!_entrant.IsInFever || !fever) return;
        // The time left is reckoned from the timestamp of the status, not from the device's clock.
        auto [hours, minutes] = FeverUtility::CalcRemainingTime(fever->ended_at, _entrant.status.Timestamp);
        _fever->SetText(fever->is_user_fever, fever->fever_grant_parameter, hours, minutes);
    }

    // Everybody's goes before her own.
    Option<Fever> RunningFever() const {
        auto common = FeverUtility::FindActiveAnyFever(Event(), _entrant.status.Timestamp);
        if (common) return *common;
        // Her own fever is put together from the event's data and the code and times in her
        // status. Without a scenario entry for this event there is none.
        auto hers = _entrant.status.FindScenario(EventCode());
        if (!hers) return {};
        return Event().PrivateFever(hers->event_fever_cd, hers->fever_started_at, hers->fever_ended_at);
    }

    // Sends nothing: the match goes on to the friend selection, which makes the request and
    // settles how often to play, so the flag is not used. It returns true every time, as the
    // screen is being left.
    Routine<bool> BeginLesson(Match match, int) override {
        // Earlier visits to the friend selection are taken out of the history before it is opened
        // with the new match.
        AppSceneManager::Instance().DeleteSceneHistory(FriendSelectRoute.name);
        OpenScene(FriendSelectRoute, std::move(match));
        co_return true;
    }

    const char* MissionScene() const override { return "EventScenarioEventMissionScene"; }
};
REGISTER_COMPONENT(ScenarioEventMinigameTopController);

}  // namespace
}  // namespace rosarium::minigames
