/*
 * Gives the screens of an event their common start, music, menu and banners. Prepare settles the
 * active event before anything else, since the files, the event code and the music are all taken
 * from it; the plan then adds the style and the family's own state. The menu and the banners run
 * through virtual methods, so a family supplies its entries, its extra destinations and its bonus
 * rewards while the flow stays here. Where a needed request fails, the routine is ended instead of
 * going on with half the data.
 */
#include "events/shell/EventScreen.h"

#include "assets/packages/Packages.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "engine/layout/Layouts.h"
#include "events/shell/EventFeverScheduleModal.h"
#include "events/state/BannerList.h"
#include "events/state/ErrorHandler.h"
#include "events/state/EventManager.h"
#include "events/state/FamilyRow.h"
#include "events/state/Lookup.h"
#include "events/state/SceneMove.h"
#include "foundations/ParseNumber.h"
#include "records/AvatarMst.h"
#include "story/player/PlayStory.h"
#include "ui/Ask.h"
#include "ui/shell/HeaderController.h"

namespace rosarium {
namespace {

// The first piece of clothing among them, if the master knows it.
Option<const AvatarMst&> AdvertisedAvatar(const RewardLists* rewards) {
    // RewardsOfBonus answers null for a bonus that it does not find, and such a banner then
    // advertises no clothing.
    if (!rewards) return {};
    return FirstWith(rewards->present_list, &PresentInfo::type, "avatar")
        .FlatMap([](const PresentInfo& present) { return Masters::Find<AvatarMst>(present.avatar_item_cd); });
}

}  // namespace

// --- starting ---

Routine<> EventScreen::Prepare() {
    // The active event is read again after the choice, because ChooseRunningEvent sets it in the
    // EventManager and returns nothing.
    if (!EventManager::ActiveEvent(_family)) co_await ChooseRunningEvent();
    _event = EventManager::ActiveEvent(_family);
    if (std::string state = FirstBgmState(); !state.empty()) PlayBgm(state);
}

// For a screen that was opened by its name alone.
Routine<> EventScreen::ChooseRunningEvent() {
    // The server's timestamp decides which event is running, not the device's clock. The family's
    // events have to be set up before they can be searched by it.
    Replies clock = co_await Call(User("user/statusmin"));
    if (!clock || !co_await EventManager::SetUp(_family)) co_await EndRoutine();
    auto running = EventManager::DuringTheEvent(_family, clock.Timestamp());
    if (running) EventManager::SwitchEvent(_family, running->event_cd);
    // Reached without an active event when none is running at that time; the player is told so and
    // the screen does not go on.
    if (EventManager::ActiveEvent(_family)) co_return;
    UIManager::Instance().ShowEventPeriodErrorModal();
    co_await EndRoutine();
}

StatusHandlers EventScreen::Errors() const { return ErrorHandler::CommonHandler(_family); }

ScreenPlan EventScreen::EventPlan() {
    ScreenPlan plan;
    plan.Also([this] { return LoadStyle(); }).Also([this] { return LoadFamilyState(); });
    for (auto& [status, handler] : Errors()) plan.OnStatus(status, handler);
    return plan;
}

ScreenPlan EventScreen::EventPlan(std::string title, Back back) {
    // The header is made once and reused when the plan is asked for again. HeaderMade comes after
    // _header is set, because a family may reach for EventHeader() from it.
    if (!_header) {
        _header = GetGame().Keep<Layouts>().Make<HeaderController>("EventHeader", GetNode());
        HeaderMade();
    }
    return EventPlan().Header(std::move(title), std::move(back)).OwnHeader(_header).Menu([this] {
        ShowMenuModal();
    });
}

Routine<> EventScreen::LoadStyle() {
    // The package comes first, as the style is loaded from the event's files.
    co_await PackageSet{Files().Package()}.Need();
    _style = co_await Files().LoadStyle();
}

// --- music and stories ---

void EventScreen::PlayBgm(const std::string& state) {
    // The player is made on first use, with AutoPlay off so that it waits for the Play below,
    // after the cue has been chosen.
    if (!_soundPlayer) {
        _soundPlayer = GetNode().Add<SonarSoundPlayer>();
        _soundPlayer->AutoPlay = false;
    }
    auto bgm = _event->FindBgm(AppSceneManager::Instance().ActiveScene(), state);
    // A scene that is not listed and a sound code that is no number both leave the cue and the
    // restart flag untouched. A cue exists only where bgm does, so bgm can be read inside the
    // branch.
    if (auto cue = bgm.Map(&Bgm::sound_cd).FlatMap(ParseNumber)) {
        _soundPlayer->CueSheetName = *cue;
        _soundPlayer->Restart = bgm->restart_flg;
    }
    _soundPlayer->Play();
}

// Voices are stopped before the story begins, and the screen's music is brought back before the
// screen itself.
Routine<> EventScreen::PlayDigestStory(std::string ticketCode) {
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
    co_await PlayStory(GetNode(), {.TicketCode = std::move(ticketCode)});
    RecoverFromPlayStory();
    co_await ComeBack();
}

void EventScreen::RecoverFromPlayStory() {
    // A screen that has not played any music has no player, and stays silent after a story too.
    if (_soundPlayer) PlayBgm();
}

// --- the menu ---

void EventScreen::ShowMenuModal() {
    // A second tap while the menu is open or its choice is being handled does nothing.
    if (!_menu.IsRunning()) _menu = StartRoutine(RunMenu());
}

Routine<> EventScreen::RunMenu() {
    int chosen = co_await Ask<EventMenuModal>(MenuEntries());
    // The answer may be the value for a closed dialog, which is no menu item, so it is tested
    // before the cast.
    if (chosen != dismissed) OnMenuChosen(static_cast<EventMenuItem>(chosen));
}

// Takes the entries that lead to the same place in each family. A family with more of them
// overrides this, handles its own and passes the rest on; an item that nobody took ends in the
// log.
void EventScreen::OnMenuChosen(EventMenuItem item) {
    using enum EventMenuItem;
    switch (item) {
        case Combinedsale: return SceneMove::MoveToCombinedsaleScene(*_event);
        case Ranking: return SceneMove::MoveToRanking(_family);
        case Bonus: return SceneMove::MoveToBonusList(_family);
        case History: return SceneMove::MoveToHistory(_family);
        case Help: return SceneMove::MoveToHelp(*_event);
        case FeverSchedule: StartRoutine(ShowFeverSchedule(_event)); return;
        case Prolog: StartRoutine(PlayDigestStory(_event->prologue_ticket_cd)); return;
        default: LOG_ERROR("the menu of {} has an entry that leads nowhere", EventCode());
    }
}

// --- banners ---

Routine<> EventScreen::InitBanners(Ref<BannerRow> row) {
    const char* action = RowOf(_family).bannerAction;
    // The avatar master is loaded along with the banners, because AdvertisedAvatar looks the
    // clothing up in it further down.
    Replies replies = co_await Masters::LoadBeside(MasterSet::Of<AvatarMst>(),
                                                   User(action, {{"event_cd", EventCode()}}), {}, Errors());
    if (!replies) co_await EndRoutine();
    co_await PackageSet{PackageTextureAvatar}.Need();

    std::vector<BannerInfo> shown;
    for (const BannerList::Banner& banner : BannerList(replies[action], replies.Timestamp()).banner_list) {
        BannerInfo& info = shown.emplace_back();
        info.code = banner.event_banner_cd;
        info.isImportant = banner.important_flg;
        info.scene = banner.scene;
        info.limitText = banner.LimitText(_family);
        // Needs the style, so a call before LoadStyle has finished leaves the default colour, as
        // an event without a style does.
        if (_style) info.limitColor = _style->banner.font_color;
        // The way goes from the banner's bonus code to the family's rewards, and from there to the
        // first present of type "avatar". If any step finds nothing, both avatar fields keep their
        // defaults.
        if (auto avatar = AdvertisedAvatar(RewardsOfBonus(banner.bonus_cd))) {
            info.avatarItemCode = avatar->avatar_item_cd;
            info.avatarName = avatar->item_name;
        }
    }
    row->Init(std::move(shown), Files().Package(), EventCode());
}

}  // namespace rosarium
