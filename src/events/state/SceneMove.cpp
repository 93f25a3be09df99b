/*
 * Opens the screens of the events and their web pages. RowOf supplies what differs between the
 * families, such as scene names, the action for the first page and the help folder, so the
 * functions need no branch for each family. Those that take just a family show whichever event is
 * active, which must therefore be set beforehand; MoveToDuringEvent does that itself. Web pages go
 * through MoveToWebView, which adds the title, the music and the way back.
 */
#include "events/state/SceneMove.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/net/WWWClientConf.h"
#include "events/state/EventManager.h"
#include "events/state/FamilyRow.h"
#include "foundations/LanguageManager.h"
#include "foundations/Url.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/actions/ActionRunner.h"
#include "ui/services/BasicWebview.h"

namespace rosarium::SceneMove {
namespace {

// The music of a page names its own sheet, unlike that of the event's screens.
void MoveToWebView(const EventRecord& event, const std::string& title, std::string url,
                   const char* bgmScene) {
    BasicWebviewParam page;
    page.url = std::move(url);
    page.title = LanguageManager::Instance().LocalizeLayout(title);
    // The family is copied into the closure, since the button is pressed long after the reference
    // to the event may have ended.
    page.onPressBackButton = [family = event.family] { MoveToMypage(family); };
    // Without music for this scene preFadeIn stays unset, and the page starts none of its own.
    if (auto bgm = event.FindBgm(bgmScene, "Default")) {
        page.preFadeIn = [name = bgm->SoundName()] {
            CoreManager::Instance().Sound().Play(SoundChannelKind::Bgm, name, true);
        };
    }
    BasicWebview::ChangeScene(std::move(page), false);
}

}  // namespace

void EnterEvent(EventFamily family, const std::string& eventCode, Component& caller) {
    ActionRunner::Run(ActionRunner::Parameter(RowOf(family).mypageAction, {{"code", eventCode}}), caller);
}

// The item code is taken by value because the routine can be suspended: a reference could outlive
// the caller's string. The time is the caller's too and is not read again after the wait.
Routine<bool> MoveToDuringEvent(std::string itemCode, int64_t now) {
    UIManager::Instance().InputNG();
    // The event list below is used only once this has succeeded; otherwise the routine goes no
    // further.
    if (!co_await EventManager::SetupCollectEventManagerAndElectEventManager()) co_await EndRoutine();
    auto collectsIt = [&](const CollectEvent& event) {
        return event.isActive(now) && event.item_cd == itemCode;
    };
    // An event that collects the item wins over one that merely runs. The argument of OrElse is
    // worked out in either case.
    auto running = FirstOption(CollectEventManager::EventList(), collectsIt)
                       .OrElse(CollectEventManager::DuringTheEvent(now));
    if (!running) {
        LOG_ERROR("not exist duting the collect event");
        UIManager::Instance().InputOK();
        co_return false;
    }
    EventFamily family = running->HomeFamily();
    // Comes before the move, because MoveToMypage is told the family and not the event.
    EventManager::SwitchEvent(family, running->event_cd);
    MoveToMypage(family);
    co_return true;
}

void MoveToMypage(EventFamily family) { OpenScene(RowOf(family).mypageScene); }
void MoveToBonusList(EventFamily family) { OpenScene(RowOf(family).bonusListScene); }
void MoveToHistory(EventFamily family) { OpenScene(RowOf(family).historyScene); }

void MoveToRanking(EventFamily family, EventRankingPlace place) {
    if (!EventManager::ActiveEvent(family)) {
        LOG_WARNING("no event is active, so there is no ranking to open");
        return UIManager::Instance().InputOK();
    }
    // Only a scenario event can have a ranking by character. Its active event is dereferenced
    // without a check here, so the return above has to stay ahead of this.
    bool isByChara =
        family == EventFamily::Scenario && ScenarioEventManager::Instance().ActiveEvent()->vote_flg;
    OpenScene(isByChara ? "EventScenarioEventCharaRankingScene" : RowOf(family).rankingScene, place);
}

void MoveToCombinedsaleScene(const EventRecord& event) {
    OpenScene("CombinedsaleScene", ScreenPlace{.code = event.combinedsale_cd});
}

void MoveToHelp(const EventRecord& event) {
    const FamilyRow& row = RowOf(event.family);
    // Nothing is put between the site, the folder and the code, so the first two must bring their
    // own slashes. Only the event code is escaped.
    std::string url = fmt::format("{}{}{}/help/index.html", WWWClientConf::Instance().webviewSiteUrl,
                                  row.helpFolder, Url::EscapeSegment(event.event_cd));
    MoveToWebView(event, "HELP_MENU_TITLE_HELP", url, row.helpBgm);
}

void MoveToSpecialPage(const EventRecord& event, const elect::VoteSpecialPageScene& page) {
    MoveToWebView(event, page.title, page.url, "ElectEventSpecialPageScene");
}

}  // namespace rosarium::SceneMove
