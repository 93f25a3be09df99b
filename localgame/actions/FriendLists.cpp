/*
 * Builds the replies that show other players, for the main circle of friends and for the separate
 * circle of each event. A request is first resolved to a circle and a relation; the matching ties
 * are then looked up as profiles and turned into rows by MainRow or EventRow. Suggestions come
 * from Strangers instead, which leaves out those she is tied to or has blocked. The additions at
 * the end put counts and badges into the replies of other actions, reading the same Friends part
 * of the player.
 */
#include "localgame/Actions.h"
#include "localgame/Friends.h"

// What she sees of other players: lists, searches, profiles, and the numbers on badges.
namespace localgame::friend_lists {
namespace {

constexpr size_t mostRecommended = 10;

// The player's one Friends part, by reference, so the circles reached through it are the stored
// ones and not copies.
Friends& FriendsOf(Visit& visit) { return visit.player.Part<Friends>(); }

// Of "friend_key"; the event's friend top sends none.
Relation AskedRelation(const Visit& visit) {
    // The range check has to stand before the cast, which would turn another number into a
    // Relation without complaint. A missing key counts as 1.
    int64_t key = visit.asked.GetAsLong("friend_key", 1);
    if (key < 1 || key > 3) throw Refusal{"0311", "FriendKeyError", "There is no such list."};
    return Relation(key);
}

// Those whom she could ask, in another order each day.
std::vector<Profile> Strangers(Visit& visit, Circle& circle) {
    std::vector<Profile> strangers = visit.others;
    // A tie of whatever relation rules a player out, so pending requests are not suggested again.
    // Only the given circle is asked: a main friend can still turn up as a stranger to an event's
    // circle.
    std::erase_if(strangers, [&](const Profile& other) {
        const std::string& code = other.friend_search_code;
        return circle.Find(code) || FriendsOf(visit).blocked.contains(code);
    });
    // The shift is the day number modulo the list's length: with 7 strangers on day 20000 it is 1,
    // and the second comes first. The check for an empty list also keeps the modulo from dividing
    // by zero.
    if (!strangers.empty())
        std::ranges::rotate(strangers, strangers.begin() + DayNumber(visit.now) % std::ssize(strangers));
    return strangers;
}

// --- the main game ---

JsonValue MainRow(Visit& visit, const Profile& other) {
    // A player without a tie gets the defaults of Tie, so the row has the same members for
    // strangers as for friends. "friend_date" is filled only for a friend, while "request_date"
    // gives the tie's time in each case.
    Tie* found = FriendsOf(visit).main.Find(other.friend_search_code);
    Tie tie = found ? *found : Tie();
    bool isFriend = tie.relation == Relation::Friend;
    return With(other.Row(), {{"friend_status", ToJson(tie.relation)},
                              {"friend_flg", ToJson(isFriend)},
                              {"friend_date", isFriend ? tie.since : 0},
                              {"request_date", tie.since},
                              {"message", tie.message},
                              {"greeting_flg", ToJson(IsToday(visit, tie.greeted_at))},
                              {"message_flg", ToJson(IsToday(visit, tie.written_at))}});
}

JsonValue ListFriends(Visit& visit) {
    constexpr int64_t recommended = 4;
    Circle& circle = FriendsOf(visit).main;
    JsonValue::Array rows;
    // Key 4 asks for recommendations and must be caught before AskedRelation, which refuses
    // whatever lies outside 1 to 3.
    if (visit.asked.GetAsLong("friend_key", 0) == recommended) {
        for (const Profile& other : Strangers(visit, circle))
            if (rows.size() < mostRecommended) rows.push_back(MainRow(visit, other));
        return {{"friend_list", rows}};
    }
    Relation relation = AskedRelation(visit);
    for (const Tie& tie : circle.ties)
        if (tie.relation == relation) rows.push_back(MainRow(visit, FindOther(visit, tie.code)));
    return {{"friend_list", rows}};
}

JsonValue RankingPlaces(Visit& visit, const std::string& code) {
    JsonValue::Array places;
    for (auto [category, score] :
         {std::pair{"avatar", &Profile::avatar_point}, std::pair{"minigame", &Profile::minigame_point}}) {
        // The pointer to member picks the score, so one loop serves both categories: her own score
        // is read through it, and mem_fn passes the same choice on to Ranking. A code that is not
        // in a ranking gets no row for it.
        for (const Ranked& row : Ranking(visit, MyProfile(visit).*score, std::mem_fn(score))) {
            if (row.profile.friend_search_code == code)
                places.push_back({{"category_type", category}, {"period_type", "total"}, {"rank", row.rank}});
        }
    }
    return places;
}

JsonValue ShowPlayer(Visit& visit) {
    std::string asked = visit.asked.GetAsString("friend_search_code", visit.player.friend_search_code),
                code = AsCode(asked);
    // Without a code in the request the default is her own, so she is shown herself. Otherwise the
    // code must be among the visit's others or the crowd before anything is looked up.
    bool isMe = asked == visit.player.friend_search_code;
    auto isAmong = [&](auto& group) {
        return std::ranges::count(group, code, &Profile::friend_search_code) > 0;
    };
    if (!isMe && !isAmong(visit.others) && !isAmong(Crowd()))
        throw Refusal{"0321", "UserFriendDataError", "Nobody has this code."};

    // A local copy, so that her current number of friends can be written into it for this reply
    // alone.
    Profile profile = isMe ? MyProfile(visit) : FindOther(visit, code);
    if (isMe) profile.friend_count = FriendsOf(visit).main.CountOf(Relation::Friend);
    return With(MainRow(visit, profile),
                {{"avatar_chara_cd", profile.chara_cd}, {"ranking_data", RankingPlaces(visit, code)}});
}

JsonValue ListBlocked(Visit& visit) {
    JsonValue::Array rows;
    for (const std::string& code : FriendsOf(visit).blocked) rows.push_back(FindOther(visit, code).Row());
    return {{"black_list", rows}};
}

// --- the scenario event ---

JsonValue EventRow(Visit& visit, const Event& event, const Profile& other) {
    const std::string& code = other.friend_search_code;
    Circle& circle = FriendsOf(visit).events[event.code];
    Tie* found = circle.Find(code);
    Tie tie = found ? *found : Tie();
    // Stays 0 for a player who is not in the event's ranking.
    int64_t points = 0;
    for (const Ranked& row : event.Ranking())
        if (row.profile.friend_search_code == code) points = row.score;
    Json partner = FindRow(event.row["event_chara"], "chara_cd", other.chara_cd);
    // A helper rests when used today, or when she has no helpers left for the day, even if this
    // one was not used. Only then does "next_reset_limit" give the time remaining until the coming
    // midnight; otherwise it is 0.
    bool rests = IsToday(visit, tie.helped_at) || HelpersLeft(visit, circle) == 0;

    return With(other.Row(),
                {{"friend_nickname", other.nickname},
                 {"friend_status", ToJson(tie.relation)},
                 {"friend_date", tie.since},
                 {"apply_message", tie.message},
                 {"event_parameter", points},
                 {"event_route_cd", partner.GetAsString("event_route_cd")},
                 {"max_friend_count", Friends::mostInEvent},
                 {"main_friend_flg", ToJson(FriendsOf(visit).main.RelationTo(code) == Relation::Friend)},
                 {"used_date", tie.helped_at},
                 {"friend_card_parameter", HelpOf(other, visit.masters)},
                 {"next_reset_limit", rests ? Midnight(visit.now, 1) - visit.now : 0}});
}

JsonValue ListEventFriends(Visit& visit) {
    Event event = Event::Asked(visit, Event::Family::Scenario);
    Circle& circle = AskedCircle(visit);
    Relation relation = AskedRelation(visit);
    JsonValue::Array rows;
    for (const Tie& tie : circle.ties)
        if (tie.relation == relation) rows.push_back(EventRow(visit, event, FindOther(visit, tie.code)));
    // The counts cover the entire circle, whichever relation the rows were filtered by.
    return {{"friend_apply_count", circle.CountOf(Relation::Applying)},
            {"friend_minigame_enable_count", HelpersLeft(visit, circle)},
            {"friend_list", rows}};
}

JsonValue SearchEventFriends(Visit& visit) {
    Event event = Event::Asked(visit, Event::Family::Scenario);
    // Here "friend_key" is no relation: 2 asks for her friends from the main game who are not yet
    // in the event's circle, and other values ask for the rest.
    bool wantsMainFriends = visit.asked.GetAsLong("friend_key", 1) == 2;
    JsonValue::Array rows;
    for (const Profile& other : Strangers(visit, AskedCircle(visit))) {
        bool isMainFriend = FriendsOf(visit).main.RelationTo(other.friend_search_code) == Relation::Friend;
        // Main friends are listed without a limit; the others stop at ten rows.
        if (isMainFriend == wantsMainFriends && (isMainFriend || rows.size() < mostRecommended))
            rows.push_back(EventRow(visit, event, other));
    }
    return {{"friend_list", rows}};
}

JsonValue ShowEventPlayer(Visit& visit) {
    Event event = Event::AskedEvenIfOver(visit, Event::Family::Scenario);
    const Profile& other = FindOther(visit, visit.asked.GetAsString("friend_search_code"));
    return With(EventRow(visit, event, other), {{"avatar_chara_cd", other.chara_cd}});
}

// --- in the replies of others ---

void AddFriendCount(Visit& visit, JsonValue& reply) {
    reply["friend_count"] = FriendsOf(visit).main.CountOf(Relation::Friend);
}

// Counts the requests that wait for her answer, not the ones she has sent.
void AddRequestCount(Visit& visit, JsonValue& reply) {
    reply["friend"] = FriendsOf(visit).main.CountOf(Relation::Approval);
}

void AddEventFriendCount(Visit& visit, JsonValue& reply) {
    Circle& circle = FriendsOf(visit).events[visit.asked.GetAsString("event_cd")];
    reply["friend_count"] = circle.CountOf(Relation::Friend);
    reply["friend_count_max"] = Friends::mostInEvent;
}

void AddEventBadge(Visit& visit, JsonValue& reply) {
    Circle& circle = visit.player.Part<Friends>().events[visit.asked.GetAsString("event_cd")];
    // Answers are stored ahead of time with a later "at", so one still on its way must not light
    // the badge. Listing the messages moves read_at up to that moment, and an answer that arrives
    // afterwards counts as unread again.
    auto isUnread = [&](const FriendMessage& message) {
        return !message.mine && message.at > circle.read_at && message.at <= visit.now;
    };
    reply["friend"] = circle.CountOf(Relation::Approval);
    reply["message"] = ToJson(std::ranges::any_of(circle.messages, isUnread));
}

const UserActions friendListActions{{"friend/list", ListFriends},
                                    {"friend/status", ShowPlayer},
                                    {"blacklist/list", ListBlocked},
                                    {"event/friend/list", ListEventFriends},
                                    {"event/friend/search", SearchEventFriends},
                                    {"event/friend/status", ShowEventPlayer}};
// These extend replies that other actions produce, whereas the table above answers requests
// itself.
const Addition friendCount{"user/status", AddFriendCount};
const Addition friendBadge{"user/badge", AddRequestCount};
const Addition eventFriendCount{"event/user/status", AddEventFriendCount};
const Addition eventFriendBadge{"event/user/badge", AddEventBadge};

}  // namespace
}  // namespace localgame::friend_lists
