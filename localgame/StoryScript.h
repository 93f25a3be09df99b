#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundations/Json.h"

namespace localgame {

struct CompiledStory {
    rosarium::JsonValue ticket;       // what the client reads; unfinished when there are faults
    std::vector<std::string> faults;  // all of them, each with its line
};

// Turns a script (stories/README.md) into a ticket. `names` says who and what the words of the script stand
// for.
CompiledStory CompileStory(const std::string& ticketCode, std::string_view script,
                           const rosarium::Json& names);

}  // namespace localgame
