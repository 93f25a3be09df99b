#include "core/net/Call.h"

namespace rosarium {

void Call::Begin(RunningRoutine& running) {
    _running = &running;
    // The answers may come when the waiting routine is gone already.
    auto state = _state;
    if (_requests.RequestDatas.empty()) {
        state->ended = true;
        return;
    }
    for (auto& [status, handler] : _handlers) {
        handler = [state, handler = std::move(handler)](const WWWRecoverbleError& error) {
            if (state->isAwaited) handler(error);
        };
    }
    RequestWWW::Request({std::move(_requests)}, {
        .mOnRecoverbleErrors = std::move(_handlers),
        .mOnError =
            [state](const WWWRecoverbleError& error) {
                state->replies._outcome = Replies::Outcome::Refused;
                state->replies._refusal = error;
            },
        .mOnFinishAllRequest =
            [state](const RequestWWW::Responses& responses) {
                state->replies._responses = responses;
                state->ended = true;
            },
        .mOnAbandoned =
            [state] {
                state->replies._outcome = Replies::Outcome::Abandoned;
                state->ended = true;
            },
    });
}

bool Call::IsDue() {
    if (!_state->ended) return false;
    if (_state->replies._outcome != Replies::Outcome::Abandoned || _goesOnWhenAbandoned) return true;
    _running->ended = true;
    return false;
}

}  // namespace rosarium
