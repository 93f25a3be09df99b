#pragma once

#include <functional>

#include "foundations/Option.h"
#include "friends/FriendStatuses.h"
#include "friends/FriendVariant.h"

namespace rosarium::friends {

// Ask, send, change the list, report.
struct Errand {
    Option<PlayerDialog::Content> question;
    Deed deed;
    std::string action;  // as the main game calls it
    JsonValue::Object parameters;
    std::function<void()> change;  // as the report appears
    PlayerDialog::Content report;
    bool tellsGold = false;
    bool asksAgain = false;  // after a refusal the question is still there
};

// True when it was done, and she has closed the report.
Routine<bool> RunErrand(FriendVariant variant, Errand errand);
// The same without the question. Tells what a refusal has meant.
Routine<StatusRule::Effect> DoErrand(FriendVariant variant, Errand errand);

struct Sent {
    Json reply;
    Option<StatusRule> refusal;
};

// The sending alone. After a refusal that the deed has no rule for, the waiting routine ends.
Routine<Sent> SendDeed(FriendVariant variant, Deed deed, std::string action, JsonValue::Object parameters);

}  // namespace rosarium::friends
