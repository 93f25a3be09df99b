#include "localgame/Actions.h"

namespace localgame {
namespace {

constexpr int64_t firstPrologueRead = 1000, lastPrologueRead = 1006;  // as tutorial_id

std::string After(const Visit& visit, const std::string& ticket) {
    return visit.stories.Find(ticket).GetAsString("next_ticket_cd");
}

// A prologue ticket moves the player on when it is the one that is due, and is hers from then on.
void GoOnInPrologue(Visit& visit, JsonValue&) {
    Player& player = visit.player;
    if (player.next_ticket_cd != visit.asked.GetAsString("ticket_cd")) return;
    player.tutorial_id = std::max(player.tutorial_id + 1, firstPrologueRead);
    visit.Grant(Reward{"story", player.next_ticket_cd});
    player.next_ticket_cd = After(visit, player.next_ticket_cd);
}

// Whoever skips the rest can read it in her collection.
void KeepWhatSheSkips(Visit& visit, JsonValue&) {
    if (visit.player.tutorial_id <= lastPrologueRead) return;
    for (std::string ticket = visit.player.next_ticket_cd; !ticket.empty(); ticket = After(visit, ticket))
        visit.Grant(Reward{"story", ticket});
}

// The prologue is of the common route, which has the pictures for its completion.
void NameCommonRoute(Visit& visit, JsonValue& reply) {
    int64_t step = visit.player.tutorial_id;
    if (step >= firstPrologueRead && step <= lastPrologueRead) reply["chara_cd"] = "1001";
}

const Addition prologueProgress{"story/completeticket", GoOnInPrologue};
const Addition skippedPrologue{"tutorial/save", KeepWhatSheSkips};
const Addition prologuePartner{"user/statusmin", NameCommonRoute};

}  // namespace
}  // namespace localgame
