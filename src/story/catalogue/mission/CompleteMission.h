#pragma once

#include <string>

#include "records/CompleteMissionResult.h"
#include "ui/Send.h"

namespace rosarium {

// Asks the server to clear that mission, with her choice of a route or an outfit where it has one. None when
// the reply holds no outcome; taps work again then.
inline Routine<Option<CompleteMissionResult>> CompleteMission(std::string missionCode,
                                                              JsonValue::Object choice = {}) {
    constexpr auto action = "story/completemission";
    choice.emplace(choice.begin(), "mission_cd", missionCode);
    Replies replies = co_await Send(User(action, std::move(choice)));
    if (!replies[action].IsObject()) co_return std::nullopt;
    co_return CompleteMissionResult::Create(replies[action]);
}

}  // namespace rosarium
