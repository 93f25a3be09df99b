#pragma once

#include <functional>
#include <string>

#include "friends/FriendVariant.h"

namespace rosarium::friends {

// What a FriendListCell shows, and what its buttons do. Their routines belong to the page.
struct FriendRow {
    struct Choice {
        std::string label;               // a key; empty: no such button
        std::function<Routine<>()> run;  // none: it cannot be pressed
    };

    Friend player;
    std::string caption, value;  // beside her name
    std::string line;            // below it
    bool is_new = false;
    Choice secondary, primary;
    std::function<void()> toggle;  // none: no check box
    bool isChecked = false;

    // With her usual line and her partner.
    static FriendRow Of(const Friend& player, const FriendVariant& variant);
};

// Takes these players out of a list.
void RemoveFrom(std::vector<Friend>& list, const std::vector<Friend>& gone);

}  // namespace rosarium::friends
