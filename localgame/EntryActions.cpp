/*
 * Maps action names to functions that take the Visit, read or change its Player and return the
 * JSON of the reply. Three of them hand out picked fields of the player; the other two check one
 * value of the request before they store it and answer with an empty object. They keep no state of
 * their own: what has to last goes into the Player.
 */
#include "localgame/Actions.h"
#include "localgame/Texts.h"

// From the title to the first story: who is playing, what is he called, how far has he come.
namespace localgame {
namespace {

// A player without a "created_at" counts as new. The first call answers with init_user_flg 1 and
// stores the time, so a later call finds the field filled and answers 0.
JsonValue GameStart(Visit& visit) {
    Player& player = visit.player;
    JsonValue reply = player.Pick({"friend_search_code", "tutorial_id", "next_chapter_cd", "next_ticket_cd"});
    // This has to be read before the Set below, which would make everyone look like an old player.
    bool isNew = player.Text("created_at").empty();
    reply["init_user_flg"] = isNew ? 1 : 0;
    if (isNew) player.Set("created_at", std::to_string(visit.now));
    return reply;
}

JsonValue StatusMin(Visit& visit) {
    return visit.player.Pick({"tutorial_id", "nickname", "friend_search_code", "birthday", "chara_cd", "gold",
                              "point", "point_free", "point_purchased", "stamina_point", "remain_tickets",
                              "minigame_point", "avatar_point", "mission_minigame_p_base", "excellent_count",
                              "card_list"});
}

JsonValue Status(Visit& visit) {
    return visit.player.Pick({"nickname",
                              "friend_search_code",
                              "introduction",
                              "birthday",
                              "created_at",
                              "chara_cd",
                              "avatar_chara_cd",
                              "gold",
                              "point",
                              "point_free",
                              "point_purchased",
                              "stamina_point",
                              "remain_tickets",
                              "gacha_point",
                              "minigame_point",
                              "avatar_point",
                              "friend_count",
                              "excellent_count",
                              "love_p_a",
                              "love_p_b",
                              "love_p_c",
                              "love_p_max",
                              "room_avatar_max",
                              "room_coordinate_max",
                              "avatar_count",
                              "coordinate_count",
                              "card_cd",
                              "card_list",
                              "story_status",
                              "mission_list",
                              "mission_minigame_p_base"});
}

JsonValue SaveName(Visit& visit) {
    std::string name = visit.asked.GetAsString("name");
    // The check comes before the Set, so that a name it throws on leaves the former nickname in
    // place.
    CheckText(name, {.most = 6}, visit.masters);
    visit.player.Set("nickname", name);
    return JsonValue::Object();
}

JsonValue SaveTutorial(Visit& visit) {
    // A missing "tutorial_id" becomes 0 and is refused like any other number below 1. The step is
    // not compared with the stored one: after 5, a 3 is stored as 3.
    int64_t step = visit.asked.GetAsLong("tutorial_id", 0);
    if (step < 1) throw Refusal{"2004", "TutorialIdError", "There is no such step."};
    visit.player.Set("tutorial_id", step);
    return JsonValue::Object();
}

}  // namespace

// The functions above are local to this file, so this table is how others reach them; a new action
// needs a row here.
ActionTable EntryActions() {
    return {{"user/gamestart", GameStart},
            {"user/statusmin", StatusMin},
            {"user/status", Status},
            {"user/savename", SaveName},
            {"tutorial/save", SaveTutorial}};
}

}  // namespace localgame
