#pragma once

#include <cstdint>
#include <string>

#include "foundations/Using.h"

namespace rosarium {

class Response;

// Notices that the phone shows while the game is closed, by number.
namespace BindLocalNotification {
constexpr int StaminaMax = 1;
constexpr int LoginPromotionMin = 10;
constexpr int LoginPromotionCount = 5;

void RegisterLocalNotification(int id, int seconds, const std::string& title, const std::string& message);
void CancelLocalNotification(int id);
}  // namespace BindLocalNotification

// Tells the player when the stamina is full, at night only if he allows it.
namespace StaminaMaxScheduler {
// `schedule`: seconds from `timestamp` on until it is full; 0 when it is.
void SetSchedule(int64_t timestamp, int64_t schedule);
bool IsNightHourScheduling(int64_t timestamp, int64_t schedule);
void ResetSchedule();
}  // namespace StaminaMaxScheduler

namespace HookHttpRequest {
// Sees every reply of the server: it tells when the player's stamina will be full.
void HookResponse(const Response& response);
}  // namespace HookHttpRequest

}  // namespace rosarium
