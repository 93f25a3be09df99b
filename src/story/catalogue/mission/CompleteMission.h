#pragma once

#include <string>

#include "records/CompleteMissionResult.h"
#include "ui/Send.h"

namespace rosarium {

inline constexpr const char* CompleteMissionAction = "story/completemission";

// Asks the server to clear that mission, with her choice of a route or an outfit where it has one. None when
// the reply holds no outcome; taps work again then.
inline Routine<Option<CompleteMissionResult>> CompleteMission(std::string missionCode,
                                                              JsonValue::Object choice = {}) {
    choice.emplace(choice.begin(), "mission_cd", missionCode);
    Replies replies = co_await Send(User(CompleteMissionAction, std::move(choice)));
    if (!replies[CompleteMissionAction].IsObject()) co_return std::nullopt;
    co_return CompleteMissionResult::Create(replies[CompleteMissionAction]);
}

}  // namespace rosarium
