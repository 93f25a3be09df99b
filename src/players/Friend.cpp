/*
 * Reads another player from the server's answers, which name the same things differently in the
 * main game and in the event, and answers simple questions about her.
 */
#include "players/Friend.h"

#include <algorithm>

#include "core/Const.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"

namespace rosarium {

void Friend::Read(Fields& fields) {
    fields.Optional(NAMED(nickname, introduction, friend_search_code, chara_cd, partner_card_cd));
    fields.Optional(NAMED(sub_partner_card_cd, minigame_point, avatar_point, friend_count, last_login));
    fields.Optional(NAMED(friend_date, request_date, message, greeting_flg, ranking_data));
    fields.Optional("friend_status", status);
    // Tries the other names only while both points are still zero, so values already read are
    // kept.
    if (minigame_point == 0 && avatar_point == 0)
        fields.Optional("minigame_p, avatar_p", minigame_point, avatar_point);

    fields.Optional("friend_nickname, apply_message, event_parameter", nickname, message, event_point);
    fields.Optional(
        NAMED(event_route_cd, main_friend_flg, used_date, friend_card_parameter, next_reset_limit));
}

bool Friend::IsStranger() const {
    // Those who were rejected, in either direction, count as strangers too.
    return status != FriendStatus::Friend && status != FriendStatus::Approval &&
           status != FriendStatus::Applying;
}

int64_t Friend::GetHighestRank() const {
    // The highest rank is the smallest number: 5, 2 and 9 give 2. The empty list is handled first,
    // because min needs at least one element.
    return ranking_data.empty() ? -1 : std::ranges::min(ranking_data, {}, &RankingPlace::rank).rank;
}

std::string Friend::FilterdName() const {
    bool hasNotChosen = chara_cd == Const::StrNoSelectCharaCode1 || chara_cd == Const::StrNoSelectCharaCode2;
    if (hasNotChosen) return Localize("FRIEND_CELL_FILTERD_CHARA_NAME");
    return Masters::Row<CharaMst>(chara_cd).chara_name;
}

}  // namespace rosarium
