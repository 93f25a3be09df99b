#include "core/net/WWWClientConf.h"

#include <fmt/format.h>

#include "core/store/UserIdentifier.h"
#include "engine/scene/Game.h"
#include "foundations/Crypt.h"
#include "platform/Platform.h"

namespace rosarium {

WWWClientConf::WWWClientConf() : iv(Crypt::MakeIV()) {
    // The vector is kept as ASCII text.
    for (char& byte : iv) {
        if (static_cast<unsigned char>(byte) >= 128) byte = '?';
    }
}

WWWClientConf& WWWClientConf::Instance() { return Game::Current().Keep<WWWClientConf>(); }

void WWWClientConf::Initialize() { Instance().uuid = UserIdentifier::GetUUID(); }

void WWWClientConf::SetApiUrl(std::string root) {
    userApiUrl = root + "user/api/";
    masterApiUrl = root + "master/api/";
    apiUrl = std::move(root);
}

void WWWClientConf::SetUuid(std::string identity) {
    uuid = std::move(identity);
    _hasHeader = false;
}

const JsonValue& WWWClientConf::BodyHeader() {
    if (std::exchange(_hasHeader, true)) return _header;
    JsonValue::Object header;
    if (encryptType == EncryptType::UUID) {
        header.push_back({"uuid", Crypt::EncryptUTF8Base64(uuid, secret, iv).GetOrElse("")});
    } else if (encryptType == EncryptType::None) {
        header.push_back({"uuid", uuid});
    }
    header.push_back({"request_encrypt_type", static_cast<int>(encryptType)});
    header.push_back({"iv", Crypt::ToBase64(iv)});
    header.push_back({"dri", dri});
    return _header = JsonValue(std::move(header));
}

std::string CustomUserAgent::MakeUserAgentString() {
    const DeviceInfo& info = Game::Current().Keep<Platform>().device->Info();
    return fmt::format("Google/{} ({}/{}/{})", info.appVersion, info.operatingSystem, info.model,
                       info.processor);
}

}  // namespace rosarium
