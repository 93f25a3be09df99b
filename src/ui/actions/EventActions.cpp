/*
 * Turns the parameters of an action into a change of screen or a server call about events.
 * Entering goes through the callbacks kept in EventFamilies: load the family, make the named event
 * active, then choose one of the scenes. Using tickets loads the collect events first and sends
 * the use after that. Both run as routines of the calling component and begin by turning taps off.
 */
#include "ui/actions/EventActions.h"

#include "core/IUIManager.h"
#include "core/net/Call.h"
#include "engine/base/Log.h"
#include "engine/scene/Game.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/actions/EventErrors.h"

namespace rosarium {
namespace {

// Without a connected callback this counts as loaded, so that the callers go on.
Routine<bool> Load(EventFamily family) {
    if (auto& load = Game::Current().Keep<EventFamilies>().load) co_return co_await load(family);
    LOG_INFO("there are no events yet");
    co_return true;
}

// Without a callback the answer is an Active with no vote, not an empty one, so Enter goes on to
// the plain scene and tells no error.
Option<EventFamilies::Active> SwitchEvent(EventFamily family, const std::string& code) {
    auto& switchEvent = Game::Current().Keep<EventFamilies>().switchEvent;
    return switchEvent ? switchEvent(family, code) : EventFamilies::Active();
}

// The opened screen turns taps on again.
Routine<> Enter(EventEntry entry, std::string code) {
    UIManager::Instance().InputNG();
    if (!co_await Load(entry.family)) co_return;
    auto active = SwitchEvent(entry.family, code);
    if (!active) {
        LOG_WARNING("there is no event {}", code);
        co_return UIManager::Instance().ShowEventPeriodErrorModal();
    }
    const char* scene = active->hasVote && entry.sceneWithVote ? entry.sceneWithVote : entry.scene;
    if (entry.sceneBeforeEntry) {
        Replies status = co_await Call(User("event/user/status", {{"event_cd", code}}),
                                       OnStatus(ErrorHandler::CommonHandler(entry.family)));
        if (!status) co_return;  // a notice leads on
        // A missing flag reads as 0, so the player counts as not taking part. This choice comes
        // last and wins over the scene with a vote, too.
        if (status["event/user/status"].GetAsInt("entry_flg", 0) != 1) scene = entry.sceneBeforeEntry;
    }
    OpenScene(scene, entry.isRanking ? SceneArgument(EventRankingPlace()) : SceneArgument());
}

// A page can go on talking while taps are off.
struct TicketUse {
    RoutineHandle underWay;
};

Routine<> UseTickets(std::string code, int64_t count) {
    IUIManager& screen = UIManager::Instance();
    screen.InputNG();
    if (!co_await Load(EventFamily::Collect)) co_return;
    co_await Call(User("collect/item/use", {{"event_cd", code}, {"item_count", count}}),
                  OnStatus(ErrorHandler::CollectEventElectionUseTicketHandler()))
        .OrAbandoned();
    // No screen is opened here that would do it.
    screen.InputOK();
}

}  // namespace

void EventEntry::operator()(const Json& param, Component& caller) const {
    (void)caller.StartRoutine(Enter(*this, param.GetAsString("code")));
}

void UseElectionTickets(const Json& param, Component& caller) {
    // A reference into what the game keeps: the assignment below is what the next call checks.
    RoutineHandle& underWay = Game::Current().Keep<TicketUse>().underWay;
    // A second request while the first is under way is dropped, so its tickets are not used as
    // well.
    if (underWay.IsRunning()) return;
    underWay = caller.StartRoutine(UseTickets(param.GetAsString("code"), param.GetAsLong("item_count", 0)));
}

void OpenElectionHistory(const Json&, Component&) {
    // Before the scene opens, so that it finds the election active.
    if (auto& switchToElection = Game::Current().Keep<EventFamilies>().switchToElection) switchToElection();
    OpenScene("EventCollectEventCollectItemHistoryScene");
}

}  // namespace rosarium
