#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "localgame/FieldList.h"

// The thirty who play beside her: rows of players/others.json, which never change.
namespace localgame {

struct Visit;

// A player as others see her.
struct Profile {
    std::string friend_search_code;
    std::string nickname;
    std::string introduction;
    std::string chara_cd;
    std::string partner_card_cd;
    std::string sub_partner_card_cd;
    int64_t avatar_point = 0;
    int64_t minigame_point = 0;
    int64_t friend_count = 0;
    int64_t last_login = 0;
    int64_t zeal = 0;     // 1 to 100, no two alike: what her scores in events and rankings are made from
    bool answers = true;  // false: requests, greetings and messages to her stay open

    // With the keys that lists of players share, both spellings of the points among them.
    JsonValue Row() const;
    void List(FieldList& fields);
};

struct Ranked {
    int64_t rank = 0;  // from 1; equal scores share one
    int64_t score = 0;
    Profile profile;
    bool isMe = false;
};

Profile MyProfile(const Visit& visit);
// A hundred more, who have hardly played. They fill the pages of the month's ranking, and are met nowhere
// else.
const std::vector<Profile>& Crowd();
// A code as it is kept, however she has typed it.
std::string AsCode(std::string typed);
// Refuses a code that nobody has with 0115.
const Profile& FindOther(const Visit& visit, const std::string& searchCode);
// The others and the player, the best first; who has no score has no rank.
std::vector<Ranked> Ranking(const Visit& visit, int64_t myScore,
                            const std::function<int64_t(const Profile&)>& scoreOf,
                            const std::vector<Profile>& more = {});
// -1 when she is not in it.
int64_t MyRank(const std::vector<Ranked>& ranking);

}  // namespace localgame
