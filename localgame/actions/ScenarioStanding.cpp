/*
 * Reports where she stands in a scenario event: her entry, route, points, fever, votes and the
 * history of her points. The actions that only read take the event with AskedEvenIfOver, while
 * entering takes it with Asked. Several fields of the status go out as plain zeros here and are
 * overwritten by an Addition on the same path, so a change of their names or types has to be made
 * on both sides.
 */
#include "localgame/Actions.h"
#include "localgame/Events.h"

// Entering a scenario event, and where she stands in it. Her way through its stories and her friends there
// are other subjects, which write their part of status and badge with an Addition.
namespace localgame {
namespace {

JsonValue ScenarioVotes(const Event& event) {
    JsonValue::Array rows;
    for (const Json& chara : event.row["vote_chara_list"].Elements()) {
        std::string code = chara.GetAsString("vote_chara_cd");
        // The date belongs to her standing in the event as a whole, so it is the same in each row.
        rows.push_back({{"vote_chara_cd", code},
                        {"vote_parameter", event.VotesFor(code)},
                        {"parameter_updated_date", event.hers.updated_at}});
    }
    return rows;
}

JsonValue ScenarioStatus(Visit& visit) {
    Event event = Event::AskedEvenIfOver(visit, Event::Family::Scenario);
    Json partner = FindRow(event.row["event_chara"], "event_route_cd", event.hers.route);
    Json fever = event.FeverFor("minigame");
    // The fever of the event and her own can overlap, and the later end counts. With ends at 1000
    // and 1300 and now at 1100, fever_time is 200; when both are over, the lower bound of 0 keeps
    // it from going negative. fever_cd names the event's fever alone.
    int64_t feverEnd =
        std::max(fever.GetAsLong("fever_ended_at", 0), event.RunningOwnFever("minigame").ended_at);
    // story_status, route_type and clear_count as written here are what she gets before choosing a
    // route, since TellScenarioWay then leaves the reply alone.
    return With(event.RankFields(), {{"entry_flg", event.IsEntered() ? 1 : 0},
                                     {"chara_cd", partner.GetAsString("chara_cd")},
                                     {"event_chara_cd", partner.GetAsString("event_chara_cd")},
                                     {"event_route_cd", event.hers.route},
                                     {"user_status", event.hers.route.empty() ? 0 : 1},
                                     {"story_status", "0"},
                                     {"route_type", "0"},
                                     {"fever_cd", fever.GetAsString("event_fever_cd")},
                                     {"fever_time", std::max<int64_t>(feverEnd - visit.now, 0)},
                                     {"event_p", event.hers.points},
                                     {"friend_count", 0},
                                     {"friend_count_max", 0},
                                     {"clear_count", 0},
                                     {"max_clear_count", ToJson(event.row["end_name_list"].Size())},
                                     {"stamina_point", visit.Holds("stamina_p")},
                                     {"vote_parameter", event.hers.used},
                                     {"vote_chara_list", ScenarioVotes(event)}});
}

JsonValue EnterScenario(Visit& visit) {
    Event::Asked(visit, Event::Family::Scenario).Enter();
    return Done();
}

JsonValue ScenarioBadge(Visit& visit) {
    Event::AskedEvenIfOver(visit, Event::Family::Scenario);
    return {{"friend", 0}, {"message", 0}};
}

JsonValue ScenarioHistory(Visit& visit) {
    Event event = Event::AskedEvenIfOver(visit, Event::Family::Scenario);
    JsonValue::Array rows;
    for (const EventChange& change : event.NewestChanges()) {
        // held is the balance after the change, so the one before it is held - count. A change of
        // -30 that left 70 goes out as param 30, from 100, to 70; the client can tell gain from
        // loss by the last two alone.
        rows.push_back({{"history_date", change.at},
                        {"history_param", std::abs(change.count)},
                        {"vote_chara_cd", change.vote_chara_cd},
                        {"history_from", change.held - change.count},
                        {"history_to", change.held}});
    }
    return {{"history", rows}};
}

const UserActions scenarioStandingActions{{"event/user/status", ScenarioStatus},
                                          {"event/user/entry", EnterScenario},
                                          {"event/user/badge", ScenarioBadge},
                                          {"event/parameter/history", ScenarioHistory}};

}  // namespace
}  // namespace localgame
