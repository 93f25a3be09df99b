/*
 * Runs the touch game, in which the player spends event items on touches until a stage needs no
 * more, and then moves on to the next. OpenedRoutine loops through title, MainTask and clearing,
 * while TakeNextWish waits for a tap and carries out its wish before it listens for another.
 * UseItem changes the counts at once and sends the request alongside the effects; the reply waits
 * in _earned until ShowBonus takes it. InitializeStage fetches status, stage and counts from the
 * server and has to succeed before a stage can be played.
 */
#include <algorithm>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "engine/input/Button.h"
#include "events/collect/CollectRoutes.h"
#include "events/collect/TouchGameDialogs.h"
#include "events/collect/TouchGameSteps.h"
#include "events/collect/TouchMarkers.h"
#include "events/shell/BonusPages.h"
#include "events/shell/FamilyScreens.h"
#include "events/state/ActionNames.h"
#include "events/state/CollectStatus.h"
#include "events/state/Lookup.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"
#include "story/view/TouchGameImageLoader.h"
#include "ui/Curtain.h"
#include "ui/services/TapEffectManager.h"

namespace rosarium::collect {
namespace {

using Effects = TouchGameEffectController;

// Compared letter for letter with the event's use_action; any other word gets the second title
// effect.
constexpr std::string_view USE_ACTION_NAME_KISS = "Kiss";
constexpr auto ClearSoundEffect = "BUILDIN_SE/2012", CompleteSoundEffect = "BUILDIN_SE/2006";
constexpr float NewStageTransitionWaitSeconds = 1, ExitWaitSeconds = 1;

// Gathers the packages for the effects and voices of the stage's patterns. An empty sheet name
// adds nothing, and neither does one that begins with BUILDIN_, such as BUILDIN_SE.
PackageSet SoundsOfStage(const CollectEvent::Stage& stage) {
    PackageSet packages;
    for (const CollectEvent::Pattern& pattern : stage.pattern_list) {
        for (const std::string& sheet : {pattern.effect_se_sheet, pattern.voice_sheet}) {
            if (!sheet.empty() && !sheet.starts_with("BUILDIN_")) packages.Add(PackageVoiceParametric(sheet));
        }
    }
    return packages;
}

// The player spends her items on touches, stage after stage. The whole game is OpenedRoutine; her taps only
// leave a wish, which it takes when it is idle.
class CollectEventTouchGameSceneController : public CollectEventScene {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CollectEventTouchGameSceneController, _imageLoader, _markerController, _serifView,
                      _effectController, _stageNo, _stageName, _clearStatus, _requiredNumberOfTouches));
        d.Has(MEMBERS(CollectEventTouchGameSceneController, _icon, _qtText, _bulkTouchButton, _bulkTouchImage,
                      _quitButton, _guideButton, _bulkTouchInteraction));
        d.Has(MEMBERS(CollectEventTouchGameSceneController, TouchOne, OnClickBulkTouch, BulkTouchExecute,
                      OnClickGuide, OnClickQuit));
    }

  private:
    // A bulk touch takes two wishes: the first only asks for her consent, the second spends the
    // items.
    enum class Wish { Touch, ConfirmBulkTouch, ExecuteBulkTouch, Guide, Quit };

    // --- setting up ---

    ScreenPlan Plan() override {
        return EventPlan().Packages(Reward::Packages()).Masters(Reward::Masters()).Masters<CharaMst>();
    }
    // Empty, because TitleTask starts the music of each stage once its title has been shown.
    std::string FirstBgmState() override { return {}; }

    // The plan does not ask for the event status; InitializeStage sends for it, since the same
    // step is needed again before every later stage.
    Routine<> BuildRoutine(const Replies&) override {
        if (!co_await _imageLoader->Prepare()) co_await EndRoutine();
        // The markers share the character's layer, which is why ShowCharacter has to bring them to
        // the front again. The layer is asked for after Prepare has succeeded.
        _markerController->GetNode().SetParent(_imageLoader->charaLayer());
        _markerIcon = co_await Files().LoadSprite("scenes/touch_game/touch_icon.png");
        Files().Show(*_icon, "common/collect_item.png");
        Files().Show(*_bulkTouchImage, "scenes/touch_game/all_btn.png");
        // The cost belongs to the event and holds for all stages, so InitializeStage renews only
        // the quantity.
        _items.UnitCost = Event().use_unit_count;
        if (!co_await InitializeStage()) OpenScene("TitleScene");
    }

    // The server says which stage is next, and what she holds.
    Routine<bool> InitializeStage() {
        Replies replies = co_await Send(User(ActionNames::CollectUserStatus, {{"event_cd", EventCode()}}),
                                        OnStatus(Errors()));
        if (!replies) co_return false;
        _status = replies.As<UserStatus>(ActionNames::CollectUserStatus);
        // Reads the route and stage number from _status, so the reply has to be stored before
        // this.
        if (!SetupRouteAndStage()) co_return false;
        co_await SoundsOfStage(_stage).Need();
        // The server's numbers replace those that UseItem has been keeping by itself during the
        // stage before.
        _counts.NumRequiredTouches = _status.touch_remain_count;
        _isCleared = false;
        _counts.TotalTouchCount = Event().UsesOf(_status.total_collect_count);
        _items.Qt = _status.ItemsHeld();

        CollectEvent::CharaBase look = _stage.GetCharaPatternByRemainCount(_stage.NumRequiredTouches());
        co_await _imageLoader->ShowBackground(_stage.bg_img_hash);
        co_await ShowCharacter(look.base_no, look.face_type);
        // Clears away the former stage's markers. The new ones are laid out from _stage and
        // _counts, so both must be up to date by this line.
        _markerController->RemoveAll();
        RestoreMarkers();
        _stageNo->SetText(Localize("COLLECT_EVENT_TOUCH_GAME_STAGE_NO", _stage.stage_no));
        _stageName->SetText(_stage.stage_name);
        _clearStatus->SetActive(_status.IsRouteCleared(_route.route_cd));
        ShowCounts();
        // Taps stay shut until TakeNextWish opens them, so none can leave a wish during the title.
        SetUserInterfaceEnable(false);
        co_return true;
    }

    // Fails when the chosen route is missing from the event or from her list, or when the route
    // has no stage with her number. The members are written after all three lookups have
    // succeeded, so a failure leaves the former route and stage whole.
    bool SetupRouteAndStage() {
        auto route = Event().FindRouteByRouteCode(_status.touch_select_route_cd);
        auto hers = _status.GetCurrentRoute();
        if (!route || !hers) return false;
        auto stage = FirstWith(route->stage_list, &CollectEvent::Stage::stage_no, hers->stage_no);
        if (!stage) return false;
        _route = *route;
        _stage = *stage;
        return true;
    }

    // --- the game ---

    void Opening() override { _title = StartRoutine(TitleTask()); }

    Routine<> OpenedRoutine() override {
        _tapEffect = TapEffectManager::Instance();
        // MainTask returning without a cleared stage means that no further touch is possible, and
        // the result is shown. The last stage of a route ends in CompleteTask instead, and a next
        // stage that cannot be loaded ends in the title scene.
        while (true) {
            // Opening starts a title on entry and TransitToNextSbtage starts another for each
            // later stage, so every round waits for its own.
            co_await _title;
            co_await MainTask();
            if (!_isCleared) break;
            if (_route.IsLastStage(_stage.stage_no)) co_return co_await CompleteTask();

            co_await ClearTask();
            // With nothing left to spend, the result is shown instead of loading another stage.
            if (_items.Qt <= 0) break;
            if (!co_await TransitToNextSbtage()) co_return OpenScene("TitleScene");
        }
        co_await ExitTask();
    }

    // Whichever way she leaves by, and for a story.
    void Disabled() override {
        // Gives back the effect that TakeNextWish switches off. The check is needed because
        // _tapEffect is not set before OpenedRoutine runs.
        if (_tapEffect) _tapEffect->SetAvailableTapEffect(true);
    }

    void RecoverFromPlayStory() override { PlayStageBgm(_stage.BgmSoundName()); }

    Routine<> TitleTask() {
        StopStageBgm();
        bool isKiss = Event().use_action == USE_ACTION_NAME_KISS;
        co_await _effectController->Show(isKiss ? Effects::TitleEffect : Effects::TitleEffect2,
                                         _stage.stage_name);
        PlayStageBgm(_stage.BgmSoundName());
    }

    // Until the stage is cleared, or her items are used up.
    Routine<> MainTask() {
        // The total comes from the status, so a player who has already spent items on this event
        // is not shown the guide unasked.
        if (_items.CanTouch() && _counts.TotalTouchCount < 1) co_await ShowGuide(GuideKind::TouchGame);
        while (_items.CanTouch() && !_isCleared) co_await TakeNextWish();
    }

    Routine<> TakeNextWish() {
        // Repeated for each wish because Disabled, which also runs for a story, switches the
        // effect on again.
        if (_tapEffect) _tapEffect->SetAvailableTapEffect(false);
        // A stage may need more touches than it has markers; when the last marker is gone a new
        // set is laid out for what remains.
        if (_markerController->NumMarkers() == 0) RestoreMarkers();
        _markerController->UpdateMarkerEffect(_counts.NumRequiredTouches == 1);
        SetUserInterfaceEnable(true);
        // During this wait it is Want that ends the idle state, and it stores the wish first, so
        // _wish is fresh when the switch reads it.
        co_await Until([this] { return !_isIdle; });
        switch (_wish) {
            case Wish::Touch: co_await RunTouchOneEffect(); break;
            case Wish::ConfirmBulkTouch: co_await OfferBulkTouch(); break;
            case Wish::ExecuteBulkTouch: co_await ExecuteBulkTouch(); break;
            case Wish::Guide: co_await ShowGuide(GuideKind::TouchGame); break;
            case Wish::Quit: co_await OfferToQuit(); break;
        }
        // After the clearing touch this is left to ClearTask or CompleteTask. Showing the bonus
        // here would use up _earned, and the clear bonuses in the same reply would be lost.
        if (!_isCleared) co_await ShowBonus(false);
    }

    Routine<> RunTouchOneEffect() {
        RoutineHandle request = UseItem(1);
        // UseItem has already lowered the count, so the reaction is the one for what remains after
        // this touch: with 5 left before it, the pattern for 4 is looked up.
        auto pattern = _stage.GetPatternByRemainCount(_counts.NumRequiredTouches);
        _markerController->RemoveTouched(pattern ? pattern->effect_cd : "");
        if (pattern) {
            // The picture changes while the sound plays. It is awaited after his words, so that it
            // is complete before the next wish is taken.
            RoutineHandle shown = StartRoutine(ShowCharacter(pattern->base_no, pattern->face_type));
            co_await PlaySkippableSe(*this, pattern->EffectSoundName());
            co_await ShowSerif(*pattern);
            co_await shown;
        }
        // The reply must be in before this returns, because ShowBonus reads _earned straight
        // afterwards.
        co_await request;
    }

    Routine<> OfferToQuit() {
        if (!co_await ConfirmQuit(Event(), _counts)) co_return;
        OpenScene(MypageRoute);
        // Keeps the game's loop from taking another wish while the scene changes.
        co_await EndRoutine();
    }

    int GetBulkTouchCount() const {
        // No more than the stage still needs and no more than her items pay for: 8 needed with
        // items for 5 gives 5, and with items for 20 gives 8. The smaller is found in 64 bits and
        // narrowed afterwards, so a very large holding does not overflow.
        return int(std::min<int64_t>(_counts.NumRequiredTouches, _items.CapableCount()));
    }

    // Nothing is spent before she touches him: until then she may still quit, or take it back.
    Routine<> OfferBulkTouch() {
        // Withdraws an earlier consent, so that asking again and then declining leaves nothing to
        // execute.
        _bulkTouchInteraction->SetActive(false);
        bool isConfirmed = co_await ConfirmBulkTouch(Event(), _items, GetBulkTouchCount());
        _bulkTouchInteraction->SetActive(isConfirmed);
    }

    Routine<> ExecuteBulkTouch() {
        _bulkTouchInteraction->SetActive(false);
        // Worked out before UseItem, which lowers both numbers it is made from.
        int touches = GetBulkTouchCount();
        RoutineHandle request = UseItem(touches);
        const CollectEvent::TouchBase* reaction = &_stage.bulk_touch;
        // When the bulk touch clears the stage, the reaction is the pattern for 0 touches left
        // instead of the general bulk one. If the stage has no such pattern, picture and words
        // stay out.
        if (_isCleared) {
            auto last = _stage.GetPatternByRemainCount(0);
            reaction = last ? &*last : nullptr;
        }
        // The sound is that of the bulk touch in either case, even when the reaction comes from a
        // pattern.
        bool isHeard = co_await PlaySkippableSe(*this, _stage.bulk_touch.EffectSoundName());
        _markerController->Remove(touches, !isHeard);
        if (reaction) {
            co_await ShowCharacter(reaction->base_no, reaction->face_type);
            // His words follow only if the effect reports true.
            if (co_await _effectController->Show(Effects::BulkTouchEffect)) co_await ShowSerif(*reaction);
        }
        co_await request;
    }

    Routine<> ClearTask() {
        CoreManager::Instance().Sound().Play(SoundChannelKind::Se, ClearSoundEffect, false);
        co_await _effectController->Show(Effects::ClearEffect, _stage.stage_name);
        co_await ShowBonus(true);
    }

    Routine<bool> TransitToNextSbtage() {
        // The curtain covers the change of picture and markers. It is lifted only after the new
        // stage has loaded and its title has begun; on failure it stays closed while OpenedRoutine
        // opens the title scene.
        co_await CloseCurtain();
        co_await Seconds(NewStageTransitionWaitSeconds);
        if (!co_await InitializeStage()) co_return false;
        Opening();
        UIManager::Instance().FadeIn();
        UIManager::Instance().InputOK();
        co_return true;
    }

    Routine<> CompleteTask() {
        CoreManager::Instance().Sound().Play(SoundChannelKind::Se, CompleteSoundEffect, false);
        co_await _effectController->Show(Effects::CompleteEffect, _route.route_name);
        co_await ShowBonus(true);
        // _status dates from the start of the stage, so the route counts as cleared here only if
        // that happened before this play. The offer therefore comes with the first completion and
        // not with later ones.
        bool isOffered = Event().scratch_flg && !_status.IsRouteCleared(_route.route_cd);
        if (isOffered && co_await ConfirmScratchGame(_route.chara_cd))
            co_return OpenScene(ScratchGameRoute, {_route.chara_cd});
        OpenScene(ChangePartnerScene);
    }

    Routine<> ExitTask() {
        co_await Seconds(ExitWaitSeconds);
        co_await ShowTouchResult(Event(), _items, _counts);
        OpenScene(MypageRoute);
    }

    // --- items and bonuses ---

    // Her counts never wait for the server.
    RoutineHandle UseItem(int touches) {
        _counts.AddCount(touches);
        // Depends on the count that the line above has just changed, so the two must keep this
        // order.
        _isCleared = IsClearThisStage();
        _items.Consume(_items.GetRequiredForTouch(touches));
        ShowCounts();
        // The handle lets the caller play the effects while the request is under way and wait for
        // it at the end.
        return StartRoutine(RequestItemUse(touches));
    }

    Routine<> RequestItemUse(int touches) {
        Replies replies = co_await Send(
            User(ActionNames::CollectItemUse, {{"event_cd", EventCode()}, {"item_count", touches}}),
            OnStatus(Errors()));
        // Without a reply _earned stays empty, as ShowBonus left it, so an old bonus is not shown
        // again.
        if (replies) _earned = replies[ActionNames::CollectItemUse];
    }

    Routine<> ShowBonus(bool clearMode) {
        // Takes the reply out as it reads it. A later wish that spends nothing, such as the guide,
        // then finds no bonus to repeat.
        Json earned = std::exchange(_earned, {});
        co_await ShowBonusPages(*this, GetNormalBonuses(Event(), earned));
        if (clearMode) co_await ShowBonusPages(*this, GetClearBonuses(Event(), earned));
    }

    bool IsClearThisStage() const { return _counts.NumRequiredTouches < 1; }

    // --- what she sees ---

    Routine<> ShowCharacter(std::string baseNo, std::string faceType) {
        co_await _imageLoader->ShowCharacter(std::move(baseNo), std::move(faceType));
        _markerController->GetNode().BringToFront();
    }

    Routine<> ShowSerif(const CollectEvent::TouchBase& reaction) {
        return _serifView->Say(reaction.message_text, reaction.voice_sheet, reaction.voice_cd);
    }

    void RestoreMarkers() {
        _markerController->RestoreMarkers(_stage.marker_list, _counts.NumRequiredTouches, _markerIcon);
    }

    void ShowCounts() {
        _requiredNumberOfTouches->SetText(
            Localize("COLLECT_EVENT_TOUCH_GAME_TOUCH_COUNT_FORMAT", _counts.NumRequiredTouches) +
            Event().use_unit);
        // Only one count may run at a time. The new one goes on from _ownQt, where the stopped one
        // left the display.
        _countDown.Stop();
        _countDown = StartRoutine(CountItemsDown());
    }

    // A rise, and the first count, show at once.
    Routine<> CountItemsDown() {
        do {
            // Falls by at most 4 every 0.03 seconds and never below the true quantity: from 20 to
            // 10 it shows 16, 12 and 10. If the shown number is the lower one, max jumps straight
            // to the true quantity.
            _ownQt = std::max(_items.Qt, _ownQt - 4);
            _qtText->SetText(Format("{0:#,0}{1}", _ownQt, Event().unit));
            co_await Seconds(0.03f);
        } while (_ownQt != _items.Qt);
    }

    // --- what she does ---

    void SetUserInterfaceEnable(bool enable) {
        // The flag changes together with the buttons, so a wish is accepted only while the loop is
        // waiting for one.
        _isIdle = enable;
        // Takes at least two affordable touches, since a single one needs no bulk. This button
        // stays visible when disabled, while the other two are hidden.
        _bulkTouchButton->SetInteractable(enable && _items.CapableCount() > 1 && !IsClearThisStage());
        _quitButton->SetActive(enable);
        _guideButton->SetActive(enable);
    }

    void Want(Wish wish) {
        // The first tap wins; further ones are dropped until the game is idle again.
        if (!_isIdle) return;
        _wish = wish;
        SetUserInterfaceEnable(false);
    }
    void TouchOne() {
        // A tap without the items for one touch leaves no wish, so UseItem is not reached with too
        // little to spend.
        if (_items.CapableCount() > 0) Want(Wish::Touch);
    }
    void OnClickBulkTouch() { Want(Wish::ConfirmBulkTouch); }
    void BulkTouchExecute() { Want(Wish::ExecuteBulkTouch); }
    void OnClickGuide() { Want(Wish::Guide); }
    void OnClickQuit() { Want(Wish::Quit); }

    Ref<TouchGameImageLoader> _imageLoader;
    Ref<TouchMarkerController> _markerController;
    Ref<SerifView> _serifView;
    Ref<TouchGameEffectController> _effectController;
    Ref<Label> _stageNo, _stageName, _requiredNumberOfTouches, _qtText;
    Ref<Picture> _icon, _bulkTouchImage;
    Ref<Button> _bulkTouchButton;
    Ref<Node> _clearStatus, _quitButton, _guideButton, _bulkTouchInteraction;
    Ref<TapEffectManager> _tapEffect;
    SpriteRef _markerIcon;

    UserStatus _status;  // as the stage began
    CollectEvent::Route _route;
    CollectEvent::Stage _stage;
    TouchCountInfo _counts;
    TouchGameCollectItemData _items;
    Json _earned;             // the reply to the last use, until its bonuses are shown
    bool _isCleared = false;  // by a touch of hers: a stage that begins without any left can still be quit
    bool _isIdle = false;
    Wish _wish = Wish::Touch;
    // Starts below any real quantity, so the first count is shown at once and not run down to.
    int64_t _ownQt = -1;  // the count that is shown
    RoutineHandle _countDown, _title;
};
REGISTER_COMPONENT(CollectEventTouchGameSceneController);

}  // namespace
}  // namespace rosarium::collect
