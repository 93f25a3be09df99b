#pragma once

#include <string>

#include "core/net/Call.h"

namespace rosarium {

inline constexpr const char* CompleteTicketAction = "story/completeticket";

// What a ticket that was read to its end leads to. Both are empty after a story's last one.
struct CompleteTicketResult {
    std::string NextChapterCode;
    std::string NextTicketCode;

    void Read(Fields& fields) {
        fields.Optional("next_ticket_chapter_cd, next_ticket_cd", NextChapterCode, NextTicketCode);
    }
};

// The reader has come to the end of a ticket:
//
//     Replies replies = co_await CompleteTicket(ticketCode);
//     auto result = replies.As<CompleteTicketResult>(CompleteTicketAction);
//
// "user/status" comes with it, for what the ticket has changed.
inline Call CompleteTicket(const std::string& ticketCode) {
    return Call(User(CompleteTicketAction, {{"ticket_cd", ticketCode}}).And("user/status"));
}

}  // namespace rosarium
