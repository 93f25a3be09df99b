#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "localgame/Events.h"

// Whom of the other players she knows: once in the main game, and once more in each scenario event.
namespace localgame {

// The numbers are those of "friend_status".
enum class Relation { Stranger, Friend, Approval, Applying };

struct Tie {
    std::string code;
    Relation relation = Relation::Stranger;
    int64_t since = 0;
    std::string message;  // of the request
    int64_t greeted_at = 0;
    int64_t written_at = 0;
    int64_t helped_at = 0;

    void List(FieldList& fields) {
        fields(NAMED(code, relation, since, message, greeted_at, written_at, helped_at));
    }
};

struct FriendMessage {
    int64_t id = 0;
    std::string code;  // of the other one
    std::string text;
    int64_t at = 0;
    bool mine = false;
    bool greeting = false;

    // A friend reads and answers within the hour. What lies further ahead was written under another clock.
    static constexpr int64_t answerSeconds = secondsAnHour;
    bool IsOnItsWay(int64_t now) const { return !mine && at > now && at <= now + answerSeconds; }

    void List(FieldList& fields) { fields(NAMED(id, code, text, at, mine, greeting)); }
};

struct Circle {
    std::vector<Tie> ties;
    std::vector<FriendMessage> messages;  // the oldest first
    int64_t read_at = 0;

    Tie* Find(const std::string& code);
    Relation RelationTo(const std::string& code);
    int64_t CountOf(Relation relation) const;
    // With what she had still to hear from her.
    void Drop(const std::string& code, int64_t now);
    void Post(FriendMessage message);

    void List(FieldList& fields) { fields(NAMED(ties, messages, read_at)); }
};

struct Friends {
    static constexpr auto key = "friends";
    static constexpr int64_t most = 50;
    static constexpr int64_t mostInEvent = 30;
    static constexpr int64_t helpersADay = 3;

    Circle main;
    std::map<std::string, Circle> events;
    std::set<std::string> blocked;

    void List(FieldList& fields) { fields(NAMED(main, events, blocked)); }
};

// The circle that a request means: with an "event_cd" that event's. Refuses after the event's end.
Circle& AskedCircle(Visit& visit);
// The "friend_search_code" of a request, or those of its "friend_list".
std::vector<std::string> AskedCodes(const Visit& visit);
bool IsToday(const Visit& visit, int64_t time);

// What a friend's card adds to a lesson of the event.
int64_t HelpOf(const Profile& helper, const Data& masters);
int64_t HelpersLeft(const Visit& visit, const Circle& circle);
// Takes an event friend along to a lesson, each once a day, and tells what she adds. Refuses with 3008 or
// 3009.
int64_t TakeHelp(Visit& visit, const Event& event, const std::string& code);

}  // namespace localgame
