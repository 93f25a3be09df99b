#pragma once

#include <httplib.h>

#include <string>

#include "foundations/Crypt.h"
#include "localgame/Server.h"
#include "localgame/Visit.h"

namespace localgame {

// A device that asks the server without a client: for tests of actions.
//     Caller regular({.player = "regular"});
//     EXPECT_EQ(regular.User("user/status").GetAsString("nickname"), "ひより");
//     EXPECT_EQ(regular.StatusOf("user/savename", {{"name", ""}}), "0207");
struct Caller {
    explicit Caller(Options options = {}) : server(std::move(options)) {}

    // The action's data; null when it is refused.
    Json User(const std::string& action, JsonValue data = JsonValue::Object()) {
        return Ask("user", action, std::move(data))["response"][0]["data"];
    }
    Json Master(const std::string& action, JsonValue data = JsonValue::Object()) {
        return Ask("master", action, std::move(data))["response"][0]["data"];
    }
    // "200", or the four digits of a refusal.
    std::string StatusOf(const std::string& action, JsonValue data = JsonValue::Object()) {
        return Ask("user", action, std::move(data))["header"].GetAsString("status");
    }

    // The whole reply.
    Json Ask(const std::string& endpoint, const std::string& action, JsonValue data = JsonValue::Object()) {
        return Ask(endpoint, JsonValue::Array{JsonValue{{"action", action}, {"data", std::move(data)}}});
    }
    Json Ask(const std::string& endpoint, JsonValue::Array requests) {
        std::string iv = rosarium::Crypt::MakeIV();
        JsonValue body{
            {"header",
             {{"uuid", rosarium::Crypt::EncryptUTF8Base64(uuid, localgame::Server::Key(), iv).GetOrElse("")},
              {"request_encrypt_type", 2},
              {"iv", rosarium::Crypt::ToBase64(iv)}}},
            {"requests", std::move(requests)}};
        std::string host = server.Url();
        host.pop_back();  // this client wants one without a path
        auto result = httplib::Client(host).Post("/" + endpoint + "/api/", {{"X-Request-Id", requestId}},
                                                 body.Text(), "application/json");
        return result ? Json::Parse(result->body) : Json();
    }

    Server server;
    std::string uuid = "first-device";
    std::string requestId;  // the same on every try of one request; empty: each is a new one
};

}  // namespace localgame
