/*
 * Changes the ties between her and other players. In a circle a tie moves from a request, sent or
 * received, to friendship, or is dropped; the handlers check the present relation before each step
 * and refuse one that does not fit. AskedCircle picks the main circle or the event's, which is why
 * most handlers are registered under two names. Blocking stands above the circles: one list holds
 * for all of them.
 */
#include "localgame/Actions.h"
#include "localgame/Friends.h"
#include "localgame/Texts.h"

// Asking, accepting, parting and blocking; each action serves the main game and the event.
namespace localgame::friend_ties {
namespace {

// "event_cd" in the request selects the limit, as the main circle and an event's circle have
// different ones. Only friends count, not open requests.
bool IsFull(const Visit& visit, const Circle& circle) {
    bool isInEvent = !visit.asked["event_cd"].IsNull();
    return circle.CountOf(Relation::Friend) >= (isInEvent ? Friends::mostInEvent : Friends::most);
}

void RequestOne(Visit& visit, const Json& request) {
    Circle& circle = AskedCircle(visit);
    const Profile& other = FindOther(visit, request.GetAsString("friend_search_code"));
    // From here on the code is taken from the profile found, not from the request, so the tie is
    // stored under the profile's own spelling.
    const std::string& code = other.friend_search_code;
    std::string message = request.GetAsString("message");
    CheckText(message, {.most = 100}, visit.masters);
    if (visit.player.Part<Friends>().blocked.contains(code))
        throw Refusal{"0301", "BlacklistUserError", "She is blocked."};
    if (circle.Find(code)) throw Refusal{"0321", "UserFriendDataError", "They know each other already."};
    if (IsFull(visit, circle)) throw Refusal{"0312", "UsesrFriendMaxMeError", "No more friends."};

    // Players who answer accept at once, so the tie starts as a friendship; with others it waits
    // as Applying.
    Relation relation = other.answers ? Relation::Friend : Relation::Applying;
    circle.ties.push_back({.code = code, .relation = relation, .since = visit.now, .message = message});
}

JsonValue Request(Visit& visit) {
    // The request comes either as the first element of "friend_list" or as members of the request
    // itself.
    RequestOne(visit, visit.asked["friend_list"].IsArray() ? visit.asked["friend_list"][0] : visit.asked);
    return Done();
}

Tie& RequestOf(Circle& circle, const std::string& code) {
    if (circle.RelationTo(code) != Relation::Approval)
        throw Refusal{"0307", "NotFriendInviteError", "She has not asked."};
    return *circle.Find(code);
}

JsonValue Approve(Visit& visit) {
    Circle& circle = AskedCircle(visit);
    for (const std::string& code : AskedCodes(visit)) {
        // Asked anew for each code, since every approval takes a place: with one place left, the
        // second code is refused.
        if (IsFull(visit, circle)) throw Refusal{"0314", "UsesrFriendMaxMeSingleError", "No more friends."};
        // Replaces the whole tie, so the message sent with the request goes and "since" becomes
        // the day of the friendship.
        RequestOf(circle, code) = {.code = code, .relation = Relation::Friend, .since = visit.now};
    }
    return Done();
}

JsonValue Refuse(Visit& visit) {
    Circle& circle = AskedCircle(visit);
    for (const std::string& code : AskedCodes(visit)) {
        // Called for its refusal alone; the tie it returns is not needed.
        RequestOf(circle, code);
        circle.Drop(code, visit.now);
    }
    return Done();
}

JsonValue Withdraw(Visit& visit) {
    Circle& circle = AskedCircle(visit);
    for (const std::string& code : AskedCodes(visit)) {
        Relation relation = circle.RelationTo(code);
        // Tested apart from the other relations so that she learns the request was accepted in the
        // meantime.
        if (relation == Relation::Friend)
            throw Refusal{"0323", "CancelErrorByFriendAlready", "She has accepted."};
        if (relation != Relation::Applying)
            throw Refusal{"0308", "NotFriendApplyError", "She was not asked."};
        circle.Drop(code, visit.now);
    }
    return Done();
}

JsonValue Release(Visit& visit) {
    Circle& circle = AskedCircle(visit);
    for (const std::string& code : AskedCodes(visit)) {
        if (circle.RelationTo(code) != Relation::Friend)
            throw Refusal{"0305", "NotFriendError", "She is no friend."};
        circle.Drop(code, visit.now);
    }
    return Done();
}

// The event has one action for both.
JsonValue WithdrawOrRelease(Visit& visit) {
    // The presence of "self_friend_status_key" marks a withdrawal; its value is not looked at.
    return visit.asked["self_friend_status_key"].IsNull() ? Release(visit) : Withdraw(visit);
}

JsonValue Block(Visit& visit) {
    Friends& friends = visit.player.Part<Friends>();
    for (const std::string& code : AskedCodes(visit)) {
        if (!friends.blocked.insert(FindOther(visit, code).friend_search_code).second)
            throw Refusal{"0301", "BlacklistUserError", "She is blocked already."};
        // A block ends the tie in the main game and in every event. Unblock only takes the code
        // off the list, so old ties do not come back and she has to ask again.
        friends.main.Drop(code, visit.now);
        for (auto& [event, circle] : friends.events) circle.Drop(code, visit.now);
    }
    return Done();
}

JsonValue Unblock(Visit& visit) {
    for (const std::string& code : AskedCodes(visit)) {
        if (!visit.player.Part<Friends>().blocked.erase(code))
            throw Refusal{"0309", "NotMatchFriendStatusError", "She is not blocked."};
    }
    return Done();
}

const UserActions friendTieActions{{"friend/request", Request},  {"event/friend/request", Request},
                                   {"friend/approval", Approve}, {"event/friend/approval", Approve},
                                   {"friend/refuse", Refuse},    {"event/friend/refuse", Refuse},
                                   {"friend/cancel", Withdraw},  {"event/friend/cancel", WithdrawOrRelease},
                                   {"friend/delete", Release},   {"blacklist/add", Block},
                                   {"blacklist/delete", Unblock}};

}  // namespace
}  // namespace localgame::friend_ties
