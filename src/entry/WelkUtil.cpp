/*
 * Posts the device's push token as JSON to the push service named in Const::Services, with the
 * player's UUID and details of app and device. The caller learns nothing of the outcome, which
 * goes to the log.
 */
#include "entry/WelkUtil.h"

#include "core/Const.h"
#include "core/net/Fetch.h"
#include "core/net/WWWClientConf.h"
#include "core/services/HalvoUtil.h"
#include "core/store/UserIdentifier.h"
#include "engine/base/Log.h"
#include "engine/scene/Game.h"
#include "foundations/Json.h"
#include "platform/Platform.h"

namespace rosarium {

Routine<> WelkUtil::SendPushToken() {
    const Const::Services& services = Game::Current().Keep<Const::Services>();
    // With no service address set, there is nowhere to send the token, and the routine ends
    // quietly.
    if (services.PushServiceUrl.empty()) co_return;
    const DeviceInfo& device = Game::Current().Keep<Platform>().device->Info();
    JsonValue::Object body{{"contents", Const::ContentCode},
                           {"platform", Const::Platform_GooglePlay},
                           {"uuid", UserIdentifier::GetUUID()},
                           {"fcm_token", HalvoUtil::GetBeaconInstanceIDToken()},
                           {"app_ver_code", std::to_string(device.buildNumber)},
                           {"os_ver", device.operatingSystem},
                           {"user_agent", CustomUserAgent::MakeUserAgentString()}};
    // The word token is joined on without a slash, so PushServiceUrl has to bring its own.
    HttpRequest request{
        .method = "POST",
        .url = services.PushServiceUrl + "token",
        .headers = {{"Content-Type", "application/json"}, {"welk_access_key", services.PushAccessKey}},
        .body = JsonValue(std::move(body)).Text()};
    HttpReply reply = co_await Fetch(std::move(request));
    if (reply.IsSuccess()) {
        LOG_INFO("WELK Done: {}", reply.status);
    } else {
        // A failure is logged and not tried again here.
        LOG_ERROR("WELK Error: {} {}", reply.status, reply.error);
    }
}

}  // namespace rosarium
