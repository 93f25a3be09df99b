#include "localgame/Actions.h"
#include "localgame/Texts.h"

// From the title to the first story: who is playing, what is she called, how far has she come.
namespace localgame {
namespace {

JsonValue GameStart(Visit& visit) {
    Player& player = visit.player;
    bool isNew = player.created_at == 0;
    if (isNew) player.created_at = visit.now;
    visit.Grant(Reward{"frame", "moonlight"});  // in memory of her first visit
    return {{"friend_search_code", player.friend_search_code},
            {"tutorial_id", player.tutorial_id},
            {"next_chapter_cd", player.next_chapter_cd},
            {"next_ticket_cd", player.next_ticket_cd},
            {"init_user_flg", isNew ? 1 : 0}};
}

JsonValue SaveName(Visit& visit) {
    std::string name = visit.asked.GetAsString("name");
    try {
        CheckText(name, {.most = 6}, visit.masters);
    } catch (Refusal& refusal) {
        // The screen of her first name knows no refusal of addresses, and would send her back to the title.
        if (visit.player.IsChoosingName() && refusal.status == "0205") refusal.status = "0204";
        throw;
    }
    visit.player.nickname = name;
    return Done();
}

JsonValue SaveTutorial(Visit& visit) {
    int64_t step = visit.asked.GetAsLong("tutorial_id", 0);
    if (step < 1) throw Refusal{"2004", "TutorialIdError", "There is no such step."};
    visit.player.tutorial_id = step;
    return Done();
}

JsonValue ListFirstUses(Visit& visit) {
    return {{"key_name_list", ToJson(visit.player.seen["tutorial/savefirstuse"])}};
}

const UserActions entryActions{{"user/gamestart", GameStart},
                               {"user/savename", SaveName},
                               {"tutorial/save", SaveTutorial},
                               {"tutorial/getfirstuse", ListFirstUses}};

}  // namespace
}  // namespace localgame
