#pragma once

#include "engine/scene/Routine.h"
#include "events/state/EventRecord.h"
#include "records/UserStatus.h"

// The pop-ups about events. Each routine loads what it needs, and ends when the player has closed the last;
// when she follows one into its event, it never does. The collect family stands for the vote events too.
//
//     co_await EventPromotion::AnnounceFevers(EventFamily::Scenario, status);
//     co_await EventPromotion::AnnounceFevers(EventFamily::Collect, status);
//     co_await EventPromotion::ShowAppeals(EventFamily::Collect, replies["collect/appeal/get"]);
//     co_await EventPromotion::ShowAppeals(EventFamily::Scenario, replies["event/appeal/get"]);
namespace rosarium::EventPromotion {

// Those that run for her and that she has not been told of lately. The status holds "user/eventstatus".
Routine<> AnnounceFevers(EventFamily family, UserStatus status);
// The private fever that an item has just begun.
Routine<> AnnounceItemFever(EventFamily family, std::string eventCode, std::string feverCode, int64_t endedAt,
                            int64_t now);
// The events that the server wants her to hear of, once.
Routine<> ShowAppeals(EventFamily family, Json appealGet);

}  // namespace rosarium::EventPromotion
