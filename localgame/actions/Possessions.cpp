/*
 * Answers with lists of what the player owns, adding to all but the plain items a mark that tells
 * whether she has read or seen each one.
 */
#include "localgame/Actions.h"

// The lists of what the player has gained.
namespace localgame {
namespace {

JsonValue ListOwnedItems(Visit& visit) {
    JsonValue::Array rows;
    for (auto& [code, count] : visit.player.items) rows.push_back({{"item_cd", code}, {"item_count", count}});
    return {{"item_list", rows}};
}

// The lists of the albums differ in their keys only.
struct AlbumList {
    // Points to a member of Player rather than to one player's album, so that a single entry in
    // the table below serves whoever is visiting.
    Album Player::* album;
    const char* list;
    const char* code;
    const char* time;
    // The path under which HasSeen looks for the read mark of a code from this album.
    const char* readBy;

    // Makes the struct callable like the plain functions, so it can stand beside them in the
    // table.
    JsonValue operator()(Visit& visit) const {
        JsonValue::Array rows;
        for (const Gained& gained : visit.player.*album) {
            rows.push_back({{code, gained.code},
                            {time, gained.at},
                            {"count", 1},
                            {"read_flg", ToJson(visit.player.HasSeen(readBy, gained.code))}});
        }
        return {{list, rows}};
    }
};

// A letter is named by its place among those that came.
JsonValue ListOwnedLetters(Visit& visit) {
    JsonValue::Array rows;
    int64_t id = 0;
    for (const Gained& letter : visit.player.letters) {
        // Raised before use, so the first letter is number 1. The read marks go by this number
        // too, which is why the order of the letters must not change: without the second of three,
        // the third would become 2 and show the second's mark.
        ++id;
        rows.push_back({{"user_letter_id", id},
                        {"letter_cd", letter.code},
                        {"receipt_date", letter.at},
                        {"read_flg", ToJson(visit.player.HasSeen("letter/read", std::to_string(id)))}});
    }
    return {{"letter_list", rows}};
}

JsonValue ListOwnedStories(Visit& visit) {
    JsonValue::Array rows;
    for (const Gained& story : visit.player.stories) {
        Json row = visit.masters.Row("story/special", "special_story_cd", story.code);
        // The mark is kept under the story's ticket and not under its own code, so the master's
        // row has to be fetched first.
        bool isRead = visit.player.HasSeen("story/readspecial", row.GetAsString("ticket_cd"));
        rows.push_back({{"special_story_cd", story.code}, {"read_flg", ToJson(isRead)}});
    }
    return {{"story_list", rows}};
}

const UserActions possessionActions{
    {"item/list", ListOwnedItems},
    {"letter/list", ListOwnedLetters},
    {"story/listspecial", ListOwnedStories},
    {"card/list", AlbumList{&Player::cards, "cards", "card_cd", "opened_at", "card/read"}},
    {"still/list", AlbumList{&Player::stills, "still_list", "still_cd", "get_time", "still/read"}},
    {"specialvoice/list",
     AlbumList{&Player::voices, "special_voice_list", "special_voice_cd", "get_date", "specialvoice/read"}},
    {"mypageframe/list",
     AlbumList{&Player::frames, "mypageframe_list", "mypageframe_cd", "get_time", "mypageframe/read"}}};

}  // namespace
}  // namespace localgame
