/*
 * Carries an awaited request from its start to its answer. Begin hands the requests to RequestWWW
 * with callbacks that fill a shared State, and IsDue lets the routine go on once that state has
 * ended. The callbacks share ownership of the state, so a late answer still has a place to go when
 * the Call is gone.
 */
#include "core/net/Call.h"

#include <set>

#include "engine/base/Log.h"

namespace rosarium {

Json Replies::operator[](std::string_view action) const {
    const Response* first = nullptr;
    for (const Response& response : _responses) {
        if (response.GetData(action).IsNull()) continue;
        if (!first) first = &response;
        // Of several answers from one endpoint the first with data wins; data from the other
        // endpoint as well makes the name ambiguous and gives null.
        if (first->IsMasterApi() == response.IsMasterApi()) continue;
        LOG_ERROR("both endpoints have answered {}: say OfUser or OfMaster", action);
        return {};
    }
    return first ? first->GetData(action) : Json();
}

Replies Replies::Of(bool isMasterApi) const {
    Replies some = *this;
    std::erase_if(some._responses, [=](auto& response) { return response.IsMasterApi() != isMasterApi; });
    return some;
}

void Call::Begin(RunningRoutine& running) {
    _running = &running;
    // The answers may come when the waiting routine is gone already.
    auto state = _state;
    if (_requests.RequestDatas.empty()) {
        // With nothing to ask, the outcome stays Answered without any data, and the routine goes
        // on.
        state->ended = true;
        return;
    }
    // The statuses are copied here because the handlers are moved into the request, while mOnError
    // still needs to know which refusals were expected.
    std::set<std::string> expected;
    for (auto& [status, handler] : _handlers) {
        expected.insert(status);
        handler = [state, handler = std::move(handler)](const WWWRecoverbleError& error) {
            if (state->isAwaited) handler(error);
        };
    }
    RequestWWW::Request({std::move(_requests)},
                        {
                            .mOnRecoverbleErrors = std::move(_handlers),
                            .mOnError =
                                [state, expected](const WWWRecoverbleError& error) {
                                    if (state->replies._hasNotice)
                                        return;  // an expected refusal does not hide the other one
                                    // If an expected refusal comes first, this stays false and a
                                    // later unexpected one replaces it; once an unexpected one is
                                    // noted, it is kept.
                                    state->replies._hasNotice = !expected.contains(error.Status());
                                    state->replies._outcome = Replies::Outcome::Refused;
                                    state->replies._refusal = error;
                                },
                            .mOnFinishAllRequest =
                                [state](const RequestWWW::Responses& responses) {
                                    state->replies._responses = responses;
                                    state->ended = true;
                                    // The replies count as true only while no refusal is noted, so
                                    // one refused request keeps the whole store from running.
                                    if (state->store && state->replies) state->store(state->replies);
                                },
                            .mOnAbandoned =
                                [state] {
                                    state->replies._outcome = Replies::Outcome::Abandoned;
                                    state->replies._hasNotice = true;
                                    state->ended = true;
                                },
                        });
}

bool Call::IsDue() {
    if (!_state->ended) return false;
    if (_state->replies._outcome != Replies::Outcome::Abandoned || _goesOnWhenAbandoned) return true;
    // Ending the routine here while reporting "not due" means that the code after the co_await
    // does not run.
    _running->ended = true;
    return false;
}

}  // namespace rosarium
