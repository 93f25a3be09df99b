#pragma once

#include <algorithm>
#include <any>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "localgame/Calendar.h"
#include "localgame/Dice.h"
#include "localgame/FieldList.h"
#include "localgame/Refilling.h"

// What the server knows of one player. Fields that the client reads bear the names that it reads them by.
namespace localgame {

struct Wallet {
    int64_t gold = 0;
    int64_t point_free = 0;  // gems
    int64_t point_purchased = 0;
    int64_t gacha_point = 0;  // medals, but for those in the item box: ask Visit::Holds
    int64_t over4_medal = 0;
    int64_t over5_medal = 0;
    int64_t minigame_point = 0;
    int64_t avatar_point = 0;  // charm beyond that of her clothes

    int64_t Gems() const { return point_free + point_purchased; }
    void List(FieldList& fields) {
        fields(NAMED(gold, point_free, point_purchased, gacha_point, over4_medal, over5_medal));
        fields(NAMED(minigame_point, avatar_point));
    }
};

// With the present partner.
struct Love {
    static constexpr int64_t most = 100;  // the last gift may go beyond it

    int64_t a = 0;
    int64_t b = 0;

    void List(FieldList& fields) { fields(NAMED(a, b)); }
};

// A card, still, letter, voice, frame or special story.
struct Gained {
    std::string code;
    int64_t at = 0;

    void List(FieldList& fields) { fields(NAMED(code, at)); }
};

// In the order in which they came.
using Album = std::vector<Gained>;
inline bool Has(const Album& album, const std::string& code) {
    return std::ranges::find(album, code, &Gained::code) != album.end();
}

struct AvatarPlace {
    double x = 0;
    double y = 0;
    double z = 0;
    double angle = 0;
    bool reverse_flg = false;

    void List(FieldList& fields) { fields(NAMED(x, y, z, angle, reverse_flg)); }
};

struct OwnedAvatar {
    int64_t user_item_id = 0;  // a player's file may leave it out
    std::string avatar_item_cd;
    bool equip_flg = false;
    bool favorite_flg = false;
    bool animation_flg = false;
    int64_t created_at = 0;
    AvatarPlace coordinate;

    void List(FieldList& fields) {
        fields(NAMED(user_item_id, avatar_item_cd, equip_flg, favorite_flg, animation_flg, created_at));
        fields(NAMED(coordinate));
    }
};

struct BoxedPresent {
    int64_t user_present_id = 0;  // a player's file may leave it out
    std::string present_item_cd;
    int64_t add_present_time = 0;
    int64_t accept_limit = 0;  // 0: it waits for ever

    void List(FieldList& fields) {
        fields(NAMED(user_present_id, present_item_cd, add_present_time, accept_limit));
    }
};

struct HomeCards {
    std::string left;
    std::string center;
    std::string right;

    void List(FieldList& fields) { fields(NAMED(left, center, right)); }
};

struct Deck {
    std::string partner_card_cd;
    std::string sub_partner_card_cd;

    void List(FieldList& fields) { fields(NAMED(partner_card_cd, sub_partner_card_cd)); }
};

// A value: whoever changes a copy leaves the original as it was. Balances and possessions are read here, and
// changed through the ledger (Visit.h).
class Player {
  public:
    explicit Player(const Json& stored);
    JsonValue Stored() const;

    std::string friend_search_code;
    std::string nickname;
    std::string introduction;
    std::string birthday;    // "MMDD", or empty
    int64_t created_at = 0;  // 0 until her first start

    int64_t tutorial_id = 1;
    std::string next_chapter_cd;  // of the prologue
    std::string next_ticket_cd;

    std::string chara_cd;  // her partner
    std::string avatar_chara_cd;
    Love love;
    HomeCards card_list;
    Deck deck;
    std::string mypageframe_cd;

    Wallet wallet;
    Refilling<100, 3 * secondsAMinute> stamina;
    int64_t told_stamina = stamina.full;      // by the last reply that named it: her buttons go by that
    Refilling<5, 2 * secondsAnHour> tickets;  // the free ones; others are items
    int64_t excellent_count = 0;
    int64_t room_avatar_max = 0;
    int64_t room_coordinate_max = 0;

    std::map<std::string, int64_t> items;  // by item_cd; none that is used up
    Album cards, stills, letters, voices, frames, stories;
    std::vector<OwnedAvatar> avatars;
    std::vector<BoxedPresent> presents;

    std::map<std::string, int64_t> counts;              // the sums of Visit::Count
    std::map<std::string, std::set<std::string>> seen;  // codes, by the action that marks them
    Dice dice;

    // Until the prologue has begun she can still take back the name that she has sent.
    bool IsChoosingName() const { return tutorial_id == 1; }
    // HasSeen("news/read", "12"): the table of such actions is in Marks.cpp.
    bool HasSeen(const std::string& action, const std::string& code) const;
    // For rows that the client names by a number; none comes twice.
    int64_t NewId() { return ++_lastId; }

    // What one subject keeps of her: a struct with a field list, and the `key` under which it is stored.
    //     struct Draws {
    //         static constexpr auto key = "gacha";
    //         int64_t count = 0;
    //         void List(FieldList& fields) { fields(NAMED(count)); }
    //     };
    //     ++player.Part<Draws>().count;
    template <Listed T>
    T& Part() {
        auto [part, isNew] = _parts.try_emplace(T::key);
        if (isNew) {
            part->second = {FromJson<T>(_stored[T::key]),
                            [](const std::any& value) { return ToJson(std::any_cast<const T&>(value)); }};
        }
        return std::any_cast<T&>(part->second.value);
    }

    void List(FieldList& fields);

  private:
    struct OpenPart {
        std::any value;
        JsonValue (*write)(const std::any&) = nullptr;
    };
    void NumberRows();

    int64_t _lastId = 0;
    Json _stored;  // has the parts that nobody has asked for
    std::map<std::string, OpenPart> _parts;
};

}  // namespace localgame
