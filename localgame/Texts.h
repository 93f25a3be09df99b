#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "localgame/Data.h"

namespace localgame {

struct TextRule {
    size_t most;  // characters, counted as the client counts them: UTF-16 units
};

// An ID or a password as it is kept, also when she has typed it in wide letters or with blanks.
std::string Narrow(std::string_view typed);

// What a player wrote for others to read. Throws the Refusal that fits, with a message for the player.
void CheckText(std::string_view text, TextRule rule, const Data& masters);

}  // namespace localgame
