#pragma once

#include "Client.h"
#include "localgame/Server.h"

namespace localgame {

// What a client needs to play on this server, with all its pages.
inline rosarium::ClientOptions OptionsFor(const Server& server) {
    return {server.Url(),
            server.Url("web/"),
            server.Url("userdata/"),
            std::string(Server::Key()),
            {.ContactusURL = server.Url("web/contact_us/?id={0}"),
             .SuggestionURL = server.Url("web/survey/?platform=gl&friend_search_code={0}"),
             .ContactusMinorityURL = server.Url("web/contact_guardians/"),
             .PushServiceUrl = server.Url("push/")}};
}

}  // namespace localgame
