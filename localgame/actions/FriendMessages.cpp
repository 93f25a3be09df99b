/*
 * Handles greetings and letters between her and her friends, and the reading and deleting of them.
 * AskedCircle decides which circle a request means, so the main game and the event share the
 * handlers. Sending stores her message and, for a player who answers, at once a reply dated in the
 * future; listing hides that reply until its time comes. The stamps greeted_at and written_at on
 * the tie limit what a day can bring.
 */
#include "localgame/Actions.h"
#include "localgame/Friends.h"
#include "localgame/Texts.h"

// Greetings and messages. In the main game each brings gold, once a day for a friend.
namespace localgame::friend_messages {
namespace {

void EarnGold(Visit& visit) {
    constexpr int64_t oneGreetAddGold = 20;
    visit.Grant(Reward::Balance("gold", oneGreetAddGold));
}

constexpr const char* greeting = "ごきげんよう！　今日もよい一日を。";

// To what is written while her answer is on its way that one is enough.
void LetHerAnswer(Visit& visit, Circle& circle, const std::string& code, bool wasGreeted) {
    constexpr const char* lines[]{"お便りうれしいです！　またお話ししましょうね。",
                                  "ちょうど読んでいたところです。続き、どきどきしますね。",
                                  "ありがとう！　今度お部屋にも遊びに行きますね。"};
    // An answer of the same kind that has not arrived yet blocks another, so three letters in a
    // row get one reply. A greeting and a letter are told apart and can each have an answer
    // pending.
    auto isAnswer = [&](const FriendMessage& message) {
        return message.code == code && message.greeting == wasGreeted && message.IsOnItsWay(visit.now);
    };
    if (!FindOther(visit, code).answers || std::ranges::any_of(circle.messages, isAnswer)) return;
    // The line follows from the number of messages in the circle, her own new one included: with 7
    // stored, 7 % 3 = 1 picks the second line.
    circle.Post({.code = code,
                 .text = wasGreeted ? greeting : lines[circle.messages.size() % std::size(lines)],
                 .at = visit.now + FriendMessage::answerSeconds,
                 .greeting = wasGreeted});
}

JsonValue Greet(Visit& visit) {
    Circle& circle = AskedCircle(visit);
    int64_t before = visit.Holds("gold");
    for (const std::string& code : AskedCodes(visit)) {
        // This check must come first, because the tie that Find returns is dereferenced right
        // after it.
        if (circle.RelationTo(code) != Relation::Friend)
            throw Refusal{"0305", "NotFriendError", "She is no friend."};
        // std::exchange stores the new time and hands back the old one for the test. A code named
        // twice in one request is therefore refused at its second turn.
        if (IsToday(visit, std::exchange(circle.Find(code)->greeted_at, visit.now)))
            throw Refusal{"0306", "TodaySocialError", "She was greeted today."};
        circle.Post({.code = code, .text = greeting, .at = visit.now, .mine = true, .greeting = true});
        LetHerAnswer(visit, circle, code, true);
        // Paid per friend: greeting three adds 3 * 20 = 60 gold.
        EarnGold(visit);
        visit.Count("greet");
    }
    return {{"before_gold", before}, {"after_gold", visit.Holds("gold")}};
}

JsonValue Write(Visit& visit) {
    Circle& circle = AskedCircle(visit);
    // A letter goes to one friend, the first code named.
    std::string code = AskedCodes(visit).front();
    std::string text = visit.asked.GetAsString("message");
    CheckText(text, {.most = 100}, visit.masters);
    if (circle.RelationTo(code) != Relation::Friend)
        throw Refusal{"0321", "UserFriendDataError", "She is no friend."};

    circle.Post({.code = code, .text = text, .at = visit.now, .mine = true});
    LetHerAnswer(visit, circle, code, false);
    int64_t before = visit.Holds("gold");
    // Later letters on the same day are still sent but earn nothing. The handler also serves the
    // event, where "event_cd" is set and no gold is given.
    bool isFirstToday = !IsToday(visit, std::exchange(circle.Find(code)->written_at, visit.now));
    if (isFirstToday && visit.asked["event_cd"].IsNull()) EarnGold(visit);
    return {{"before_gold", before}, {"after_gold", visit.Holds("gold")}};
}

JsonValue ListMessages(Visit& visit) {
    enum SenderType { FromFriend, FromHer, FromOther };
    Circle& circle = AskedCircle(visit);
    bool wantsHers = visit.asked.GetAsLong("message_key", 0) == 1;
    bool masksGreetings = visit.asked.GetAsLong("greeting_mask_flg", 0) == 1;
    // Opening the list marks what has arrived as read. Answers still under way have a later time
    // and stay unread.
    circle.read_at = visit.now;

    JsonValue::Array rows;
    // Runs from the back of the stored messages to the front. Her own are included only when
    // "message_key" is 1, and then beside the received ones, not in place of them.
    for (auto message = circle.messages.rbegin(); message != circle.messages.rend(); ++message) {
        if ((message->mine && !wantsHers) || (message->greeting && masksGreetings)) continue;
        if (!message->mine && message->at > visit.now) continue;
        const Profile& other = FindOther(visit, message->code);
        bool isFriend = circle.RelationTo(message->code) == Relation::Friend;
        rows.push_back(
            {{"user_social_id", message->id},
             {"scenario_event_user_social_id", message->id},
             {"nickname", other.nickname},
             {"friend_search_code", message->code},
             {"chara_cd", other.chara_cd},
             {"message_text", message->text},
             {"send_date", message->at},
             {"sender_type", ToJson(message->mine ? FromHer : (isFriend ? FromFriend : FromOther))},
             {"greeting_flg", ToJson(message->greeting)}});
    }
    return {{"message_list", rows}};
}

JsonValue DeleteMessages(Visit& visit) {
    std::set<int64_t> ids;
    // The main game and the event name the id differently; the second name is the fallback for the
    // first.
    for (const Json& row : visit.asked["message_list"].Elements())
        ids.insert(row.GetAsLong("user_social_id", row.GetAsLong("scenario_event_user_social_id", 0)));
    auto isNamed = [&](const FriendMessage& message) { return ids.contains(message.id); };
    // Refused only when nothing matched; ids that are unknown among others that are found are
    // passed over.
    if (std::erase_if(AskedCircle(visit).messages, isNamed) == 0)
        throw Refusal{"0106", "NotMessageIdError", "There is no such message."};
    return Done();
}

const UserActions friendMessageActions{{"friend/greet", Greet},
                                       {"friendmessage/send", Write},
                                       {"friendmessage/list", ListMessages},
                                       {"friendmessage/delete", DeleteMessages},
                                       {"event/friendmessage/send", Write},
                                       {"event/friendmessage/list", ListMessages},
                                       {"event/friendmessage/delete", DeleteMessages}};

}  // namespace
}  // namespace localgame::friend_messages
