#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "events/state/ElectStatus.h"
#include "events/state/EventRecord.h"

namespace rosarium {

// An event's ranking: from inside the event with its own header, from elsewhere with the common one.
struct EventRankingPlace {
    enum class PanelType { Ranking, RouteSelect };

    bool isInsideEvent = false;
    PanelType panelType = PanelType::Ranking;  // what a ranking by character shows first
};

// The ways into the events, between their screens, and out to their pages.
namespace SceneMove {

// From outside: loads the family's events, and opens the first page of that one.
void EnterEvent(EventFamily family, const std::string& eventCode, Component& caller);
// The same with the one that runs at that time and collects the item; for a left-over of another event, the
// first that runs. False when none does: the screen stays, and taps work again.
Routine<bool> MoveToDuringEvent(std::string itemCode, int64_t now);

// Screens of the active event.
void MoveToMypage(EventFamily family);
void MoveToBonusList(EventFamily family);
void MoveToHistory(EventFamily family);
// Without an active event the screen stays.
void MoveToRanking(EventFamily family, EventRankingPlace place = {.isInsideEvent = true});

void MoveToCombinedsaleScene(const EventRecord& event);
// Back from these pages leads to the event's first page.
void MoveToHelp(const EventRecord& event);
void MoveToSpecialPage(const EventRecord& event, const elect::VoteSpecialPageScene& page);

}  // namespace SceneMove
}  // namespace rosarium
