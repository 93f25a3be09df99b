/*
 * Answers three status requests with JSON built from the visit and its player. The whole status
 * starts from the short one and adds profile, love points and room limits, so a field added to
 * ShortStatus shows up in both replies. Each function only builds a value and returns it; the
 * table at the end ties it to its request path.
 */
#include "localgame/Actions.h"

// What nearly every screen asks for. The numbers that are 0 here belong to other subjects, which write them
// with an Addition.
namespace localgame {
namespace {

JsonValue ShortStatus(Visit& visit) {
    const Player& player = visit.player;
    // While the player is still choosing a name, nickname goes out empty, whatever is stored.
    // Tickets and charm are asked of the visit, the other values are taken from the player.
    return {{"tutorial_id", player.tutorial_id},
            {"nickname", player.IsChoosingName() ? "" : player.nickname},
            {"friend_search_code", player.friend_search_code},
            {"birthday", player.birthday},
            {"chara_cd", player.chara_cd},
            {"gold", player.wallet.gold},
            {"point", player.wallet.Gems()},
            {"point_free", player.wallet.point_free},
            {"point_purchased", player.wallet.point_purchased},
            {"stamina_point", player.stamina.value},
            {"remain_tickets", visit.StoryTickets()},
            {"minigame_point", player.wallet.minigame_point},
            {"avatar_point", visit.Charm()},
            {"excellent_count", player.excellent_count},
            {"card_list", ToJson(player.card_list)},
            {"mission_minigame_p_base", 0}};
}

JsonValue WholeStatus(Visit& visit) {
    const Player& player = visit.player;
    // created_at is sent as text, unlike the counts: a stored 86400 becomes "86400". card_cd
    // repeats the centre of the card_list that ShortStatus has already put in.
    return With(ShortStatus(visit), {{"introduction", player.introduction},
                                     {"created_at", std::to_string(player.created_at)},
                                     {"avatar_chara_cd", player.avatar_chara_cd},
                                     {"gacha_point", visit.Holds("gacha_point")},
                                     {"love_p_a", player.love.a},
                                     {"love_p_b", player.love.b},
                                     {"love_p_c", 0},
                                     {"love_p_max", Love::most},
                                     {"room_avatar_max", player.room_avatar_max},
                                     {"room_coordinate_max", player.room_coordinate_max},
                                     {"avatar_count", visit.ClosetCount()},
                                     {"card_cd", player.card_list.center},
                                     {"coordinate_count", 0},
                                     {"friend_count", 0},
                                     {"story_status", 0},
                                     {"mission_list", JsonValue::Array()}});
}

JsonValue CountBadges(Visit& visit) {
    // The keys are sent even at zero, so the reply has the same shape whether or not an Addition
    // fills one in.
    return {{"present", 0}, {"panelmission_present", 0}, {"friend", 0}, {"event", 0}, {"cardshop", 0}};
}

const UserActions statusActions{
    {"user/statusmin", ShortStatus}, {"user/status", WholeStatus}, {"user/badge", CountBadges}};

}  // namespace
}  // namespace localgame
