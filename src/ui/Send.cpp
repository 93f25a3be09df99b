/*
 * Awaits a call with input paused, and ends the waiting routine after a notice.
 */
#include "ui/Send.h"

#include "ui/InputPause.h"

namespace rosarium {

Routine<Replies> Send(Call call) {
    InputPause pause;
    Replies replies = co_await std::move(call);
    if (replies.HasNotice()) co_await EndRoutine();
    co_return replies;
}

}  // namespace rosarium
