/*
 * Stores one running total of touches per route and works out everything else from it: the stage,
 * the touches made in it and whether the route is cleared. SelectTouchRoute sets the route on the
 * event, and CountTouches later adds to the total of that route, so the choice has to come first.
 * TouchProgressOn turns a total into progress, both for the status reply and for deciding which
 * bonuses are reached. Vote events are left alone by the counting and the telling.
 */
#include <algorithm>

#include "localgame/Actions.h"
#include "localgame/Envelope.h"
#include "localgame/Events.h"

// What is the collect event's own: whom she has chosen, and how far she has come through his stages.
namespace localgame {
namespace {

struct Touches {
    static constexpr auto key = "touches";
    std::map<std::string, int64_t> made;  // by route_cd, over all rounds

    void List(FieldList& fields) { fields(NAMED(made)); }
};

// The defaults are what a route without a single touch pattern reports: stage 0, nothing
// remaining, not cleared.
struct TouchProgress {
    int64_t stage_no = 0, made = 0, remaining = 0;
    bool isCleared = false;
};

// After its last stage a route begins anew, and stays cleared.
TouchProgress TouchProgressOn(Visit& visit, const Json& route) {
    // A stage takes one touch for each entry of its pattern_list.
    auto touchesOf = [](const Json& stage) {
        return int64_t(std::ranges::distance(stage["pattern_list"].Elements()));
    };
    int64_t round = 0;
    for (const Json& stage : route["stage_list"].Elements()) round += touchesOf(stage);
    // Without this the remainder below would divide by zero.
    if (round == 0) return {};
    // With stages of 3 and 5 patterns and a total of 12, round is 8 and made is 4. The first stage
    // takes 3, which leaves 1 made and 4 remaining in the second, and the route is cleared because
    // 12 >= 8. A route never touched gets an entry of 0 here.
    int64_t all = visit.player.Part<Touches>().made[route.GetAsString("route_cd")], made = all % round;
    for (const Json& stage : route["stage_list"].Elements()) {
        // The comparison is strict, so a total of exactly 3 in that example already stands at the
        // second stage with 0 made. A stage without patterns is passed over.
        if (made < touchesOf(stage))
            return {stage.GetAsLong("stage_no", 0), made, touchesOf(stage) - made, all >= round};
        made -= touchesOf(stage);
    }
    // Not reached: made is less than round, so one of the stages has returned.
    return {};
}

JsonValue SelectTouchRoute(Visit& visit) {
    Event event = Event::Asked(visit, Event::Family::Items);
    std::string code = visit.asked.GetAsString("route_cd");
    Json route = FindRow(event.row["route_list"], "route_cd", code);
    // Thrown before the event is changed, so a wrong code leaves the earlier choice in place.
    if (route.IsNull()) throw Refusal{"0101", "ParametersError", "The event has no such route."};
    event.hers.route = code;
    event.hers.tutorial_end_flg = true;
    Json line =
        visit.masters.Row("chara/mst", "chara_cd", route.GetAsString("chara_cd"))["select"]["selected_voice"];
    return {{"route_cd", code},
            {"voice_cd", line.GetAsString("voice_cd")},
            {"sheet", line.GetAsString("sheet")},
            {"message_text", line.GetAsString("text")}};
}

void TellTouchRoutes(Visit& visit, JsonValue& reply) {
    Event event = Event::AskedEvenIfOver(visit, Event::Family::Items);
    if (event.IsVote()) return;
    JsonValue::Array routes;
    for (const Json& route : event.row["route_list"].Elements()) {
        TouchProgress progress = TouchProgressOn(visit, route);
        routes.push_back({{"touch_route_cd", route.GetAsString("route_cd")},
                          {"chara_cd", route.GetAsString("chara_cd")},
                          {"stage_no", progress.stage_no},
                          {"touch_count", progress.made},
                          {"clear_flg", progress.isCleared ? 1 : 0}});
        // Only the chosen route sets the remaining count; if none in the list matches, this
        // function leaves that key out.
        if (route.GetAsString("route_cd") == event.hers.route)
            reply["touch_remain_count"] = progress.remaining;
    }
    reply["touch_route_list"] = routes;
}

bool IsTouchBonusReached(Visit& visit, const Event& event, const Json& bonus) {
    std::string type = bonus.GetAsString("bonus_group_type");
    if (type != "touch_chara_clear" && type != "touch_all_chara_clear") return false;
    for (const Json& route : event.row["route_list"].Elements()) {
        bool counts = type == "touch_all_chara_clear" ||
                      route.GetAsString("route_cd") == bonus.GetAsString("touch_route_cd");
        // Totals only have to reach one full round, so a bonus stays reached while she plays later
        // rounds.
        if (counts && !TouchProgressOn(visit, route).isCleared) return false;
    }
    return true;
}

void CountTouches(Visit& visit, JsonValue& reply) {
    Event event = Event::Asked(visit, Event::Family::Items);
    if (event.IsVote()) return;
    // Added before the bonuses are looked at, so the touch that completes a round wins its bonus
    // in the same reply.
    visit.player.Part<Touches>().made[event.hers.route] += visit.asked.GetAsInt("item_count", 0);
    JsonValue::Array won;
    for (const Json& bonus : event.Bonuses()) {
        std::string code = bonus.GetAsString("bonus_cd");
        // Award is asked only for reached bonuses, and its answer decides whether the bonus is
        // listed as won.
        if (IsTouchBonusReached(visit, event, bonus) && event.Award(code, bonus))
            won.push_back({{"touch_bonus_cd", code}});
    }
    reply["collect_modal"]["touch_bonus"] = won;
}

const UserActions touchActions{{"collect/touch/select", SelectTouchRoute}};
const Addition touchRoutes{"collect/user/status", TellTouchRoutes};
const Addition touchBonuses{"collect/item/use", CountTouches};

}  // namespace
}  // namespace localgame
