/*
 * Moves items into and out of the events of the Items family and tells the screens about it.
 * Deeds, grants and the first look of a day feed the events; a use takes items away and then
 * awards the bonuses whose counts the new total has reached. The steps share the state in
 * event.hers: the total used drives the bonuses, and untold gains wait there until a toast tells
 * them or the status screen clears them. Subjects with more to say about a use or a status fill in
 * the fields that are left empty here.
 */
#include "localgame/Actions.h"
#include "localgame/Calendar.h"
#include "localgame/Envelope.h"
#include "localgame/Events.h"
#include "localgame/GainCards.h"

// Gathering and spending the items of collect and vote events. What a touch or a vote does beyond that is
// written by its own subject with an Addition.
namespace localgame {
namespace {

// --- gathering ---

void GatherEventItems(Visit& visit, const std::string& deed, int64_t times) {
    // Translates the name of a counted deed into the source under which an event lists its gain,
    // and the text for that gain. The two names can differ, as with "read" and "story". A deed
    // that is not in the table earns nothing.
    static const struct {
        const char *deed, *source, *text;
    } sources[] = {{"read", "story", "物語を読みました"},
                   {"mission", "mission", "ミッションをクリアしました"},
                   {"end", "end", "結末を迎えました"},
                   {"minigame", "minigame", "レッスンをしました"}};
    for (auto& [counted, source, text] : sources) {
        if (deed != counted) continue;
        for (Event& event : Event::Running(visit, Event::Family::Items)) {
            int64_t each = event.GainFor(source);
            // The extra of the deck is worked out from the gain of one lesson and added before
            // multiplying. With a usual gain of 10, an extra of 5 and 3 times, she gets (10 + 5) *
            // 3 = 45.
            if (deed == "minigame") each += GainOfDeck(event, visit.player.deck, each);
            if (event.IsEntered()) event.Gain(each * times, text);
        }
    }
}

// However she gets the item, it is in her history.
void NoteEventItems(Visit& visit, const Reward& reward) {
    // This runs for grants of every type, so whatever is not an item has to leave first. The code
    // is then compared with each running event, since several may run at once.
    if (reward.type != "item") return;
    for (Event& event : Event::Running(visit, Event::Family::Items)) {
        if (reward.code == event.row.GetAsString("item_cd")) event.Note(reward.count, "受け取りました");
    }
}

void GiveTodaysLoginItems(Visit& visit, Event& event) {
    // The exchange stores today's midnight and hands back the day stored before, so asking and
    // marking are one step. A second call on the same day finds the two equal and gives nothing.
    if (std::exchange(event.hers.last_login_day, Midnight(visit.now)) != Midnight(visit.now))
        event.Gain(event.GainFor("login"), "ログインしました");
}

// A toast has room for one event: the others are told at the next asking.
JsonValue TellEventGains(Visit& visit) {
    std::vector<Event> running = Event::Running(visit, Event::Family::Items);
    // This is a loop of its own because the next one returns at the first event with news. Joined
    // together, the events behind that one would miss their login items in this call.
    for (Event& event : running) {
        if (event.IsEntered()) GiveTodaysLoginItems(visit, event);
    }
    constexpr size_t lines = 2;
    for (Event& event : running) {
        std::vector<UntoldGain> untold = std::exchange(event.hers.untold_gains, {});
        if (untold.empty()) continue;
        JsonValue::Array gains;
        // Takes the last two gains in their order: of 5 the loop starts at 5 - 2 = 3 and tells
        // numbers 3 and 4, of 1 it starts at 0. The exchange above has emptied the whole list, so
        // older gains beyond the two are not told later.
        for (size_t i = untold.size() - std::min(untold.size(), lines); i < untold.size(); ++i) {
            std::string line =
                untold[i].text + "　+" + std::to_string(untold[i].count) + event.row.GetAsString("unit");
            gains.push_back({{"acquisition_text", line}});
        }
        return {{"event_cd", event.code}, {"item_cd", event.row["item_cd"]}, {"acquisition_list", gains}};
    }
    return {{"event_cd", ""}, {"item_cd", ""}, {"acquisition_list", JsonValue::Array()}};
}

// --- spending ---

std::vector<Json> CollectionBonuses(const Event& event) {
    return event.row["bonus_list"]["collection_bonus"].Elements();
}

// The count at which a collection bonus is won next; 0 when it has been won for good.
int64_t NextCountOf(const Event& event, const Json& bonus, int64_t used) {
    int64_t count = bonus.GetAsLong("collect_item_count", 0);
    // A bonus without the overflow flag is won once. At the very count it is already behind her,
    // so used == count gives 0.
    if (bonus.GetAsInt("over_flow_flg", 0) != 1) return used < count ? count : 0;
    int64_t step = std::max<int64_t>(event.row.GetAsLong("collect_item_coefficient", 0), 1);
    int64_t from = event.row.GetAsLong("collect_item_overflow_count", 0);
    // The result is greater than used, which lets the loop in AwardCollectionBonuses move on. With
    // from = 100 and step = 50, 80 used gives 150, and 150 used gives 200. The step is at least 1,
    // so the division cannot be by zero.
    return from + (std::max<int64_t>(used - from, 0) / step + 1) * step;
}

// Each time that a count is reached; a repeated bonus is named once.
JsonValue AwardCollectionBonuses(Event& event, int64_t usedBefore) {
    JsonValue::Array won;
    for (const Json& bonus : CollectionBonuses(event)) {
        std::string code = bonus.GetAsString("collect_bonus_cd");
        bool isWon = false;
        // Walks through the counts passed by this use. With repeats every 50 from 100 on and a
        // total going from 120 to 210, it awards at 150 and 200 and stops at 250. The count is
        // part of the award's code, so that each repetition is an award of its own.
        for (int64_t at = NextCountOf(event, bonus, usedBefore); at > 0 && at <= event.hers.used;
             at = NextCountOf(event, bonus, at))
            isWon |= event.Award(code + "@" + std::to_string(at), bonus);
        if (isWon) won.push_back({{"collect_bonus_cd", code}});
    }
    return won;
}

// Those that take a number of items used before a day of their own.
JsonValue AwardEarlyBonuses(Event& event) {
    JsonValue::Array won;
    for (const Json& bonus : event.Bonuses()) {
        std::string code = bonus.GetAsString("bonus_cd");
        // More than 0 seconds must be left: 0 means that the day has passed, and below 0 that the
        // bonus has no such day. The whole total counts here, not just this use.
        bool isReached =
            event.SecondsLeftFor(bonus) > 0 && event.hers.used >= bonus.GetAsLong("collect_item_count", 0);
        if (isReached && event.Award(code, bonus)) won.push_back({{"bonus_cd", code}});
    }
    return won;
}

JsonValue UseEventItems(Visit& visit) {
    Event event = Event::Asked(visit, Event::Family::Items);
    std::string him = visit.asked.GetAsString("vote_chara_cd");
    // A use without a name is allowed, but a name that is given must be on the event's list before
    // anything is spent.
    if (!him.empty() && FindRow(event.row["vote_chara_list"], "vote_chara_cd", him).IsNull())
        throw Refusal{"0101", "ParametersError", "Nobody of that code stands for election."};
    // Must be read before Use, because the collection bonuses are found between the old total and
    // the new one.
    int64_t usedBefore = event.hers.used;
    // The request counts units, not items: 3 units of 10 items each take 30.
    int64_t count = visit.asked.GetAsInt("item_count", 0) * event.row.GetAsLong("use_unit_count", 1);
    event.Use(count, event.row.GetAsString("use_action") + "に使いました", him);
    return {{"collect_modal",
             {{"collection_bonus_list", AwardCollectionBonuses(event, usedBefore)},
              {"bonus_list", AwardEarlyBonuses(event)},
              {"touch_bonus", JsonValue::Array()},
              {"vote_bonus", JsonValue::Array()}}}};
}

// --- where she stands ---

JsonValue::Object NextCollectionBonus(const Event& event) {
    // Goes by the order of the master and not by nearness: the first bonus that can still be won
    // is named. With 80 used and its count at 100, the screen is told 20. A repeated bonus has a
    // next count at any total, so nothing behind it is reached.
    for (const Json& bonus : CollectionBonuses(event)) {
        int64_t next = NextCountOf(event, bonus, event.hers.used);
        if (next == 0) continue;
        return {{"collect_bonus_cd", bonus["collect_bonus_cd"]},
                {"next_collect_count", next - event.hers.used}};
    }
    return {{"collect_bonus_cd", ""}, {"next_collect_count", 0}};
}

JsonValue::Object VoteFields(const Event& event) {
    JsonValue::Array votes;
    for (const Json& chara : event.row["vote_chara_list"].Elements()) {
        std::string code = chara.GetAsString("vote_chara_cd");
        votes.push_back({{"vote_chara_cd", code},
                         {"vote_count", event.VotesFor(code)},
                         {"parameter_updated_date", event.hers.updated_at}});
    }
    return {{"mypage_select_chara_cd", event.hers.route}, {"vote_chara_list", votes}};
}

// Whoever looks in takes part, and has something to spend at once. What she sees there is no news any more.
JsonValue EventItemStatus(Visit& visit) {
    Event event = Event::AskedEvenIfOver(visit, Event::Family::Items);
    // The event may be over here, and then she can look but no longer enter.
    if (event.IsRunning() && !event.IsEntered()) {
        event.Enter();
        GiveTodaysLoginItems(visit, event);
    }
    // Comes after the login items, so that a gain made just now is not told again by the toast.
    event.hers.untold_gains.clear();
    JsonValue status = With(event.RankFields(), {{"tutorial_end_flg", event.hers.tutorial_end_flg ? 1 : 0},
                                                 {"total_get_collect_count", event.hers.used + event.Held()},
                                                 {"total_collect_count", event.hers.used},
                                                 {"voice_cd", ""}});
    status = With(status, NextCollectionBonus(event));
    if (event.IsVote()) return With(status, VoteFields(event));
    return With(status, {{"touch_select_route_cd", event.hers.route},
                         {"touch_remain_count", 0},
                         {"touch_route_list", JsonValue::Array()}});
}

JsonValue EventItemHistory(Visit& visit) {
    Event event = Event::AskedEvenIfOver(visit, Event::Family::Items);
    JsonValue::Array rows;
    for (const EventChange& change : event.NewestChanges()) {
        // A change holds the amounts after it happened, so those before are worked back. Spending
        // 30 has count -30; with used at 100 afterwards, the total before was 70. A gain leaves
        // the total used as it was, hence the min with 0.
        rows.push_back({{"history_type", change.count > 0 ? 1 : 2},
                        {"history_text", change.text},
                        {"history_date", change.at},
                        {"history_count", change.count},
                        {"history_from", change.held - change.count},
                        {"history_to", change.held},
                        {"total_count_before", change.used + std::min<int64_t>(change.count, 0)},
                        {"total_count_after", change.used}});
    }
    return {{"history_count", ToJson(rows.size())}, {"history", rows}};
}

JsonValue ListEarlyBonuses(Visit& visit) {
    enum { Available = 1, EarnedAndReceived = 3, Expired = 4 };
    Event event = Event::AskedEvenIfOver(visit, Event::Family::Items);
    JsonValue::Array rows;
    for (const Json& bonus : event.Bonuses()) {
        int64_t left = event.SecondsLeftFor(bonus);
        if (left < 0) continue;
        std::string code = bonus.GetAsString("bonus_cd");
        // Being won is asked first, so a bonus she has earned keeps that status after its time has
        // run out.
        int status = event.hers.bonuses.contains(code) ? EarnedAndReceived : left > 0 ? Available : Expired;
        rows.push_back({{"bonus_cd", code}, {"status", status}, {"limit", left}});
    }
    return {{"early_bonus_list", rows}};
}

const UserActions eventItemActions{{"collect/user/status", EventItemStatus},
                                   {"collect/item/info", TellEventGains},
                                   {"collect/item/use", UseEventItems},
                                   {"collect/item/history", EventItemHistory},
                                   {"collect/bonus/earlylist", ListEarlyBonuses}};
const OnCount eventItemsForDeeds{GatherEventItems};
const OnGrant eventItemsInHistory{NoteEventItems};

}  // namespace
}  // namespace localgame
