/*
 * Plans and withdraws the notices that the phone itself shows later, by handing numbered requests
 * to the platform's native side. Game replies enter at HookResponse, and the stamina time they
 * carry ends in either a registration or a cancellation under one fixed number.
 */
#include "core/LocalNotification.h"

#include "core/net/Response.h"
#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "engine/scene/Game.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {
constexpr const char* LOCAL_NOTIFICATION_MANAGER = "LocalNotificationManager";
constexpr int NIGHT_HOUR_MAX = 8;
}  // namespace

void BindLocalNotification::RegisterLocalNotification(int id, int seconds, const std::string& title,
                                                      const std::string& message) {
    std::string none;
    Game::Current().Keep<Platform>().native->Call(LOCAL_NOTIFICATION_MANAGER, "NotificationSetting",
                                                  {id, title, message, none, none, none, 13, seconds});
}

void BindLocalNotification::CancelLocalNotification(int id) {
    Game::Current().Keep<Platform>().native->Call(LOCAL_NOTIFICATION_MANAGER, "NotificationCancel", {id});
}

void StaminaMaxScheduler::SetSchedule(int64_t timestamp, int64_t schedule) {
    // A negative time leaves whatever is planned as it is, while 0 means that the stamina is full
    // already and withdraws the notice.
    if (schedule < 0) return;
    if (schedule == 0 || !IsNightHourScheduling(timestamp, schedule)) return ResetSchedule();
    BindLocalNotification::RegisterLocalNotification(BindLocalNotification::StaminaMax, int(schedule),
                                                     Localize("LOCAL_NOTIFICATION_AT_STAMINA_MAX_TITLE"),
                                                     Localize("LOCAL_NOTIFICATION_AT_STAMINA_MAX_MESSAGE"));
}

// True means that the notice may be set. Without the player's flag a due time of 07:59 gives false
// and 08:00 gives true; 23:00 passes too, since only the hours 0 to 7 count as night.
bool StaminaMaxScheduler::IsNightHourScheduling(int64_t timestamp, int64_t schedule) {
    return UserConfig::StaminaPushNotificationFlg.Get() ||
           UnixTime::FromUnixTime(timestamp + schedule).hour >= NIGHT_HOUR_MAX;
}

void StaminaMaxScheduler::ResetSchedule() {
    BindLocalNotification::CancelLocalNotification(BindLocalNotification::StaminaMax);
}

void HookHttpRequest::HookResponse(const Response& response) {
    // Such replies return before SetSchedule, so an earlier plan survives them.
    if (response.IsMasterApi() || response.IsInTutorial() || !response.IsSucceded()) return;
    StaminaMaxScheduler::SetSchedule(response.Timestamp(), response.StaminaMaxSchedule());
}

}  // namespace rosarium
