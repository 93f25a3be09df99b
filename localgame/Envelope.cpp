/*
 * Turns the text of a request into an Envelope: it checks the outer shape, then reads the
 * identifier, then collects the actions in the order in which they were sent.
 */
#include "localgame/Envelope.h"

#include <algorithm>

#include "foundations/Crypt.h"

namespace localgame {

namespace Crypt = rosarium::Crypt;

namespace {

std::string ReadUuid(const Json& header, std::string_view key) {
    std::string uuid = header.GetAsString("uuid");
    if (header.GetAsInt("request_encrypt_type", 0) == 2) {
        // A failed decryption yields an empty uuid, which the check below refuses just like
        // unreadable text.
        std::string iv = Crypt::FromBase64(header.GetAsString("iv")).GetOrElse("");
        uuid = Crypt::DecryptUTF8Base64(uuid, key, iv).GetOrElse("");
    }
    if (!IsVisibleAscii(uuid)) throw Refusal{"0002", "PlatformAuthError", "The identifier cannot be read."};
    return uuid;
}

}  // namespace

bool IsVisibleAscii(std::string_view text) {
    // The bounds leave out the space, control characters and whatever lies outside ASCII.
    return !text.empty() && std::ranges::all_of(text, [](char sign) { return sign > ' ' && sign <= '~'; });
}

Envelope ReadEnvelope(std::string_view body, std::string_view key) {
    Json json = Json::Parse(body);
    if (!json["header"].IsObject() || !json["requests"].IsArray())
        throw Refusal{"0101", "ParametersError", "A request has a header and requests."};
    Envelope envelope{ReadUuid(json["header"], key), {}};
    for (const Json& request : json["requests"].Elements())
        envelope.actions.push_back({request.GetAsString("action"), request["data"]});
    return envelope;
}

}  // namespace localgame
