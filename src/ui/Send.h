#pragma once

#include <utility>

#include "core/net/Call.h"

namespace rosarium {

// Sends what a tap has caused. It takes what Call takes:
//
//     Replies replies = co_await Send(User("user/savename", {{"name", name}}),
//                                     Expect(Statuses::TextContainsNgWord));
//     if (!replies) co_return SetErrorText(replies.Refusal().Message());
//
// Input is off meanwhile, and on again on every way out. Only an answer or an expected refusal comes back:
// after all else a notice leads on, and the waiting routine ends here.
Routine<Replies> Send(Call call);

template <class... Parts>
Routine<Replies> Send(Actions actions, Parts... parts) {
    return Send(Call(std::move(actions), std::move(parts)...));
}

}  // namespace rosarium
