#pragma once

#include "Client.h"
#include "localgame/Server.h"

namespace localgame {

// What a client needs to play on this server, with all its pages: as the text of a file for other copies of the
// program (--server), and for the one that has started it.
inline std::string SettingsFor(const Server& server) {
    return rosarium::JsonValue{
        {"apiUrl", server.Url()},
        {"webSiteUrl", server.Url("web/")},
        {"userDataUrl", server.Url("userdata/")},
        {"secret", Server::Key()},
        {"ContactusURL", server.Url("web/contact_us/?id={0}")},
        {"SuggestionURL", server.Url("web/survey/?platform=gl&friend_search_code={0}")},
        {"ContactusMinorityURL", server.Url("web/contact_guardians/")},
        {"PushServiceUrl", server.Url("push/")}}
        .Text();
}

inline rosarium::ClientOptions OptionsFor(const Server& server) {
    return *rosarium::Json::Parse(SettingsFor(server)).As<rosarium::ClientOptions>();
}

}  // namespace localgame
