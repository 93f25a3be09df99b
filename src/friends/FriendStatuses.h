#pragma once

#include <string_view>
#include <vector>

namespace rosarium::friends {

enum class Deed { Search, Request, Withdraw, Accept, Refuse, Release, Block, Unblock, Greet, Write, Delete };

// What a refusal of a deed means to the player.
struct StatusRule {
    enum class Effect {
        Failed,    // she is told, and all stays
        Reworded,  // … and her words were at fault
        Done,      // what she wanted is so already
        Moot,      // she is told, and the row goes all the same
    };

    Deed deed;
    std::vector<const char*> statuses;
    Effect effect;
    const char* title = "";
    const char* text = "";
    bool isOnlyInEvent = false;
};

// Every other status brings the common notice.
std::vector<StatusRule> RulesOf(Deed deed, bool isInEvent);

}  // namespace rosarium::friends
