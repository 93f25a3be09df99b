#include <algorithm>

#include "assets/packages/Packages.h"
#include "assets/sound/Speak.h"
#include "engine/input/Button.h"
#include "events/collect/CollectRoutes.h"
#include "events/shell/ElectEventMypageCollectItemModal.h"
#include "events/shell/EventBand.h"
#include "events/shell/EventShare.h"
#include "events/shell/FamilyScreens.h"
#include "events/shell/RouteCharaView.h"
#include "events/state/ActionNames.h"
#include "events/state/CollectStatus.h"
#include "events/state/EventRewards.h"
#include "events/state/Fevers.h"
#include "events/state/Lookup.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "purchase/sales/AppealCombinedsaleUtil.h"
#include "records/CharaMst.h"
#include "records/UserStatus.h"
#include "ui/Ask.h"

namespace rosarium::collect {
namespace {

// The collect event's first page: her partner, her items, and the way into the touch game.
class CollectEventMypageController : public CollectEventScene {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CollectEventMypageController, _band, _banners, _routeImage, _routeCharaView, _logoImage,
                      _selfRankingText, _voiceMessage, _voiceMessageText, _charaName, _feverRibbon));
        d.Has(MEMBERS(CollectEventMypageController, _collectItemImage, _haveCollectItemCountLabel,
                      _haveCollectItemCount, _totalTouchCountLabel, _totalTouchCount, _nextBonus, _newIcon,
                      _nextCollectionBonusImage, _nextTouchCountLabel, _nextTouchCount));
        d.Has(MEMBERS(CollectEventMypageController, _collectItemButtonImage, _goToTouchGameButton,
                      _goToTouchGameButtonImage, _startText));
        d.Has(MEMBERS(CollectEventMypageController, OnClickGoToTouchGameButton, OnClickCollectItemButton,
                      OnClickMessagePanel, OnClickRankingButton, OnClickChangePartnerButton,
                      OnClickShareButton, OnClickShopButton, OnClickMenuButton));
    }

  private:
    ScreenPlan Plan() override {
        return EventPlan()
            .Packages(PackageVoiceEvent)
            .Packages(Reward::Packages())
            .Masters(Reward::Masters())
            .Masters<CharaMst>()
            .Master("voice/mst")
            .User("user/status")
            .User("user/eventstatus")
            .User(ActionNames::CollectUserStatus, {{"event_cd", EventCode()}})
            .Footer();
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        _player = rosarium::UserStatus(replies);
        _status = replies.As<UserStatus>(ActionNames::CollectUserStatus);
        if (_status.touch_select_route_cd.empty()) co_return OpenScene(ChangePartnerScene);
        _band->Show(Event(), Style());
        _feverRibbon->SetActive(Fevers::InAnyFever(Event(), _player));
        Files().Show(*_logoImage, "common/logo.png");
        Files().Show(*_collectItemImage, "common/collect_item.png");
        Files().Show(*_collectItemButtonImage, "scenes/mypage/collect_btn.png");
        Files().Show(*_goToTouchGameButtonImage, "scenes/mypage/start_btn.png");
        ShowCounts();
        SetNextBonusItemToCome();
        SetupVoice(replies["voice/mst"]);
        co_await All(InitBanners(_banners), ShowPartner());
        _appeal = co_await AppealCombinedsaleUtil::Get(AppealCombinedsaleUtil::COLLECT_EVENT_MYPAGE);
    }

    Routine<> OpenedRoutine() override {
        OnClickMessagePanel();
        if (std::exchange(Given(MypageRoute).isFirstTime, false)) co_await ShowGuide(GuideKind::Mypage);
        if (_appeal && co_await AppealCombinedsaleUtil::Show(*_appeal, _player)) OpenScene(MypageRoute);
    }

    // None when her list or the master lacks it.
    Option<const CollectEvent::Route&> ChosenRoute() const {
        if (!_status.GetCurrentRoute()) return {};
        return Event().FindRouteByRouteCode(_status.touch_select_route_cd);
    }

    std::string PartnerName() const {
        auto route = ChosenRoute();
        return route ? Masters::Row<CharaMst>(route->chara_cd).chara_name : "";
    }

    Routine<> ShowPartner() {
        bool isStanding = Style() && Style()->chara.use_chara;
        Files().Show(*_routeImage,
                     "scenes/mypage/bgs/" + (isStanding ? "bg" : _status.touch_select_route_cd) + ".png");
        auto route = ChosenRoute();
        if (!isStanding || !route || !co_await _routeCharaView->Prepare()) co_return;
        co_await _routeCharaView->Create({{route->base_no, route->face_type}}, Style()->chara.color_dodge,
                                         ScenarioEventRouteCharaView::Layout::CollectMypage);
    }

    void ShowCounts() {
        const CollectEvent& event = Event();
        _selfRankingText->SetText(_status.DisplayRank());
        _haveCollectItemCountLabel->SetText(Localize("COLLECT_EVENT_MYPAGE_TAB_TITLE_1", ""));
        _haveCollectItemCount->SetText(
            Localize("COLLECT_EVENT_MYPAGE_TAB_TITLE_5", _status.ItemsHeld(), event.unit));
        _totalTouchCountLabel->SetText(Localize("COLLECT_EVENT_MYPAGE_TAB_TITLE_2", event.use_action));
        _totalTouchCount->SetText(Localize("COLLECT_EVENT_MYPAGE_TAB_TITLE_6",
                                           event.UsesOf(_status.total_collect_count), event.use_unit));
        _nextTouchCountLabel->SetText(Localize("ELECT_EVENT_MYPAGE_TAB_TITLE_4", event.use_action));
        _nextTouchCount->SetText(Localize("COLLECT_EVENT_MYPAGE_TAB_TITLE_7",
                                          event.UsesOf(_status.next_collect_count), event.use_unit));
        _startText->SetText(event.use_action);
        _goToTouchGameButton->SetInteractable(_status.ItemsHeld() > 0);
    }

    void SetNextBonusItemToCome() {
        std::vector<RewardLists::Entry> rewards;
        for (const auto& bonus : Event().bonus_list.FindAllCollectBonusItems(_status.collect_bonus_cd))
            std::ranges::copy(EventRewards::All(Event().family, bonus.rewards), std::back_inserter(rewards));
        _nextBonus->SetActive(!rewards.empty());
        if (rewards.empty()) return;
        auto first = std::ranges::min_element(rewards, {}, EventRewards::GetPriority);
        _newIcon->SetActive(first->isNew);
        EventRewards::ShowThumbnail(*_nextCollectionBonusImage, Event(), *first);
    }

    void SetupVoice(const Json& voices) {
        Option<const CollectEvent::Stage&> stage;
        if (auto route = ChosenRoute()) {
            stage = FirstWith(route->stage_list, &CollectEvent::Stage::stage_no,
                              _status.GetCurrentRoute()->stage_no);
        }
        Json known = voices[stage ? stage->voice_cd : _status.voice_cd];
        _voice = {.Code = known.GetAsString("voice_cd"), .Sheet = known.GetAsString("sheet")};
        if (stage && known.IsNull()) _voice = {.Code = stage->voice_cd, .Sheet = stage->voice_sheet};
        std::string text = stage ? stage->voice_text : known.GetAsString("message_text");
        _voiceMessage->SetActive(!text.empty());
        _voiceMessageText->SetText(text);
        _charaName->SetText(PartnerName());
    }

    void OnClickGoToTouchGameButton() { OpenScene(TouchGameScene); }
    Routine<> OnClickCollectItemButton() {
        co_await Ask<elect::ElectEventMypageCollectItemModal>(
            [this](auto& modal) { modal.Init(Event(), _player); });
    }
    void OnClickMessagePanel() {
        if (!_voice.Code.empty()) StartRoutine(Speak(_voice));
    }
    void OnClickRankingButton() { SceneMove::MoveToRanking(EventFamily::Collect); }
    void OnClickChangePartnerButton() { OpenScene(ChangePartnerScene); }
    Routine<> OnClickShareButton() {
        return ShareEventPicture(*this,
                                 Localize("SNS_SHARING_COLLECT_EVENT_PARTNER", Event().title, PartnerName()));
    }
    void OnClickShopButton() { SceneMove::MoveToCombinedsaleScene(Event()); }
    void OnClickMenuButton() { ShowMenuModal(); }

    Ref<EventBand> _band;
    Ref<BannerRow> _banners;
    Ref<ScenarioEventRouteCharaView> _routeCharaView;
    Ref<Picture> _routeImage, _logoImage, _collectItemImage, _collectItemButtonImage;
    Ref<Picture> _goToTouchGameButtonImage;
    Ref<Label> _selfRankingText, _voiceMessageText, _charaName, _startText;
    Ref<Label> _haveCollectItemCountLabel, _haveCollectItemCount, _totalTouchCountLabel, _totalTouchCount;
    Ref<Label> _nextTouchCountLabel, _nextTouchCount;
    Ref<Thumbnail> _nextCollectionBonusImage;
    Ref<Node> _voiceMessage, _feverRibbon, _nextBonus, _newIcon;
    Ref<Button> _goToTouchGameButton;

    rosarium::UserStatus _player;
    UserStatus _status;
    Voice _voice;
    Option<AppealCombinedsaleGet> _appeal;
};
REGISTER_COMPONENT(CollectEventMypageController);

}  // namespace
}  // namespace rosarium::collect
