#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "localgame/Calendar.h"
#include "localgame/Data.h"
#include "localgame/Envelope.h"
#include "localgame/Looks.h"
#include "localgame/Others.h"
#include "localgame/Player.h"
#include "localgame/Reward.h"

namespace localgame {

class Players;

// What an action has at hand. The player is a copy that counts once the whole request has gone well: whoever
// throws a Refusal need undo nothing.
struct Visit {
    Json asked;
    Player& player;
    const Data& masters;
    const Data& stories;
    const std::vector<Profile>& others;
    const Looks& looks;
    int64_t now;
    std::string uuid;
    const Players& accounts;   // of all devices, as they are saved: for moving a player to another one
    std::string leftDevice{};  // from which she has moved here: it begins anew

    // Guides enough meet her at home on that day: offers and invitations wait for the next.
    bool IsFirstDay() const { return IsSameDay(player.created_at, now); }

    // --- the ledger: nothing else changes what she owns ---

    // How many she has of an item or of a balance: "gold", "gem", "purchased_gem", "stamina_p", "ticket" (the
    // free ones), "minigame_p", "avatar_p", "love_p_a", "love_p_b", "room_avatar_max", "room_coordinate_max";
    // the medals "gacha_point", "over4_medal" and "over5_medal", with those in her item box.
    int64_t Holds(const std::string& code) const;
    // Refuses with the status that the client knows for that lack. Free gems go before purchased ones.
    // Counts "spend:" and the code.
    void Spend(const Price& price);
    // Hers at once; true when she had none of it. An item that only stands for a balance raises that, and a
    // card that she has comes as stamps, into the present box.
    bool Grant(const Reward& reward);
    void Grant(const std::vector<Reward>& rewards);
    // Into the present box, for so many days or for ever. The reason is the description of its row in
    // present/mst. Tells what has come: stamps in place of a card that she has or that waits there already.
    std::string SendToBox(const std::string& presentCode, int days = 0);
    // A card, or something for her closet.
    bool HasOrAwaits(const Reward& thing) const;
    // What so many of an item do: item_target rises by item_effect. Takes none from her; Spend does.
    void Apply(const std::string& itemCode, int64_t count = 1);
    // She has done something that missions or events may care for. The README lists the words.
    void Count(const std::string& deed, int64_t times = 1);

    // All that she can read with: the free ones and those among her items.
    int64_t StoryTickets() const;

    // --- what follows from her clothes ---

    int64_t Charm() const;
    int64_t ClosetCount() const;  // those that take up room
};

}  // namespace localgame
