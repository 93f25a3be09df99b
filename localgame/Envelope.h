#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundations/Json.h"

namespace localgame {

using rosarium::Json;
using rosarium::JsonValue;

// Refuses the whole request: the client gets the status, and a screen may know what to do with it.
struct Refusal {
    std::string status;  // four digits
    std::string name;
    std::string message;
};

struct Asked {
    std::string action;
    Json data;
};

struct Envelope {
    std::string uuid;
    std::vector<Asked> actions;
    std::string id{};  // the same on every try of one request; empty: nobody will ask for the answer again
};

// What comes from outside and is written beside the players must be: a single wrong byte would make them all
// unreadable. No text is none.
bool IsVisibleAscii(std::string_view text);

// Throws a Refusal when the body is no request, or the identifier was not encrypted with this key.
Envelope ReadEnvelope(std::string_view body, std::string_view key);

}  // namespace localgame
