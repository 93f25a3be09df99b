#pragma once

#include <string>

#include "core/net/Statuses.h"
#include "ui/Send.h"

// The server has to allow each reading, and takes its price then. Input is off meanwhile.
namespace rosarium {

namespace StoryValidate {

inline constexpr const char* PaidCurrency = "gem";

// These come back to the caller; all others bring a notice.
inline Expect Recoverable() {
    return Expect(Statuses::NotHaveStoryTicketError, Statuses::NotGemQuantityError,
                  Statuses::UserStoryDataError);
}

inline Routine<Replies> ValidateNormal(const std::string& ticketCode, bool useGem,
                                       const std::string& limitedTicketItemCd) {
    return Send(User("story/validmain", {{"ticket_cd", ticketCode},
                                         {"pay_type", useGem ? PaidCurrency : "ticket"},
                                         {"ticket_limited_item_cd", limitedTicketItemCd}}),
                Recoverable());
}

// A story beside the route: his point of view, a premium or a secret one.
inline Routine<Replies> ValidateSpeical(const std::string& ticketCode) {
    return Send(User("story/validspecial", {{"ticket_cd", ticketCode}}), Recoverable());
}

}  // namespace StoryValidate

inline Routine<Replies> UnlockPovStory(const std::string& ticketCode, bool useGem) {
    constexpr auto UnlockItem = "key";
    return Send(
        User("story/unlockspecial",
             {{"ticket_cd", ticketCode}, {"pay_type", useGem ? StoryValidate::PaidCurrency : UnlockItem}}));
}

}  // namespace rosarium
