/*
 * Lets the player choose her partner for the touch game, on two pages that take turns: a grid of
 * partners and a detail page for one of them. Build joins the status reply with the event's routes
 * into _choices, which feeds the grid. A tap on a cell stores its index in _shown, and the submit
 * and scratch actions read the choice back through that index. Submitting sends the route code,
 * shows a confirmation and goes on to the mypage. Back leads from the detail page to the grid, and
 * from the grid out of the scene.
 */
#include "assets/packages/Packages.h"
#include "events/collect/CollectRoutes.h"
#include "events/shell/EventPartnerSelectedModal.h"
#include "events/shell/FamilyScreens.h"
#include "events/shell/RouteCharaView.h"
#include "events/state/ActionNames.h"
#include "events/state/CollectStatus.h"
#include "foundations/LanguageManager.h"
#include "ui/Ask.h"
#include "ui/shell/HeaderController.h"
#include "ui/views/List.h"

namespace rosarium::collect {
namespace {

// Joins the player's progress on a route with the event's own data for it, matched by route code
// in Build.
struct CollectEventChangePartnerGridViewModel {
    UserStatus::TouchRoute hers;
    CollectEvent::Route route;  // empty when the master lacks it
    bool SelectFlg = false;
    PictureFile face;
};

class CollectEventChangePartnerGridViewCell : public ListViewCell<CollectEventChangePartnerGridViewModel> {
  public:
    static void Describe(Description& d) {
        d.Has(
            MEMBERS(CollectEventChangePartnerGridViewCell, _charaImage, _name, _completeMask, _selectedMask));
    }
    void UpdateContent(const CollectEventChangePartnerGridViewModel& choice) override {
        _charaImage->Show(choice.face);
        _name->SetText(choice.route.route_name);
        // Both masks are set whichever way the flags stand, so a cell that is handed another
        // partner does not keep the marks of the one before.
        _completeMask->SetActive(bool(choice.hers.clear_flg));
        _selectedMask->SetActive(choice.SelectFlg);
    }

  private:
    Ref<Picture> _charaImage;
    Ref<Label> _name;
    Ref<Node> _completeMask, _selectedMask;
};
REGISTER_COMPONENT(CollectEventChangePartnerGridViewCell);

// One step in the row of stages on the detail page. IsActive marks a stage already passed, not the
// one she is on.
struct CollectEventChangePartnerDetailStageListViewModel {
    int Number = 0;
    bool IsActive = false, IsLast = false;
};

class CollectEventStageCell : public ListViewCell<CollectEventChangePartnerDetailStageListViewModel> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(CollectEventStageCell, _number, _active, _arrow)); }
    void UpdateContent(const CollectEventChangePartnerDetailStageListViewModel& step) override {
        _number->SetText(Localize("COLLECT_EVENT_TOUCH_GAME_STAGE_NO", step.Number));
        _active->SetActive(step.IsActive);
        // The arrow leads on to the next stage, so the last one goes without.
        _arrow->SetActive(!step.IsLast);
    }

  private:
    Ref<Label> _number;
    Ref<Node> _active, _arrow;
};
REGISTER_COMPONENT(CollectEventStageCell);

// With whom she plays the touch game: a page of all partners, and one of each with his stages.
class CollectEventChangePartnerController : public CollectEventScene {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CollectEventChangePartnerController, _ground, _banner, _basePage, _grid,
                      _completeBanner, _figures, _heldLabel, _held, _usedLabel, _used));
        d.Has(MEMBERS(CollectEventChangePartnerController, _detailPage, _routeCharaView, _picture, _routeName,
                      _stages, _submitButton, _submitImage, _scratchButton, _nowSelected, _complete,
                      OnRouteSelected, OnSubmit, OnScratchGame));
    }

  private:
    ScreenPlan Plan() override {
        // Back is given as an action rather than a fixed scene because it means something
        // different on each page.
        return EventPlan("COLLECT_EVENT_CHANGE_PARTNER_TITLE", Back::Do([this] { OnClickBack(); }))
            .Packages(PackageVoiceEvent)
            .User(ActionNames::CollectUserStatus, {{"event_cd", EventCode()}})
            .Footer();
    }

    void Build(const Replies& replies) override {
        _status = replies.As<UserStatus>(ActionNames::CollectUserStatus);
        // Both must hold: the tutorial is not marked as ended and no route is chosen yet. The
        // value is kept, not worked out again after submitting, so OnSubmit can still pass it on
        // once the choice has been made.
        _isFirstTime = !_status.tutorial_end_flg && _status.touch_select_route_cd.empty();
        Files().Show(*_ground, "common/bg_pattern.png");
        Files().Show(*_banner, "scenes/partner_select/bonus_appiel_banner.png");
        Files().Show(*_submitImage, "scenes/partner_select/choice_btn.png");
        // Emptied first, so that a second Build does not list the partners twice.
        _choices.clear();
        for (const UserStatus::TouchRoute& hers : _status.touch_route_list) {
            auto route = Event().FindRouteByRouteCode(hers.touch_route_cd);
            // A partner whose route the master lacks is still listed: he gets the name and stages
            // of a default Route, while his thumbnail needs nothing but the route code.
            _choices.push_back({.hers = hers,
                                .route = route.GetOrElse(CollectEvent::Route()),
                                .SelectFlg = hers.touch_route_cd == _status.touch_select_route_cd,
                                .face = Files().PartnerSelectThumbnail(hers.touch_route_cd)});
        }
        _grid->Show(_choices);
        _completeBanner->SetActive(_status.IsAllRouteCleared());
        _heldLabel->SetText(Localize("COLLECT_EVENT_MYPAGE_TAB_TITLE_1", Event().collect_item_name));
        _held->SetText(WithCommas(_status.ItemsHeld()));
        _usedLabel->SetText(Localize("COLLECT_EVENT_MYPAGE_TAB_TITLE_2", Event().use_action));
        _used->SetText(WithCommas(_status.total_collect_count));
    }

    Routine<> OpenedRoutine() override {
        if (_isFirstTime) co_await ShowGuide(GuideKind::ChangePartner);
    }

    // Before her first choice there is no way back from the grid, however often the header is set up.
    void Update() override {
        // On the detail page the button stays on even before her first choice, since it goes no
        // further than the grid there.
        if (EventHeader()) EventHeader()->SetBackButtonActive(_detailPage->IsActive() || !_isFirstTime);
    }

    // The active state of _detailPage is itself the record of which page is open: OnRouteSelected,
    // OnClickBack and Update read it, so both pages must be switched here together.
    void ShowPage(bool isDetail) {
        _basePage->SetActive(!isDetail);
        _detailPage->SetActive(isDetail);
        _figures->SetAnchoredPosition({0, isDetail ? 296.0f : 180.0f});  // his page has buttons below it
    }

    Routine<> OnRouteSelected(int index) {
        // A tap that still reaches the grid while the detail page is open is dropped, so _shown
        // cannot move away from the partner on view.
        if (_detailPage->IsActive()) co_return;
        _shown = size_t(index);
        const CollectEventChangePartnerGridViewModel& choice = _choices[_shown];
        bool isCleared = bool(choice.hers.clear_flg);
        _routeName->SetText(choice.route.route_name);
        // The partner she already has gets the mark in place of the button, so he cannot be
        // submitted a second time.
        _submitButton->SetActive(!choice.SelectFlg);
        _nowSelected->SetActive(choice.SelectFlg);
        _scratchButton->SetActive(isCleared && Event().scratch_flg);
        _complete->SetActive(isCleared);
        std::vector<CollectEventChangePartnerDetailStageListViewModel> steps;
        for (const CollectEvent::Stage& stage : choice.route.stage_list) {
            // Stages below her current one count as passed: at stage 3 of 5, stages 1 and 2 are
            // active and 3 to 5 are not, while a cleared route has them all active. The last stage
            // is found by its address, which works because the loop goes by reference and not by
            // copy.
            steps.push_back({stage.stage_no, isCleared || stage.stage_no < choice.hers.stage_no,
                             &stage == &choice.route.stage_list.back()});
        }
        ShowPage(true);
        _stages->Show(std::move(steps));
        // Comes last because it may wait for loading; texts, buttons and stages are in place by
        // then.
        co_await ShowFigure(choice);
    }

    // Shows a flat picture or a standing figure, as the event's style says, and the picture when
    // there is no style. The choice is taken by value, so the routine owns it across its waits and
    // does not depend on _choices staying as it was.
    Routine<> ShowFigure(CollectEventChangePartnerGridViewModel choice) {
        bool isStanding = Style() && Style()->chara.use_chara;
        _picture->GetNode().SetActive(!isStanding);
        if (!isStanding)
            co_return Files().Show(*_picture,
                                   "scenes/partner_select/pictures/" + choice.hers.touch_route_cd + ".png");
        // The flat picture has been hidden above, so when Prepare answers false the page stands
        // without a figure.
        if (!co_await _routeCharaView->Prepare()) co_return;
        _routeCharaView->SetupCollectEventChangePartner();
        co_await _routeCharaView->CreateChara({{choice.route.base_no, choice.route.face_type}},
                                              Style()->chara.color_dodge,
                                              ScenarioEventRouteCharaView::Layout::CollectChangePartner);
    }

    Routine<> OnSubmit() {
        // Copied before the request goes out, so that the confirmation shows the partner who was
        // sent even if _shown changes while the reply is awaited.
        CollectEventChangePartnerGridViewModel choice = _choices[_shown];
        Replies replies =
            co_await Send(User(ActionNames::CollectTouchSelect,
                               {{"event_cd", EventCode()}, {"route_cd", choice.hers.touch_route_cd}}),
                          OnStatus(Errors()));
        // Without a reply neither the confirmation nor the change of scene follows, and she stays
        // on the detail page.
        if (!replies) co_return;
        co_await Ask<CollectEventChangePartnerSelectedModal>(
            {.face = choice.face,
             .answer = replies.As<TouchSelect>(ActionNames::CollectTouchSelect),
             .message = Localize("COLLECT_EVENT_CHANGE_PARTNER_COMPLETE_MESSAGE", choice.route.route_name),
             .attention = Localize("COLLECT_EVENT_CHANGE_PARTNER_COMPLETE_ATTENTION", Event().use_action)});
        // Tells the mypage that this was a first choice; it shows its guide for that once.
        OpenScene(MypageRoute, {.isFirstTime = _isFirstTime});
    }

    // The scratch game is opened by the character's code, whereas choosing a partner goes by the
    // route's code.
    void OnScratchGame() { OpenScene(ScratchGameRoute, {_choices[_shown].hers.chara_cd}); }

    // On the grid this leaves for the mypage. On the detail page it drops the figure, which
    // OnRouteSelected builds anew for the next partner, and returns to the grid.
    void OnClickBack() {
        if (!_detailPage->IsActive()) return OpenScene(MypageRoute);
        _routeCharaView->Clear();
        ShowPage(false);
    }

    Ref<Picture> _ground, _banner, _picture, _submitImage;
    Ref<Node> _basePage, _completeBanner, _figures, _detailPage, _submitButton, _scratchButton, _nowSelected,
        _complete;
    Ref<List> _grid, _stages;
    Ref<Label> _heldLabel, _held, _usedLabel, _used, _routeName;
    Ref<ScenarioEventRouteCharaView> _routeCharaView;

    UserStatus _status;
    std::vector<CollectEventChangePartnerGridViewModel> _choices;
    // Index into _choices of the partner last opened. OnSubmit and OnScratchGame rely on it, so it
    // has to be set again if the order of _choices ever changes under an open detail page.
    size_t _shown = 0;
    bool _isFirstTime = false;
};
REGISTER_COMPONENT(CollectEventChangePartnerController);

}  // namespace
}  // namespace rosarium::collect
