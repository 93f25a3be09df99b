#include "localgame/Actions.h"

namespace localgame {
namespace {

constexpr int64_t firstPrologueRead = 1000, lastPrologueRead = 1006;  // as tutorial_id

// What she has read or skipped is in her collection.
void KeepWhatIsOver(Visit& visit, JsonValue&) {
    bool isAllOver = visit.player.tutorial_id > lastPrologueRead;
    for (const Json& story : visit.masters.Find("story/special").Elements()) {
        if (story.GetAsString("chapter_cd") != "prologue") continue;
        if (!isAllOver && story.GetAsString("ticket_cd") == visit.player.next_ticket_cd) return;
        visit.Grant(Reward{"story", story.GetAsString("special_story_cd")});
    }
}

// A prologue ticket moves the player on when it is the one that is due.
void GoOnInPrologue(Visit& visit, JsonValue& reply) {
    Player& player = visit.player;
    if (player.next_ticket_cd != visit.asked.GetAsString("ticket_cd")) return;
    player.tutorial_id = std::max(player.tutorial_id + 1, firstPrologueRead);
    player.next_ticket_cd = visit.stories.Find(player.next_ticket_cd).GetAsString("next_ticket_cd");
    KeepWhatIsOver(visit, reply);
}

// The prologue is of the common route, which has the pictures for its completion.
void NameCommonRoute(Visit& visit, JsonValue& reply) {
    int64_t step = visit.player.tutorial_id;
    if (step >= firstPrologueRead && step <= lastPrologueRead) reply["chara_cd"] = "1001";
}

const Addition prologueProgress{"story/completeticket", GoOnInPrologue};
const Addition skippedPrologue{"tutorial/save", KeepWhatIsOver};
const Addition formerPrologue{"user/gamestart", KeepWhatIsOver};  // over before the collection had it
const Addition prologuePartner{"user/statusmin", NameCommonRoute};

}  // namespace
}  // namespace localgame
