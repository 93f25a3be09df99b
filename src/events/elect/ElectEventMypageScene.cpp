/*
 * Runs the landing page of a vote event. BuildRoutine fetches the standing and notes whether this
 * is a first visit and whether there is a sale to show; Opening slides the panels in;
 * OpenedRoutine then shows the guide and the sale from those notes. A vote goes through
 * AskForVote, which hands RunVote one callback to send it and one to refresh the page. The reply
 * kept in _earned then feeds the bonus pages.
 */
#include "assets/packages/Packages.h"
#include "engine/view/Group.h"
#include "events/elect/VoteStage.h"
#include "events/shell/BonusPages.h"
#include "events/shell/EventItemSourcesModal.h"
#include "events/shell/FamilyScreens.h"
#include "events/shell/ItemEventPage.h"
#include "events/shell/VoteDialogs.h"
#include "events/state/ActionNames.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "purchase/sales/AppealCombinedsaleUtil.h"
#include "records/UserStatus.h"
#include "ui/Ask.h"

namespace rosarium::elect {
namespace {

// The vote event's first page: the partner on his stage, the player's ballots, and the way to vote.
class ElectEventMypageController : public ElectEventScene {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ElectEventMypageController, _statusPanel, _voiceMessage, _specialPageButton,
                      _collectItemButton));
        d.Has(MEMBERS(ElectEventMypageController, OnClickGoToTouchGameButton, OnClickCollectItemButton,
                      OnClickMessagePanel, OnClickChangePartnerButton, OnClickSpecialPageButton));
    }

  private:
    // --- starting ---

    ScreenPlan Plan() override {
        return EventPlan()
            .Packages(PackageVoiceEvent)
            .Packages(Reward::Packages())
            .Masters(Reward::Masters())
            .User("user/status")
            .User("user/eventstatus")
            .Footer();
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        // The full name is needed: plain UserStatus is the event's own status here, as in
        // UpdateUserStatusAndUI.
        _player = rosarium::UserStatus(replies);
        Page().Init({.heldLabel = Event().collect_item_name,
                     .nextLabel = Localize("ELECT_EVENT_MYPAGE_TAB_TITLE_4", Event().use_action),
                     .partnerText = Localize("ELECT_EVENT_MYPAGE_BUTTON_1", Event().use_action),
                     .goText = Localize("ELECT_EVENT_MYPAGE_VOTE", Event().use_action),
                     .goPicture = "scenes/mypage/vote_btn.png"},
                    _player);
        co_await UpdateUserStatusAndUI();
        co_await All(Page().InitBanners(), Stage().Prepare(*this));
        // Noted after the first refresh, so that the flag is current, and before EndTutorial,
        // which refreshes the status again. OpenedRoutine still needs the old answer to show the
        // guide.
        _isFirstVisit = !GetElectEventUserStatus().tutorial_end_flg;
        if (_isFirstVisit) co_await EndTutorial();
        _appeal = co_await AppealCombinedsaleUtil::ApiAppealCombinedSaleGet(
            AppealCombinedsaleUtil::COLLECT_EVENT_MYPAGE);
    }

    void Opening() override {
        MoveUI();
        StartRoutine(Stage().FadeInChara());
    }

    // She begins without a partner of her own choice.
    Routine<> EndTutorial() {
        co_await Send(
            User(ActionNames::ElectMypageSelect, {{"event_cd", EventCode()}, {"vote_chara_cd", ""}}),
            OnStatus(Errors()));
        // Fetched again so that the page shows the standing as it is after the selection.
        co_await UpdateUserStatusAndUI();
    }

    Routine<> OpenedRoutine() override {
        Stage().PlayHighestVoice();
        Stage().SetTalkative(true);
        if (_isFirstVisit) co_await ShowGuide(GuideKind::Mypage);
        // Comes after the guide has been waited for, so the two do not overlap. The page is left
        // only if there is a sale and Show answers true.
        if (_appeal && co_await AppealCombinedsaleUtil::Show(*_appeal, _player))
            SceneMove::MoveToMypage(EventFamily::Elect);
    }

    Routine<> UpdateUserStatusAndUI() {
        // The refresh comes first, as the standing and the special page button are both taken from
        // the status it brings.
        co_await RefreshUserStatus();
        const UserStatus& status = GetElectEventUserStatus();
        Page().ShowStanding({.rank = status.DisplayRank(),
                             .itemsHeld = status.ItemsHeld(),
                             .uses = status.total_collect_count(),
                             .usesToNextBonus = status.next_collect_count,
                             .collect_bonus_cd = status.collect_bonus_cd});
        _specialPageButton->SetActive(status.vote_specialpage_scene.NonEmpty());
    }

    // One after the other they slide in from the left.
    void MoveUI() {
        constexpr float seconds = 0.25f, apart = 0.125f, way = 100;
        for (int i = 0; Node * part : {_collectItemButton.Get(), _voiceMessage.Get(), _statusPanel.Get()}) {
            // The layout's own place is the goal, so it is read before the part is moved 100 to
            // the left. The parts start after 0, 0.125 and 0.25 seconds, and the last one arrives
            // at 0.5.
            Vector2 place = part->AnchoredPosition();
            part->GetOrAdd<Group>().SetAlpha(0);
            part->SetAnchoredPosition(place - Vector2(way, 0));
            Tween(*part).Wait(apart * i++).Fade(1, seconds).With().Move(place, seconds, Ease::OutBack).Play();
        }
    }

    // --- voting ---

    Routine<> OnClickGoToTouchGameButton() {
        if (!co_await AskForVote()) co_return;
        // Read only after AskForVote has said yes, since Vote is what fills _earned.
        std::vector<EventBonusItem> won = GetNormalBonuses(Event(), _earned);
        co_await ShowBonusPages(*this, won);
        if (!won.empty()) co_await Page().InitBanners();  // they may advertise what she has just won
        co_await Stage().LevelupChara();
    }

    // The stage keeps silent during the voting and may talk again after either answer. RunVote is
    // given the two totals as they stood before the vote. Its callbacks use this page, which
    // therefore has to stay until RunVote is done.
    Routine<bool> AskForVote() {
        InputPause pause;
        VoteSetting setting = VoteSetting::Of(Event(), co_await Files().LoadVoteModalMetaData());
        const UserStatus& status = GetElectEventUserStatus();
        Stage().SetTalkative(false);
        bool hasVoted = co_await RunVote(
            std::move(setting), {status.total_get_collect_count, status.total_collect_count()},
            [this](const ElectEventVoteParam& vote) { return Vote(vote); },
            [this] { return UpdateUserStatusAndUI(); });
        Stage().SetTalkative(true);
        co_return hasVoted;
    }

    // The vote is taken by value, so it stays valid while the request is under way.
    Routine<> Vote(ElectEventVoteParam vote) {
        Replies replies =
            co_await Send(User(ActionNames::CollectItemUse, {{"event_cd", EventCode()},
                                                             {"item_count", vote.VoteNum},
                                                             {"vote_chara_cd", vote.VoteCharaCd},
                                                             {"vote_category", vote.VoteCategoryCd}}),
                          OnStatus(Errors()));
        // Without a reply the routine ends here, so _earned keeps what it held.
        if (!replies) co_await EndRoutine();
        _earned = replies[ActionNames::CollectItemUse];
    }

    // --- other buttons ---

    Routine<> OnClickCollectItemButton() {
        co_await Ask<ElectEventMypageCollectItemModal>([this](auto& modal) { modal.Init(Event(), _player); });
    }
    void OnClickMessagePanel() { Stage().PlayNextVoice(); }
    void OnClickChangePartnerButton() {
        SceneMove::MoveToRanking(
            EventFamily::Elect,
            {.isInsideEvent = true, .panelType = EventRankingPlace::PanelType::RouteSelect});
    }
    // Takes the same way as the menu's entry, so both lead to the same page.
    void OnClickSpecialPageButton() { OnMenuChosen(EventMenuItem::SpecialPage); }

    // Page and Stage look up their component at each call and dereference it, so both have to be
    // there along with this one.
    ElectEventRouteStatusController& Page() const { return *Get<ElectEventRouteStatusController>(); }
    VoteStage& Stage() const { return *Get<VoteStage>(); }

    Ref<Node> _statusPanel, _voiceMessage, _specialPageButton, _collectItemButton;

    rosarium::UserStatus _player;  // as she came in
    Option<AppealCombinedsaleGet> _appeal;
    bool _isFirstVisit = false;
    Json _earned;  // the reply to her last vote
};
REGISTER_COMPONENT(ElectEventMypageController);

}  // namespace
}  // namespace rosarium::elect
