#pragma once

#include <map>
#include <string_view>

#include "localgame/Data.h"
#include "localgame/Envelope.h"
#include "localgame/Player.h"

namespace localgame {

// What an action has at hand. Changes to the player count once the whole request has gone well.
struct Visit {
    const Json& asked;
    Player& player;
    const Data& masters;
    const Data& stories;
    int64_t now;
};

using Action = JsonValue (*)(Visit&);
using ActionTable = std::map<std::string_view, Action>;

// The user actions that need code, one table a subject. All others have a fixed answer in answers/.
const ActionTable& UserActions();

ActionTable EntryActions();
ActionTable StoryActions();

}  // namespace localgame
