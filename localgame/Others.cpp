/*
 * Describes players as others see them, finds them by code and ranks them by score. Profiles come
 * from three sources: the visit's others, the generated Crowd, and the player herself through
 * MyProfile. FindOther searches the first two, while Ranking joins the others, any further
 * profiles from the caller and the player, leaving the scoring to the function it is given.
 */
#include "localgame/Others.h"

#include <algorithm>
#include <ctime>

#include "localgame/Calendar.h"
#include "localgame/Visit.h"

namespace localgame {

void Profile::List(FieldList& fields) {
    fields(NAMED(friend_search_code, nickname, introduction, chara_cd, partner_card_cd, sub_partner_card_cd));
    fields(NAMED(avatar_point, minigame_point, friend_count, last_login, zeal, answers));
}

JsonValue Profile::Row() const {
    // The two points appear twice: under their field names from the list, and under the shorter
    // keys added here.
    return With(ToJson(*this), {{"avatar_p", avatar_point}, {"minigame_p", minigame_point}});
}

// Friend count and zeal stay 0 here. The avatar points are her whole charm, clothes included, and
// not just the wallet's part.
Profile MyProfile(const Visit& visit) {
    const Player& player = visit.player;
    return {.friend_search_code = player.friend_search_code,
            .nickname = player.nickname,
            .introduction = player.introduction,
            .chara_cd = player.chara_cd,
            .partner_card_cd = player.deck.partner_card_cd,
            .sub_partner_card_cd = player.deck.sub_partner_card_cd,
            .avatar_point = visit.Charm(),
            .minigame_point = player.wallet.minigame_point,
            .last_login = visit.now};
}

const std::vector<Profile>& Crowd() {
    // Made at the first call and kept for the life of the process, so the last logins stay 1 to
    // 100 hours before that moment.
    static const std::vector<Profile> crowd = [] {
        constexpr const char* moods[] = {"月夜の", "朝露の", "木陰の", "窓辺の", "星屑の",
                                         "春待ち", "雨音の", "夢見る", "白銀の", "黄昏の"};
        constexpr const char* names[] = {"すみれ", "ことり", "こねこ", "りぼん", "あんず",
                                         "しずく", "うさぎ", "かすみ", "みるく", "つばき"};
        constexpr const char* firstCards[] = {"sorei_1", "yorin_1", "raigo_1", "eito_1"};
        std::vector<Profile> all;
        for (int i = 0; i < 100; ++i) {
            all.push_back({.friend_search_code = "CRWD" + std::to_string(23456 + i * 71),
                           .nickname = std::string(moods[i % 10]) + names[(i / 10 + i) % 10],
                           .introduction = "はじめたばかりです。よろしくお願いします。",
                           .chara_cd = std::to_string(i % 4 + 1),
                           .partner_card_cd = firstCards[i % 4],
                           .sub_partner_card_cd = firstCards[(i + 1) % 4],
                           .avatar_point = 40 + i * 7 % 90,
                           .minigame_point = 170 - i * 3 / 2,
                           .last_login = std::time(nullptr) - (i + 1) * secondsAnHour,
                           .zeal = i * 37 % 100 + 1});
        }
        return all;
    }();
    return crowd;
}

std::string AsCode(std::string typed) {
    // Changes the ASCII letters alone and leaves other bytes as they are: "crwd23456" becomes
    // "CRWD23456".
    for (char& sign : typed)
        if (sign >= 'a' && sign <= 'z') sign += 'A' - 'a';
    return typed;
}

// The visit's others come before the crowd if both have the code. The reference leads into one of
// those two lists, not to a copy.
const Profile& FindOther(const Visit& visit, const std::string& searchCode) {
    std::string code = AsCode(searchCode);
    auto found = std::ranges::find(visit.others, code, &Profile::friend_search_code);
    if (found != visit.others.end()) return *found;
    found = std::ranges::find(Crowd(), code, &Profile::friend_search_code);
    if (found == Crowd().end()) throw Refusal{"0115", "FriendSearchCodeError", "Nobody has this code."};
    return *found;
}

std::vector<Ranked> Ranking(const Visit& visit, int64_t myScore,
                            const std::function<int64_t(const Profile&)>& scoreOf,
                            const std::vector<Profile>& more) {
    std::vector<Ranked> ranking;
    for (const Profile& other : visit.others) ranking.push_back({.score = scoreOf(other), .profile = other});
    for (const Profile& other : more) ranking.push_back({.score = scoreOf(other), .profile = other});
    ranking.push_back({.score = myScore, .profile = MyProfile(visit), .isMe = true});
    // Must come before the ranks are given, or those without a score would take places.
    std::erase_if(ranking, [](const Ranked& row) { return row.score <= 0; });
    // The sort is stable and the player was added last, so among equal scores she stands behind
    // the others.
    std::ranges::stable_sort(ranking, std::greater(), &Ranked::score);
    for (size_t i = 0; i < ranking.size(); ++i) {
        bool isTied = i > 0 && ranking[i].score == ranking[i - 1].score;
        // Scores of 90, 70, 70 and 50 get the ranks 1, 2, 2 and 4.
        ranking[i].rank = isTied ? ranking[i - 1].rank : static_cast<int64_t>(i) + 1;
    }
    return ranking;
}

int64_t MyRank(const std::vector<Ranked>& ranking) {
    auto mine = std::ranges::find(ranking, true, &Ranked::isMe);
    return mine == ranking.end() ? -1 : mine->rank;
}

}  // namespace localgame
