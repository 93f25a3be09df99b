#pragma once

#include <string>

#include "foundations/Json.h"

namespace rosarium {

// How the identifier of the device travels in a request.
enum class EncryptType { None, All, UUID };

// Where the game server is, and what is shared with it. `main` fills it before the game begins.
struct WWWClientConf {
    WWWClientConf();

    static WWWClientConf& Instance();
    // Takes over the identity of this device.
    static void Initialize();

    void SetApiUrl(std::string root);
    std::string apiUrl;
    std::string userApiUrl;
    std::string masterApiUrl;
    std::string webviewSiteUrl;   // pages: terms, help, news
    std::string userdataSiteUrl;  // pictures that players have saved

    EncryptType encryptType = EncryptType::UUID;
    std::string iv;
    int dri = 1;
    std::string secret = "x4Gq9ZtR2mKw7VbN";
    std::string uuid;

    // For all requests that follow.
    void SetUuid(std::string identity);
    // Built for the first request, and the same for all that follow.
    const JsonValue& BodyHeader();

  private:
    JsonValue _header;
    bool _hasHeader = false;
};

// What servers and web pages read of the device.
namespace CustomUserAgent {
std::string MakeUserAgentString();
}

}  // namespace rosarium
