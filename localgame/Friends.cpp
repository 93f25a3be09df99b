/*
 * Keeps a player's ties to others and the messages between them, and lends friends' help to event
 * lessons. AskedCircle and AskedCodes turn a request into a circle and the codes it names, and the
 * Circle methods work on that circle's ties and messages. TakeHelp goes straight to the circle of
 * its event and marks helped_at, from which HelpersLeft counts the day's helpers.
 */
#include "localgame/Friends.h"

#include <algorithm>

namespace localgame {

Tie* Circle::Find(const std::string& code) {
    auto found = std::ranges::find(ties, code, &Tie::code);
    return found == ties.end() ? nullptr : &*found;
}

Relation Circle::RelationTo(const std::string& code) {
    Tie* tie = Find(code);
    return tie ? tie->relation : Relation::Stranger;
}

int64_t Circle::CountOf(Relation relation) const {
    return std::ranges::count(ties, relation, &Tie::relation);
}

void Circle::Drop(const std::string& code, int64_t now) {
    std::erase_if(ties, [&](const Tie& tie) { return tie.code == code; });
    // Messages from her that are dated up to an hour ahead go too; those already due and the
    // player's own stay.
    std::erase_if(messages, [&](const FriendMessage& message) {
        return message.code == code && message.IsOnItsWay(now);
    });
}

void Circle::Post(FriendMessage message) {
    constexpr size_t mostMessages = 100;
    // One above the highest id still kept: beside 4 and 7 the new message becomes 8.
    for (const FriendMessage& other : messages) message.id = std::max(message.id, other.id);
    ++message.id;
    // Equal times keep the order of posting. Beyond the limit the front one goes, which is the
    // oldest by time, not by id.
    messages.insert(std::ranges::upper_bound(messages, message.at, {}, &FriendMessage::at), message);
    if (messages.size() > mostMessages) messages.erase(messages.begin());
}

Circle& AskedCircle(Visit& visit) {
    Friends& friends = visit.player.Part<Friends>();
    if (visit.asked["event_cd"].IsNull()) return friends.main;
    // The first request for an event creates its empty circle.
    return friends.events[Event::Asked(visit, Event::Family::Scenario).code];
}

std::vector<std::string> AskedCodes(const Visit& visit) {
    if (auto code = visit.asked.GetAsStringOption("friend_search_code")) return {*code};
    std::vector<std::string> codes;
    for (const Json& row : visit.asked["friend_list"].Elements())
        codes.push_back(row.GetAsString("friend_search_code"));
    if (codes.empty()) throw Refusal{"0101", "ParametersError", "Nobody is named."};
    return codes;
}

bool IsToday(const Visit& visit, int64_t time) { return IsSameDay(time, visit.now); }

int64_t HelpOf(const Profile& helper, const Data& masters) {
    constexpr int64_t aStar = 20;
    // A rarity of 4 gives 80; a card without one counts as 1 and gives 20.
    return aStar * masters.Row("card/mst", "card_cd", helper.partner_card_cd).GetAsLong("rarity", 1);
}

int64_t HelpersLeft(const Visit& visit, const Circle& circle) {
    auto hasHelped = [&](const Tie& tie) { return IsToday(visit, tie.helped_at); };
    return std::max<int64_t>(Friends::helpersADay - std::ranges::count_if(circle.ties, hasHelped), 0);
}

int64_t TakeHelp(Visit& visit, const Event& event, const std::string& code) {
    Circle& circle = visit.player.Part<Friends>().events[event.code];
    // Once this has passed, Find below cannot return null.
    if (circle.RelationTo(code) != Relation::Friend)
        throw Refusal{"3008", "ScenarioEventFriendMinigameError", "She is no friend in this event."};
    Tie& tie = *circle.Find(code);
    if (IsToday(visit, tie.helped_at) || HelpersLeft(visit, circle) == 0)
        throw Refusal{"3009", "ScenarioEventFriendMinigameTakeError", "No more help today."};
    tie.helped_at = visit.now;
    return HelpOf(FindOther(visit, code), visit.masters);
}

}  // namespace localgame
