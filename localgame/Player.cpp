/*
 * Loads a player from stored JSON and writes her back. Both ways go through List, so a field that
 * is missing there is neither read nor saved. The constructor loads first and then numbers the
 * rows that came without an id.
 */
#include "localgame/Player.h"

namespace localgame {

Player::Player(const Json& stored) : _stored(stored) {
    Load(stored, *this);
    NumberRows();
}

void Player::List(FieldList& fields) {
    fields(NAMED(friend_search_code, nickname, introduction, birthday, created_at));
    fields(NAMED(tutorial_id, next_chapter_cd, next_ticket_cd));
    fields(NAMED(chara_cd, avatar_chara_cd, love, card_list, deck, mypageframe_cd));
    fields(
        NAMED(wallet, stamina, told_stamina, tickets, excellent_count, room_avatar_max, room_coordinate_max));
    fields(NAMED(items, cards, stills, letters, voices, frames, stories, avatars, presents));
    fields(NAMED(counts, seen, dice));
    fields("last_id", _lastId);
}

JsonValue Player::Stored() const {
    // Starts from what was loaded, so parts that nobody opened survive; opened ones are written
    // over it last.
    JsonValue stored(_stored);
    FieldList fields(stored);
    const_cast<Player&>(*this).List(fields);  // a list that writes only looks at its members
    for (auto& [key, part] : _parts) stored[key] = part.write(part.value);
    return stored;
}

bool Player::HasSeen(const std::string& action, const std::string& code) const {
    // Looks with find, as operator[] would add an empty entry.
    auto marks = seen.find(action);
    return marks != seen.end() && marks->second.contains(code);
}

// Several files give a player her rows, and none of them knows which numbers the others took.
void Player::NumberRows() {
    std::vector<int64_t*> ids;
    for (OwnedAvatar& avatar : avatars) ids.push_back(&avatar.user_item_id);
    for (BoxedPresent& present : presents) ids.push_back(&present.user_present_id);
    // All given ids are read before any is handed out: with a last id of 5 and rows 0 and 7, the
    // first becomes 8, not a second 7 later on.
    for (int64_t* id : ids) _lastId = std::max(_lastId, *id);
    for (int64_t* id : ids)
        if (*id == 0) *id = NewId();
}

}  // namespace localgame
