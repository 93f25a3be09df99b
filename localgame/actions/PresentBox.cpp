/*
 * Answers the requests about what waits in a player's box and what has left it. Presents wait in
 * visit.player.presents and move to a history in PresentBox when they are taken or deleted, while
 * rewards stay in one list and are told apart by received_at. NamedPresents turns the ids of a
 * request into copies, which ReceivePresents and DeletePresents work through one by one.
 * ReceivePresents notes a status for a present that cannot be had and goes on with the rest,
 * whereas ReceiveRewards throws. The badge adds up what the two waiting lists would show.
 */
#include <algorithm>

#include "localgame/Actions.h"

// The present box: presents, which name a row of present/mst, and rewards, which name an item themselves.
namespace localgame {
namespace {

struct BoxedReward {
    int64_t user_reward_id = 0;
    std::string item_cd;
    int64_t item_count = 0;
    std::string description;
    int64_t granted_at = 0;
    int64_t received_at = 0;  // 0: it waits

    void List(FieldList& fields) {
        fields(NAMED(user_reward_id, item_cd, item_count, description, granted_at, received_at));
    }
};

// A present as it was in the box, with when and how it left: "get" or "delete". For a deleted one
// get_present_time is the time of the deletion. MoveToHistory fills this by position, so the order
// of the fields matters there.
struct PastPresent : BoxedPresent {
    int64_t get_present_time = 0;
    std::string history_type = "get";

    void List(FieldList& fields) {
        BoxedPresent::List(fields);
        fields(NAMED(get_present_time, history_type));
    }
};

struct PresentBox {
    static constexpr auto key = "present_box";
    static constexpr size_t longestHistory = 300;

    std::vector<BoxedReward> rewards;
    std::vector<PastPresent> history;  // the newest first

    void List(FieldList& fields) { fields(NAMED(rewards, history)); }
};

std::string TypeOfPresent(const Visit& visit, const BoxedPresent& present) {
    return visit.masters.Find("present/mst")[present.present_item_cd].GetAsString("type");
}

// The presents that a request names, in its order. One that is not in the box has no code.
std::vector<BoxedPresent> NamedPresents(const Visit& visit) {
    std::vector<BoxedPresent> named;
    const auto& boxed = visit.player.presents;
    for (const Json& row : visit.asked["present_list"].Elements()) {
        int64_t id = row.GetAsLong("user_present_id", 0);
        // An id named twice counts once: 7, 7, 9 gives 7 and 9. The results are copies, so a
        // second 7 would still look boxed after the first was moved, and would be granted again.
        if (std::ranges::count(named, id, &BoxedPresent::user_present_id) > 0) continue;
        auto found = std::ranges::find(boxed, id, &BoxedPresent::user_present_id);
        // An unknown id is kept with nothing but the id, so that WhyNotReceived can answer it with
        // 1302.
        named.push_back(found == boxed.end() ? BoxedPresent{id} : *found);
    }
    return named;
}

// `present` must not refer into the box itself, since the erase would invalidate it before it is
// copied into the history. The loops pass elements of NamedPresents, which are copies.
void MoveToHistory(Visit& visit, const BoxedPresent& present, const char* how) {
    std::erase_if(visit.player.presents,
                  [&](auto& boxed) { return boxed.user_present_id == present.user_present_id; });
    auto& history = visit.player.Part<PresentBox>().history;
    history.insert(history.begin(), {present, visit.now, how});
    // One entry goes in at a time, so dropping one is enough: the 301st pushes out the oldest.
    if (history.size() > PresentBox::longestHistory) history.pop_back();
}

// An avatar with notcount_flg 1 takes no room. Otherwise its whole count must fit, and the closet
// may become exactly full: with 98 of 100 places used, 2 fit and 3 do not.
bool FitsIntoCloset(const Visit& visit, const Reward& avatar) {
    Json row = visit.masters.Row("avatar/mst", "avatar_item_cd", avatar.code);
    return row.GetAsInt("notcount_flg", 0) == 1 ||
           visit.ClosetCount() + avatar.count <= visit.player.room_avatar_max;
}

// The status that says why she cannot have it; null when she can.
const char* WhyNotReceived(const Visit& visit, const BoxedPresent& present) {
    if (present.present_item_cd.empty()) return "1302";
    if (TypeOfPresent(visit, present) != visit.asked.GetAsString("present_type")) return "1303";
    if (!IsWithin(visit.now, 0, present.accept_limit)) return "1304";
    // The present is only the wrapping, so the closet is checked against what is inside.
    Reward content = Unwrapped(Reward::Present(present.present_item_cd), visit.masters);
    return content.type == "avatar" && !FitsIntoCloset(visit, content) ? "1020" : nullptr;
}

JsonValue ReceivePresents(Visit& visit) {
    bool onlyLimited = visit.asked.GetAsString("receive_type") == "limit";
    std::set<std::string> errors;
    std::map<std::string, int64_t> received;
    for (const BoxedPresent& present : NamedPresents(visit)) {
        // With "limit", a present without a time limit stays in the box and adds no error.
        if (onlyLimited && present.accept_limit == 0) continue;
        // Asked for each present in turn, after the earlier ones were granted, so the closet is
        // counted anew every time.
        if (const char* status = WhyNotReceived(visit, present)) {
            errors.insert(status);
            continue;
        }
        MoveToHistory(visit, present, "get");
        visit.Grant(Reward::Present(present.present_item_cd));
        ++received[present.present_item_cd];
    }
    // One success makes the status true, even beside errors. Two presents of code A and one past
    // its limit give true, the single error 1304 and a count of 2 for A; it counts presents, not
    // the items inside.
    return {{"status", ToJson(!received.empty())},
            {"error_cds", ToJson(errors)},
            {"receive_count", ToJson(received)}};
}

JsonValue DeletePresents(Visit& visit) {
    for (const BoxedPresent& present : NamedPresents(visit)) {
        if (!present.present_item_cd.empty()) MoveToHistory(visit, present, "delete");
    }
    return Done();
}

JsonValue ListPastPresents(Visit& visit) {
    std::string type = visit.asked.GetAsString("present_type");
    // A copy, so that filtering by type leaves the kept history whole. An empty type lets
    // everything through.
    std::vector<PastPresent> history = visit.player.Part<PresentBox>().history;
    std::erase_if(history, [&](auto& past) { return !type.empty() && TypeOfPresent(visit, past) != type; });
    return {{"present_history_list", ToJson(history)}};
}

std::vector<BoxedReward> BoxedRewards(Visit& visit, bool received) {
    std::vector<BoxedReward> rewards = visit.player.Part<PresentBox>().rewards;
    // Drops those whose state differs from the one asked for; this too works on a copy.
    std::erase_if(rewards, [&](const BoxedReward& reward) { return (reward.received_at != 0) != received; });
    return rewards;
}

JsonValue ListWaitingRewards(Visit& visit) { return {{"reward_list", ToJson(BoxedRewards(visit, false))}}; }
JsonValue ListPastRewards(Visit& visit) {
    return {{"reward_history_list", ToJson(BoxedRewards(visit, true))}};
}

JsonValue ReceiveRewards(Visit& visit) {
    auto& rewards = visit.player.Part<PresentBox>().rewards;
    JsonValue::Array received;
    for (const Json& row : visit.asked["reward_list"].Elements()) {
        auto reward =
            std::ranges::find(rewards, row.GetAsLong("user_reward_id", 0), &BoxedReward::user_reward_id);
        // An id that is not in the list gets the same refusal as one already received. A reward
        // named twice in one request is refused at its second row, because the first has set
        // received_at.
        if (reward == rewards.end() || reward->received_at != 0)
            throw Refusal{"3301", "RewardAlreadyReceivedError", "この報酬は受け取り済みです。"};
        reward->received_at = visit.now;
        visit.Grant(Reward::Item(reward->item_cd, reward->item_count));
        received.push_back({{"user_reward_id", reward->user_reward_id}});
    }
    return {{"receive_result", received}};
}

std::vector<BoxedPresent> WaitingPresents(const Visit& visit) {
    std::vector<BoxedPresent> waiting = visit.player.presents;
    // A present outside its time is only hidden here and in the badge; it stays in the player's
    // box.
    std::erase_if(waiting, [&](auto& present) { return !IsWithin(visit.now, 0, present.accept_limit); });
    return waiting;
}

JsonValue ListWaitingPresents(Visit& visit) { return {{"present_list", ToJson(WaitingPresents(visit))}}; }

void AddPresentBadge(Visit& visit, JsonValue& reply) {
    reply["present"] = ToJson(WaitingPresents(visit).size() + BoxedRewards(visit, false).size());
}

const UserActions presentBoxActions{
    {"present/list", ListWaitingPresents}, {"present/receive", ReceivePresents},
    {"present/delete", DeletePresents},    {"present/history", ListPastPresents},
    {"reward/list", ListWaitingRewards},   {"reward/receive", ReceiveRewards},
    {"reward/history", ListPastRewards}};
const Addition presentBadge{"user/badge", AddPresentBadge};

}  // namespace
}  // namespace localgame
