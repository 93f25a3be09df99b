/*
 * Runs the event's front page, from which the player reaches the touch game, the choice of
 * partner, the item list and sharing. BuildRoutine stores the replies in _player and _status,
 * sends a player without a chosen route to the partner scene, and otherwise fills the page,
 * prepares a voice line and shows the partner. OpenedRoutine then speaks the line, shows the guide
 * after a first choice and presents the sales appeal if one was fetched. The partner's picture,
 * stage and words all start from the route named in _status, so that has to be stored first.
 */
#include <utility>

#include "assets/packages/Packages.h"
#include "assets/sound/Speak.h"
#include "events/collect/CollectRoutes.h"
#include "events/shell/EventItemSourcesModal.h"
#include "events/shell/EventShare.h"
#include "events/shell/FamilyScreens.h"
#include "events/shell/ItemEventPage.h"
#include "events/shell/RouteCharaView.h"
#include "events/state/ActionNames.h"
#include "events/state/CollectStatus.h"
#include "events/state/Lookup.h"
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
        d.Has(MEMBERS(CollectEventMypageController, _routeImage, _routeCharaView, _logoImage, _voiceMessage,
                      _voiceMessageText, _charaName));
        d.Has(MEMBERS(CollectEventMypageController, OnClickGoToTouchGameButton, OnClickCollectItemButton,
                      OnClickMessagePanel, OnClickChangePartnerButton, OnClickShareButton));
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
        // The qualified name is the player's general status; plain UserStatus in this namespace is
        // the one of the collect event. The two are not interchangeable.
        _player = rosarium::UserStatus(replies);
        _status = replies.As<UserStatus>(ActionNames::CollectUserStatus);
        // Stands before anything is shown, because the rest of the build takes a chosen route for
        // granted.
        if (_status.touch_select_route_cd.empty()) co_return OpenScene(ChangePartnerScene);
        Files().Show(*_logoImage, "common/logo.png");
        ShowPage();
        SetupVoice(replies["voice/mst"]);
        // The banners and the partner load side by side; the appeal is asked for when both are
        // done.
        co_await All(Page().InitBanners(), ShowPartner());
        _appeal = co_await AppealCombinedsaleUtil::Get(AppealCombinedsaleUtil::COLLECT_EVENT_MYPAGE);
    }

    Routine<> OpenedRoutine() override {
        OnClickMessagePanel();
        // Reads the flag and clears it in the scene's own arguments, so that coming through here
        // again with the same arguments does not repeat the guide.
        if (std::exchange(Given(MypageRoute).isFirstTime, false)) co_await ShowGuide(GuideKind::Mypage);
        // A true answer opens this scene again, so the page is built anew instead of being patched
        // in place.
        if (_appeal && co_await AppealCombinedsaleUtil::Show(*_appeal, _player)) OpenScene(MypageRoute);
    }

    // None when her list or the master lacks it.
    Option<const CollectEvent::Route&> ChosenRoute() const {
        // Checked although its value is not used here: a route returned from this method then
        // guarantees that GetCurrentRoute has one too, and SetupVoice dereferences it on that
        // ground.
        if (!_status.GetCurrentRoute()) return {};
        return Event().FindRouteByRouteCode(_status.touch_select_route_cd);
    }

    // The name comes from the character master by the character's code, not from the route. It is
    // empty when her list lacks the current route.
    std::string PartnerName() const {
        auto hers = _status.GetCurrentRoute();
        return hers ? Masters::Row<CharaMst>(hers->chara_cd).chara_name : "";
    }

    Routine<> ShowPartner() {
        bool isStanding = Style() && Style()->chara.use_chara;
        // A standing figure gets the shared bg.png behind it. Otherwise the picture belongs to the
        // route, so a route code of 12 would show bgs/12.png.
        Files().Show(*_routeImage,
                     "scenes/mypage/bgs/" + (isStanding ? "bg" : _status.touch_select_route_cd) + ".png");
        auto route = ChosenRoute();
        // The order matters: Prepare is awaited only when there is a figure to show and a route to
        // take it from.
        if (!isStanding || !route || !co_await _routeCharaView->Prepare()) co_return;
        co_await _routeCharaView->CreateChara({{route->base_no, route->face_type}},
                                              Style()->chara.color_dodge,
                                              ScenarioEventRouteCharaView::Layout::CollectMypage);
    }

    // ItemEventPage must be attached next to this controller, as the result is dereferenced
    // directly.
    ItemEventPage& Page() const { return *Get<ItemEventPage>(); }

    void ShowPage() {
        Page().Init({.heldLabel = Localize("COLLECT_EVENT_MYPAGE_TAB_TITLE_1", ""),
                     .nextLabel = Event().use_action,
                     .partnerText = Localize("COLLECT_EVENT_MYPAGE_PARTNER"),
                     .goText = Event().use_action,
                     .goPicture = "scenes/mypage/start_btn.png"},
                    _player);
        // The two collect counts are turned into uses by the event's own rule, while itemsHeld
        // goes in as it is.
        Page().ShowStanding({.rank = _status.DisplayRank(),
                             .itemsHeld = _status.ItemsHeld(),
                             .uses = Event().UsesOf(_status.total_collect_count),
                             .usesToNextBonus = Event().UsesOf(_status.next_collect_count),
                             .collect_bonus_cd = _status.collect_bonus_cd});
    }

    // Takes the line of her current stage, or the status's own voice when no stage is found. For
    // sound, the voice master goes before the stage; for the text it is the other way round, and
    // the stage's words go before the master's.
    void SetupVoice(const Json& voices) {
        Option<const CollectEvent::Stage&> stage;
        if (auto route = ChosenRoute()) {
            stage = FirstWith(route->stage_list, &CollectEvent::Stage::stage_no,
                              _status.GetCurrentRoute()->stage_no);
        }
        Json known = voices[stage ? stage->voice_cd : _status.voice_cd];
        _voice = {.Code = known.GetAsString("voice_cd"), .Sheet = known.GetAsString("sheet")};
        // A stage brings its own code and sheet, and these serve when the voice master has no
        // entry for it.
        if (stage && known.IsNull()) _voice = {.Code = stage->voice_cd, .Sheet = stage->voice_sheet};
        std::string text = stage ? stage->voice_text : known.GetAsString("message_text");
        // Without text the panel is hidden, yet the voice may still be heard on opening, since
        // that depends on the code alone.
        _voiceMessage->SetActive(!text.empty());
        _voiceMessageText->SetText(text);
        _charaName->SetText(PartnerName());
    }

    void OnClickGoToTouchGameButton() { OpenScene(TouchGameScene); }
    Routine<> OnClickCollectItemButton() {
        co_await Ask<CollectEventMypageCollectItemModal>(
            [this](auto& modal) { modal.Init(Event(), _player); });
    }
    void OnClickMessagePanel() {
        // Speaks in a routine of its own, so neither a tap nor OpenedRoutine waits for the line to
        // end.
        if (!_voice.Code.empty()) StartRoutine(Speak(_voice));
    }
    void OnClickChangePartnerButton() { OpenScene(ChangePartnerScene); }
    Routine<> OnClickShareButton() {
        return ShareEventPicture(*this,
                                 Localize("SNS_SHARING_COLLECT_EVENT_PARTNER", Event().title, PartnerName()));
    }

    Ref<ScenarioEventRouteCharaView> _routeCharaView;
    Ref<Picture> _routeImage, _logoImage;
    Ref<Node> _voiceMessage;
    Ref<Label> _voiceMessageText, _charaName;

    rosarium::UserStatus _player;
    UserStatus _status;
    Voice _voice;
    // Fetched at the end of BuildRoutine, but held back until the scene is open and the guide is
    // over.
    Option<AppealCombinedsaleGet> _appeal;
};
REGISTER_COMPONENT(CollectEventMypageController);

}  // namespace
}  // namespace rosarium::collect
