#include "core/services/HalvoUtil.h"

#include "core/net/WWWClientConf.h"
#include "core/store/UserIdentifier.h"
#include "engine/base/Guarded.h"
#include "engine/scene/Game.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

// The analytics service cuts longer values off.
constexpr size_t tokenPartLength = 99;

// The game begins on phones that lack one of these services, too.
std::string AskPlugin(const std::string& plugin, const std::string& method) {
    NativeValue answer;
    Guarded(plugin, [&] { answer = Game::Current().Keep<Platform>().native->Call(plugin, method); });
    const std::string* text = std::get_if<std::string>(&answer);
    return text ? *text : "";
}

}  // namespace

std::string HalvoUtil::GetOstrelCommonUserId() { return AskPlugin("OstrelCommonUserId", "get"); }
std::string HalvoUtil::GetDUUID() { return AskPlugin("HalvoDID", "get"); }
std::string HalvoUtil::GetBeaconInstanceIDToken() { return AskPlugin("HalvoPushUtilities", "getInstanceID"); }

void HalvoUtil::startPush() {
    std::string uuid = UserIdentifier::GetUUID();
    std::string deviceId = GetDUUID();
    LOG_INFO("registers for pushed messages{}", deviceId.empty() ? ", without a device id" : "");
    Game::Current().Keep<Platform>().native->Call(
        "HalvoPushUtilities", "runPush",
        {deviceId, uuid, deviceId, false, CustomUserAgent::MakeUserAgentString()});
}

void HalvoUtil::SendBeaconAnariticsPushToken() {
    std::string token = GetBeaconInstanceIDToken();
    if (token.empty()) return;
    Game::Current().Keep<Platform>().analytics->LogEvent(
        "Received_fcm_token",
        {{"UUID", GetDUUID()},
         {"instanceID_1", token.substr(0, tokenPartLength)},
         {"instanceID_2", token.size() > tokenPartLength ? token.substr(tokenPartLength) : ""}});
}

}  // namespace rosarium
