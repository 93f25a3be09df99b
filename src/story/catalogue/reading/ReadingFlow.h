#pragma once

#include <string>

#include "story/catalogue/ReadingModes.h"
#include "story/catalogue/chapters/StoryList.h"

// From a tap to a reading: price → confirm → unlock → validate. Each way gives what the server has allowed,
// or nothing when the player has stayed or gone elsewhere:
//
//     ReadingModes::Around(*this).Read(co_await ReadingFlow::PointOfView(_list, chapter));
//
// The list has to outlive the routine, which keeps its balances up to date. The single steps are in
// PlayConfirmDialog.h and StoryValidate.h.
namespace rosarium::ReadingFlow {

using Outcome = Routine<Option<AllowedReading>>;

// Whether the player hears why the server has refused a ticket.
enum class Refusal { Told, Silent };

// The ticket at which she stands.
Outcome NextTicket(StoryList& list, UserChapterStatus chapter, Refusal refusal);
// The first ticket of a branch, by which she decides for it.
Outcome SelectRoute(StoryList& list, UserChapterStatus chapter);
// Bought first, unless it is hers.
Outcome PointOfView(StoryList& list, UserChapterStatus chapter);
// A premium or a secret story; they cost nothing.
Outcome BonusStory(StoryList& list, UserChapterStatus chapter, std::string ticketCode);

// Whether that is still something to go on with.
bool CanResume(const StoryList& list, const TicketProgression& suspended);
Outcome Resume(StoryList& list, UserChapterStatus chapter, TicketProgression suspended);

}  // namespace rosarium::ReadingFlow
