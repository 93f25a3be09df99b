/*
 * Reports on the running events to screens outside them, and lets items act on an event.
 * Standings, appeals and banners are built from the Event objects and her own state in them. The
 * other half first picks the event that is meant, through FindRunning, and then raises its points
 * or starts a fever on it. It hangs on grants and on the replies of other actions, such as
 * item/use and shop/buyitem, and adds its own fields to those.
 */
#include "localgame/Events.h"

#include <optional>

#include "localgame/Actions.h"
#include "localgame/Envelope.h"
#include "localgame/GainCards.h"

// What events of all families tell the screens outside them, and their banners.
namespace localgame {
namespace {

// --- her standing in all that run ---

JsonValue ScenarioStandingRow(const Event& event) {
    OwnFever own = event.RunningOwnFever("minigame");
    return {{"event_cd", event.code},
            {"entry_at", event.hers.entry_at},
            {"event_parameter", event.hers.points},
            {"event_fever_cd", own.code},
            {"fever_started_at", own.started_at},
            {"fever_ended_at", own.ended_at},
            {"limited_event_flg", 0}};
}

// The row keeps its key in any case; only the text is empty while she has not entered. The number
// is the usual gain, without what her deck adds.
JsonValue GainHint(const Event& event, const std::string& deed, const std::string& how) {
    std::string count = std::to_string(event.GainFor(deed)) + event.row.GetAsString("unit");
    std::string text = how + event.row.GetAsString("collect_item_name") + "が" + count + "もらえます。";
    return {{"message_text", event.IsEntered() ? text : ""}};
}

// Only while her deck has a gain card.
JsonValue GainCardHint(const Event& event, const Deck& deck) {
    // Names the whole gain and not just the extra: a usual 10 with 5 more from the deck is told as
    // 15. The extra by itself decides whether there is a hint at all.
    int64_t usual = event.GainFor("minigame"), more = GainOfDeck(event, deck, usual);
    std::string count = std::to_string(usual + more) + event.row.GetAsString("unit");
    std::string text =
        "特効カードで、" + event.row.GetAsString("collect_item_name") + "が" + count + "もらえます。";
    return {{"message_text", event.IsEntered() && more > 0 ? text : ""}};
}

JsonValue ItemStandingRow(const Event& event, const Deck& deck) {
    JsonValue row{{"event_cd", event.code},
                  {"entry_at", event.hers.entry_at},
                  {"collect_event_parameter", event.Held()},
                  {"vote_event_flg", event.IsVote() ? 1 : 0},
                  {"story", GainHint(event, "story", "物語を読むと、")},
                  {"mission", GainHint(event, "mission", "クリアすると、")},
                  {"minigame", GainHint(event, "minigame", "レッスンで、")},
                  {"minigame_gain", GainCardHint(event, deck)}};
    // The keys are put together from the deed, giving story_fever_cd, minigame_fever_cd and so on,
    // so these names must stay as the screens know them.
    for (std::string deed : {"story", "minigame"}) {
        OwnFever own = event.RunningOwnFever(deed);
        row[deed + "_fever_cd"] = own.code;
        row[deed + "_fever_started_at"] = own.started_at;
        row[deed + "_fever_ended_at"] = own.ended_at;
    }
    return row;
}

JsonValue ListEventStandings(Visit& visit) {
    JsonValue::Array scenario, collect;
    for (const Event& event : Event::Running(visit, Event::Family::Scenario))
        scenario.push_back(ScenarioStandingRow(event));
    for (const Event& event : Event::Running(visit, Event::Family::Items))
        collect.push_back(ItemStandingRow(event, visit.player.deck));
    return {{"scenario", scenario}, {"collect", collect}};
}

// --- appeals and banners ---

Action ListsEventAppeals(Event::Family family, const char* mark) {
    // The outer function runs once, when the table of actions is built, and the lambda at each
    // request. It captures by value because the arguments are gone by then; mark points to a
    // string literal, which lasts.
    return [=](Visit& visit) -> JsonValue {
        JsonValue::Array appeals;
        for (const Event& event : Event::Running(visit, family)) {
            // An appeal is for events she has neither entered nor seen advertised, and it waits
            // until her first day is over. The mark keeps what she has seen in the two families
            // apart.
            if (visit.IsFirstDay() || event.IsEntered() || visit.player.HasSeen(mark, event.code)) continue;
            appeals.push_back(
                {{"event_cd", event.code}, {"modal_title", event.row.GetAsString("appeal_text")}});
        }
        return {{"appeal_list", appeals}};
    };
}

// A banner of the master that names a bonus tells how long that can be won.
JsonValue EventBannerRow(const Event& event, const Json& banner, const char* key) {
    // The seconds left have three meanings: -1 for no limit, 0 for passed, above 0 for still
    // running. With 3600 left, a scenario banner gets limit flag 1 and another banner 0, both with
    // limit_time 3600. At 0 both flags are 1 and limit_time becomes -1, so the expired flag is
    // what tells this from a banner without a limit.
    std::string bonusCode = banner.GetAsString(key);
    int64_t left = -1;
    for (const Json& bonus : event.Bonuses())
        if (bonus.GetAsString(key) == bonusCode) left = event.SecondsLeftFor(bonus);
    bool isOver = left == 0;
    // In the scenario event this flag says that there is a limit, in the others that it has passed.
    bool limitFlag = event.IsScenario() ? left >= 0 : isOver;
    return With(banner, {{"start", event.row["started_at"]},
                         {"end", event.row["ended_at"]},
                         {"is_limit_flg", limitFlag ? 1 : 0},
                         {"is_bonus_expired", isOver ? 1 : 0},
                         {"limit_time", isOver ? -1 : left}});
}

// What she has won needs no advertising any more.
Action ListsEventBanners(Event::Family family) {
    return [=](Visit& visit) -> JsonValue {
        Event event = Event::Asked(visit, family);
        // The families name their bonuses under different keys. The same key serves for the won
        // bonuses here and for the search in EventBannerRow.
        const char* key = event.IsScenario() ? "event_bonus_cd" : "bonus_cd";
        JsonValue::Array banners;
        for (const Json& banner : event.row["banner_list"].Elements())
            if (!event.hers.bonuses.contains(banner.GetAsString(key)))
                banners.push_back(EventBannerRow(event, banner, key));
        return {{"banner_list", banners}};
    };
}

// --- items that act on an event ---

// The one that is meant, or else the first that she has entered.
template <class Test>
std::optional<Event> FindRunning(Visit& visit, Event::Family family, Test&& isMeant) {
    // One pass serves both wishes: a match returns at once, even if a fallback was found before
    // it, and the fallback is used only when the loop ends without one. A match need not be
    // entered unless the test asks for it. Without either, the result is empty.
    std::optional<Event> entered;
    for (const Event& event : Event::Running(visit, family)) {
        if (isMeant(event)) return event;
        if (!entered && event.IsEntered()) entered.emplace(event);
    }
    return entered;
}

// If the request names no running event, this falls back to the first scenario event she has
// entered.
std::optional<Event> NamedScenarioEvent(Visit& visit) {
    return FindRunning(visit, Event::Family::Scenario,
                       [&](const Event& event) { return event.code == visit.asked.GetAsString("event_cd"); });
}

// A second item reaches the next event.
std::optional<Event> ItemEventWithoutFever(Visit& visit, const std::string& deed) {
    // With events A and B entered and a fever on A, this finds B. When both have one, no event
    // passes the test and FindRunning falls back to A.
    return FindRunning(visit, Event::Family::Items, [&](const Event& event) {
        return event.IsEntered() && event.FeverFor(deed).IsNull();
    });
}

// For callers that cannot go on without an event; TellEventBalances merely leaves its field out
// instead.
Event Need(const std::optional<Event>& event) {
    if (event) return *event;
    throw Refusal{"3001", "NotPeriodScenarioEventError", "参加中のイベントがありません。"};
}

void RaiseEventPoints(Visit& visit, const Reward& reward) {
    // Other rewards must get past without calling Need, which would refuse them whenever no
    // scenario event is found.
    if (reward.type == "balance" && reward.code == "event_parameter")
        Need(NamedScenarioEvent(visit)).Gain(reward.count, "アイテムを使いました");
}

// Of the events with an item, the shop shows the first.
void TellEventBalances(Visit& visit, JsonValue& reply) {
    if (auto event = NamedScenarioEvent(visit)) reply["scenario_event_parameter"] = event->hers.points;
    std::vector<Event> running = Event::Running(visit, Event::Family::Items);
    // She need not have entered the event for this, unlike with the fallback for the scenario
    // event above.
    if (!running.empty()) reply["collect_event_parameter"] = running.front().Held();
}

void StartItemFever(Visit& visit, JsonValue& reply) {
    Json item = visit.masters.Row("item/mst", "item_cd", visit.asked.GetAsString("item_cd"));
    // This is called for every item used, so the reply stays untouched for those that start no
    // fever.
    if (!StartsFever(item)) return;
    std::string kind = item.GetAsString("category_type");
    // Several items at once make one longer fever: an effect of 1800 with a count of 2 gives 3600
    // seconds. A request without a count means one item.
    int64_t seconds = item.GetAsLong("item_effect", 0) * visit.asked.GetAsLong("item_count", 1);
    // The kind decides two things: "cfvs" is the one that goes to stories, and "sefv" the one that
    // goes to a scenario event, where the deed is then the minigame. Other kinds give a minigame
    // fever to an event with items.
    std::string deed = kind == "cfvs" ? "story" : "minigame";
    Event event = Need(kind == "sefv" ? NamedScenarioEvent(visit) : ItemEventWithoutFever(visit, deed));
    reply["fever_ended_at"] = event.StartOwnFever(deed, seconds).ended_at;
}

const UserActions eventActions{
    {"user/eventstatus", ListEventStandings},
    {"event/appeal/get", ListsEventAppeals(Event::Family::Scenario, "event/appeal/save")},
    {"collect/appeal/get", ListsEventAppeals(Event::Family::Items, "collect/appeal/save")},
    {"event/banner/list", ListsEventBanners(Event::Family::Scenario)},
    {"collect/banner/list", ListsEventBanners(Event::Family::Items)}};
const OnGrant eventPoints{RaiseEventPoints};
const Addition eventBalancesAfterUse{"item/use", TellEventBalances};
const Addition eventBalancesAfterPurchase{"shop/buyitem", TellEventBalances};
const Addition feverOfItem{"item/use", StartItemFever};
const Addition eventMark{"user/badge", [](Visit& visit, JsonValue& reply) {
                             // A running event of either family is enough, whether she has entered
                             // it or not.
                             reply["event"] =
                                 ToJson(!Event::Running(visit, Event::Family::Scenario).empty() ||
                                        !Event::Running(visit, Event::Family::Items).empty());
                         }};

}  // namespace
}  // namespace localgame
