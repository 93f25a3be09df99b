#include "core/AppSceneManager.h"
#include "core/IUIManager.h"
#include "core/net/Call.h"
#include "engine/base/Log.h"
#include "engine/scene/Game.h"
#include "events/state/ActionNames.h"
#include "events/state/ErrorHandler.h"
#include "events/state/EventManager.h"
#include "events/state/FamilyRow.h"
#include "events/state/ScenarioRules.h"
#include "events/state/SceneMove.h"
#include "ui/OpenScene.h"
#include "ui/actions/ActionRunner.h"
#include "ui/services/BasicWebview.h"

// What banners, news and pages may do with the events.
namespace rosarium {
namespace {

using enum EventFamily;
using ActionRunner::Action;

// --- into an event ---

// Makes the event with that code the active one. False: a notice leads on.
Routine<bool> Activate(EventFamily family, std::string code) {
    UIManager::Instance().InputNG();
    if (!co_await EventManager::SetUp(family)) co_return false;
    EventManager::SwitchEvent(family, code);
    if (EventManager::ActiveEvent(family)) co_return true;
    LOG_WARNING("there is no event {}", code);
    UIManager::Instance().ShowEventPeriodErrorModal();
    co_return false;
}

// The opened screen turns taps on again.
Routine<> Enter(EventFamily family, std::string code, void (*open)(EventFamily)) {
    if (co_await Activate(family, code)) open(family);
}

Routine<> EnterIfTakingPart(std::string code, const char* scene) {
    if (!co_await Activate(Scenario, code)) co_return;
    Option<scenario::UserStatus> status = co_await scenario::EntryCheck(code);
    if (!status) co_return;  // a notice leads on
    if (!status->entry_flg) co_return SceneMove::MoveToMypage(Scenario);
    OpenScene(scene);
}

Action Enters(EventFamily family, void (*open)(EventFamily)) {
    return [=](const Json& param, Component& caller) {
        (void)caller.StartRoutine(Enter(family, param.GetAsString("code"), open));
    };
}

// Those who take no part yet begin at the event's first page.
Action EntersIfTakingPart(const char* scene) {
    return [=](const Json& param, Component& caller) {
        (void)caller.StartRoutine(EnterIfTakingPart(param.GetAsString("code"), scene));
    };
}

void OpenRanking(EventFamily family) { SceneMove::MoveToRanking(family, {.isInsideEvent = false}); }

// --- the pages of an election ---

// A page can go on talking while taps are off.
struct TicketUse {
    RoutineHandle underWay;
};

Routine<> UseTickets(std::string code, int64_t count) {
    IUIManager& screen = UIManager::Instance();
    screen.InputNG();
    if (!co_await CollectEventManager::SetUp()) co_return;
    co_await Call(User(ActionNames::CollectItemUse, {{"event_cd", code}, {"item_count", count}}),
                  OnStatus(ErrorHandler::CollectEventElectionUseTicketHandler()))
        .OrAbandoned();
    screen.InputOK();
}

void UseElectionTickets(const Json& param, Component& caller) {
    RoutineHandle& underWay = Game::Current().Keep<TicketUse>().underWay;
    if (underWay.IsRunning()) return;
    underWay = caller.StartRoutine(UseTickets(param.GetAsString("code"), param.GetAsLong("item_count", 0)));
}

// Of the first event of the list as it was last loaded, when that is an election.
void OpenElectionHistory(const Json&, Component&) {
    auto first = FirstOption(CollectEventManager::EventList());
    if (first && first->election_flg != 0) CollectEventManager::Instance().SwitchEvent(first->event_cd);
    SceneMove::MoveToHistory(Collect);
}

void OpenContactPage(const Json&, Component&) {
    BasicWebview::ChangeSceneToContactUS([] {
        // The way back passes over it.
        UIManager::Instance().FadeOut([] { AppSceneManager::Instance().LoadScene("EventTopScene", false); });
    });
}

const ActionRunner::Actions eventActions{
    {RowOf(Scenario).mypageAction, Enters(Scenario, SceneMove::MoveToMypage)},
    {"scenarioevent_ranking", Enters(Scenario, OpenRanking)},
    {"scenarioevent_bonuslist", Enters(Scenario, SceneMove::MoveToBonusList)},
    {"scenarioevent_minigame", EntersIfTakingPart("EventScenarioEventMinigameTopScene")},
    {"scenarioevent_friend", EntersIfTakingPart("EventScenarioEventFriendTopScene")},
    {RowOf(Collect).mypageAction, Enters(Collect, SceneMove::MoveToMypage)},
    {"collectevent_ranking", Enters(Collect, OpenRanking)},
    {"collectevent_bonuslist", Enters(Collect, SceneMove::MoveToBonusList)},
    {RowOf(Elect).mypageAction, Enters(Elect, SceneMove::MoveToMypage)},
    {"electevent_ranking", Enters(Elect, OpenRanking)},
    {"electevent_bonuslist", Enters(Elect, SceneMove::MoveToBonusList)},
    {"collectevent_election", UseElectionTickets, ActionRunner::Leads::Nowhere},
    {"collectevent_election_itemhistory", OpenElectionHistory},
    {"collectevent_election_contactus", OpenContactPage},
};

}  // namespace
}  // namespace rosarium
