/*
 * Leads her through the stories of a scenario event: choosing a route, reading tickets, clearing
 * missions, taking a branch at the fork and reaching an end, with the bonuses, epilogues and votes
 * around it. Most actions build a ScenarioReader, which joins the event with her saved way and
 * works out the current chapter, ticket and mission from it. The actions change the saved values,
 * and the reader's next answers follow them at once, so it matters whether something is asked
 * before or after a change. The Additions at the end bring the same state into the status, deck
 * and shop replies.
 */
#include <algorithm>

#include "localgame/Actions.h"
#include "localgame/Events.h"
#include "localgame/actions/ScenarioWays.h"

// Her way through the stories of a scenario event, and what it earns her. A chapter of the master lists its
// "tickets"; a mission stands before the ticket of its order_no, or behind the last one.
namespace localgame {
namespace {

// Thrown before her chapter, ticket or ending is changed, so a refused request leaves her where
// she was.
Refusal NotOnHerWay(const std::string& what) {
    return {"0101", "ParametersError", what + " is not open to her."};
}

// The event is held by value, but way refers into the player's own data: writing to it changes
// what is saved. Nothing is cached, so Ticket() asked after ++way.ticket gives the next one.
struct ScenarioReader {
    explicit ScenarioReader(Visit& visit)
        : ScenarioReader(visit, Event::Asked(visit, Event::Family::Scenario)) {}
    // The first look at an event creates a way at chapter 1, ticket 1. The reference stays good
    // when ways of other events are added, as a std::map does not move its elements.
    ScenarioReader(Visit& visit, Event of)
        : event(std::move(of)), way(visit.player.Part<ScenarioWays>().ways[event.code]) {}

    Json Story() const { return FindRow(event.row["story_list"], "event_route_cd", event.hers.route); }

    // The number alone does not settle the chapter, because the branches may use the same one.
    // Before the fork way.ending is empty, so a chapter has to have an empty route_type to match.
    Json Chapter() const {
        for (const Json& chapter : Story()["chapter_list"].Elements()) {
            if (chapter.GetAsLong("story_num", 0) == way.chapter &&
                chapter.GetAsString("route_type") == way.ending)
                return chapter;
        }
        return {};
    }

    // way.ticket counts from 1. In a chapter of five tickets, 6 gives the empty code, which the
    // other methods take as read through.
    std::string Ticket() const {
        std::vector<Json> tickets = Chapter()["tickets"].Elements();
        if (way.ticket > int64_t(tickets.size())) return "";
        return tickets[way.ticket - 1].As<std::string>().GetOrElse("");
    }

    // The one that stands in her way.
    Json Mission() const {
        // order_no 3 stops her before the third ticket; in a chapter of five, 6 stands behind the
        // last. Clearing a mission does not move way.ticket, it just stops matching here, so two
        // with the same order_no come up one after the other.
        for (const Json& mission : Chapter()["mission"].Elements()) {
            bool isCleared = way.missions.contains(mission.GetAsString("mission_cd"));
            if (mission.GetAsLong("order_no", 0) == way.ticket && !isCleared) return mission;
        }
        return {};
    }

    // This asks about the pending mission, so it turns false as soon as the fork's mission is
    // among the cleared ones.
    bool IsAtFork() const { return Mission().GetAsString("mission_type") == "117"; }
    bool MayRead(const std::string& ticket) const {
        // An empty code has to be refused first: behind the last ticket Ticket() is empty too, and
        // the two would match.
        return !ticket.empty() && ticket == Ticket() && Mission().IsNull();
    }

    // At a fork each ending has its own column, such as route_b_parameter. At other missions the
    // ending makes no difference, and comp_terms holds for all three. A missing column asks for 0
    // points.
    int64_t Required(const std::string& ending) const {
        const char* list = IsAtFork() ? "event_route_mission" : "event_parameter_mission";
        Json row = FindRow(event.row[list], "mission_cd", Mission().GetAsString("mission_cd"));
        return row.GetAsLong(IsAtFork() ? "route_" + ending + "_parameter" : "comp_terms", 0);
    }

    // The key has to be put together just as EndScenarioRoute writes it.
    bool HasReached(const std::string& route, const std::string& ending) const {
        return way.ends.contains(route + "/" + ending);
    }

    bool HasEndWith(const std::string& eventChara) const {
        std::string route =
            FindRow(event.row["event_chara"], "event_chara_cd", eventChara).GetAsString("event_route_cd");
        return HasReached(route, "a") || HasReached(route, "b") || HasReached(route, "c");
    }

    // The numbers run on across the fork: choosing an ending in chapter 3 leads to chapter 4 of
    // that ending.
    void TurnChapter() {
        ++way.chapter;
        way.ticket = 1;
    }

    // The codes of those that are due and that she did not have.
    JsonValue::Array Award(const std::function<bool(const std::string& type, const Json& bonus)>& isDue) {
        JsonValue::Array won;
        for (const Json& bonus : event.Bonuses()) {
            std::string code = bonus.GetAsString("event_bonus_cd");
            // isDue is asked first, because event.Award does the awarding and must not run for a
            // bonus that is not due.
            if (isDue(bonus.GetAsString("bonus_type"), bonus) && event.Award(code, bonus))
                won.push_back(code);
        }
        return won;
    }

    // Has to stay declared before way. Members are initialised in this order, and way is looked up
    // by event.code.
    Event event;
    ScenarioWay& way;
};

// --- her route ---

JsonValue ChangeScenarioRoute(Visit& visit) {
    ScenarioReader her(visit);
    std::string route = visit.asked.GetAsString("event_route_cd");
    if (!her.event.IsEntered() || FindRow(her.event.row["story_list"], "event_route_cd", route).IsNull())
        throw NotOnHerWay(route);

    // Ends outlive a change of route, since the clear count and the third ending build on them;
    // chapter, ticket, ending and missions start over. Choosing the same route while it is
    // unfinished keeps her place. The comparison needs the old route, so it comes before the
    // assignment below.
    if (route != her.event.hers.route || her.way.is_ended) her.way = {.ends = her.way.ends};
    her.event.hers.route = route;
    return {{"bonus_list", her.Award([](const std::string& type, const Json&) { return type == "eb"; })}};
}

JsonValue VisitScenarioMypage(Visit& visit) {
    ScenarioReader her(visit);
    return {{"bonus_list", her.Award([&](const std::string& type, const Json& bonus) {
                 bool isForLove = type.starts_with('p') && type.ends_with('k');
                 // A threshold is due from its own value upwards: at 800 points, bonuses from 500
                 // and from 700 are both awarded in one visit if she had neither.
                 return isForLove && her.event.hers.points >= bonus.GetAsLong("from", 0);
             })}};
}

void TellScenarioWay(Visit& visit, JsonValue& reply) {
    enum { Normal = 1, AtMission, PreEnding, PostEnding };
    ScenarioReader her(visit, Event::AskedEvenIfOver(visit, Event::Family::Scenario));
    const ScenarioWay& way = her.way;
    if (her.event.hers.route.empty()) return;

    bool isBranched = !way.ending.empty();
    int beforeFork = her.Mission().IsNull() ? Normal : AtMission;
    // The furthest state wins. A mission met on a branch is therefore sent as PreEnding, not as
    // AtMission.
    reply["user_status"] = way.is_ended ? int(PostEnding) : isBranched ? int(PreEnding) : beforeFork;
    // Before the fork a chapter counts once its first ticket is read: chapter 3 sends 2 at ticket
    // 1, and 3 from ticket 2 on. On a branch the chapter is sent as it is, even at ticket 1.
    reply["story_status"] = std::to_string(way.ticket == 1 && !isBranched ? way.chapter - 1 : way.chapter);
    reply["route_type"] = std::string(isBranched ? way.ending : "0");
    reply["clear_count"] = int64_t(way.ends.size());
}

void TellLoveMissionReached(Visit& visit, JsonValue& reply) {
    bool isReached = false;
    for (const Event& event : Event::Running(visit, Event::Family::Scenario)) {
        ScenarioReader her(visit, event);
        // One running event is enough. Forks are left out although they ask for points as well,
        // and since comp_terms does not depend on the ending, the letter passed here has no
        // effect.
        isReached |= !her.Mission().IsNull() && !her.IsAtFork() && event.hers.points >= her.Required("b");
    }
    reply["is_clear_parameter_mission"] = isReached ? 1 : 0;
}

// --- reading ---

JsonValue ListScenarioStory(Visit& visit) {
    ScenarioReader her(visit);
    JsonValue::Array cleared;
    // These ends come from all her ways through the event, while clear_mission_list below holds
    // the missions of the present way.
    for (const Json& end : her.event.row["end_name_list"].Elements()) {
        if (!her.HasReached(end.GetAsString("event_route_cd"), end.GetAsString("route_type"))) continue;
        cleared.push_back({{"event_chara_cd", end["event_chara_cd"]},
                           {"event_route_cd", end["event_route_cd"]},
                           {"route", end["route_type"]}});
    }
    JsonValue reply{
        {"chara_cd", her.Chapter().GetAsString("chara_cd")},
        {"ticket_no", her.way.ticket},
        {"ticket_cd", her.Ticket()},
        {"mission_cd", her.Mission().GetAsString("mission_cd")},
        {"clear_chara_list", cleared},
        {"clear_mission_list", JsonValue::Array(her.way.missions.begin(), her.way.missions.end())}};
    // The flags may be asked for a route other than hers; without one in the request, hers is
    // taken.
    std::string route = visit.asked.GetAsString("event_route_cd", her.event.hers.route);
    for (std::string ending : {"a", "b", "c"})
        reply["clear_" + ending + "1_flg"] = her.HasReached(route, ending) ? 1 : 0;
    return reply;
}

JsonValue NextScenarioTicket(Visit& visit) {
    ScenarioReader her(visit);
    return {{"ticket_cd", her.Ticket()},
            {"mission_cd", her.Mission().GetAsString("mission_cd")},
            {"mission_group_cd", her.Mission().GetAsString("mission_type")},
            {"required_a_parameter", her.Required("a")},
            {"required_b_parameter", her.Required("b")},
            {"required_c_parameter", her.Required("c")},
            {"next_chapter_order_no", her.way.chapter}};
}

// Uses the same test as CompleteScenarioTicket, so the answer here matches what completing the
// ticket would accept.
JsonValue ValidateScenarioTicket(Visit& visit) {
    return {{"readable_flg", ScenarioReader(visit).MayRead(visit.asked.GetAsString("ticket_cd")) ? 1 : 0}};
}

JsonValue::Object EndScenarioRoute(Visit& visit, ScenarioReader& her) {
    const std::string him = her.Story().GetAsString("event_chara_cd"), ending = her.way.ending;
    // Has to be asked before the end is inserted below, or it would be false every time. An
    // earlier end with him counts whatever its ending was.
    const bool isFirst = !her.HasEndWith(him);
    // Lets her choose the same route again and start it from the beginning.
    her.way.is_ended = true;
    her.way.ends.insert(her.event.hers.route + "/" + ending);
    visit.Count("end");

    // Comes after the insertion, so that "aeb" counts the end just reached: if the event lists
    // nine, the ninth different one makes it due. Repeating an end leaves the size as it was.
    JsonValue::Array won = her.Award([&](const std::string& type, const Json& bonus) {
        if (type == "egb") return her.event.SecondsLeftFor(bonus) > 0;
        if (type == "aeb") return her.way.ends.size() == her.event.row["end_name_list"].Size();
        // An own bonus has to fit both the ending and the character, while "1eb" is due at
        // whichever end she reaches.
        const char* own = ending == "a" ? "seb" : ending == "b" ? "peb" : "sceb";
        return type == "1eb" || (type == own && bonus.GetAsString("event_chara_cd") == him);
    });
    return {{"route_end", 1}, {"route_clear_bonus", won}, {"first_chara_clear_flg", isFirst ? 1 : 0}};
}

JsonValue CompleteScenarioTicket(Visit& visit) {
    ScenarioReader her(visit);
    std::string ticket = visit.asked.GetAsString("ticket_cd");
    if (!her.MayRead(ticket)) throw NotOnHerWay(ticket);

    // Filled in before the ticket moves on, as these numbers describe the one she has just read.
    JsonValue reply{{"chapter_order_no", her.way.chapter},
                    {"ticket_order_no", her.way.ticket},
                    {"last_ticket_order_no", ToJson(her.Chapter()["tickets"].Size())}};
    ++her.way.ticket;
    visit.Count("read");
    // Both have to be used up: a mission behind the last ticket keeps her in the chapter. After
    // the fifth of five tickets with no mission behind it, the chapter turns, and next_ticket_cd
    // below is already the first of the new one.
    if (her.Ticket().empty() && her.Mission().IsNull()) {
        // On a branch, the first chapter read through is the end of the route.
        if (!her.way.ending.empty()) return With(reply, EndScenarioRoute(visit, her));
        her.TurnChapter();
    }
    return With(reply, {{"mission_cd", her.Mission().GetAsString("mission_cd")},
                        {"mission_group_cd", her.Mission().GetAsString("mission_type")},
                        {"next_ticket_cd", her.Ticket()}});
}

JsonValue CompleteScenarioMission(Visit& visit) {
    ScenarioReader her(visit);
    const std::string code = visit.asked.GetAsString("mission_cd"),
                      ending = visit.asked.GetAsString("route_type");
    // With no mission pending its code is empty, and a request without a code would match it;
    // hence the test for empty. At a fork the points are measured against the ending she asks for.
    if (code.empty() || code != her.Mission().GetAsString("mission_cd") ||
        her.event.hers.points < her.Required(ending))
        throw NotOnHerWay(code);

    if (her.IsAtFork()) {
        const std::string& route = her.event.hers.route;
        // Both ends have to be of this same route; those reached on others do not open "c".
        bool isSecretOpen = her.HasReached(route, "a") && her.HasReached(route, "b");
        // An ending without a column asks for 0 points in the check above, so it is here that
        // unknown ones are refused.
        if (ending != "a" && ending != "b" && !(ending == "c" && isSecretOpen)) throw NotOnHerWay(ending);
        her.way.ending = ending;
        her.TurnChapter();
    } else {
        visit.Count("mission");
    }
    // Stands last on purpose: once the mission counts as cleared it is no longer pending, and
    // IsAtFork above would be false.
    her.way.missions.insert(code);
    return Done();
}

// --- epilogues, bonuses and votes ---

bool OwnsEpilogue(const Visit& visit, const Json& epilogue) {
    return Has(visit.player.stories, epilogue.GetAsString("special_story_cd"));
}

// That of her partner comes first.
JsonValue ListEpilogues(Visit& visit) {
    ScenarioReader her(visit);
    const std::string him = her.Story().GetAsString("event_chara_cd");
    std::vector<Json> epilogues = her.event.row["event_epilog"]["chara_list"].Elements();
    // The partition is stable, so the others keep the order of the master behind his.
    std::ranges::stable_partition(
        epilogues, [&](const Json& epilogue) { return epilogue.GetAsString("event_chara_cd") == him; });
    JsonValue::Array rows;
    for (const Json& epilogue : epilogues) {
        // 2 is owned, 1 can be bought because she has reached an end with that character, 0 cannot
        // be bought yet.
        int status =
            OwnsEpilogue(visit, epilogue) ? 2 : int(her.HasEndWith(epilogue.GetAsString("event_chara_cd")));
        rows.push_back({{"epilog_item_cd", epilogue["epilog_item_cd"]},
                        {"chara_cd", epilogue["chara_cd"]},
                        {"event_chara_cd", epilogue["event_chara_cd"]},
                        {"purchase_status", status}});
    }
    return {{"avatar_max_flg", 0}, {"chara_list", rows}};
}

// The shop has sold it by now; a refusal takes that back.
void AfterEpilogueSold(Visit& visit, JsonValue&) {
    const std::string sold = visit.asked.GetAsString("shop_item_cd");
    // This runs after each purchase in the shop, so anything that is not an epilogue has to pass
    // through the loop without a match.
    for (const Json& row : visit.masters.Find("event/mst")["event_list"].Elements()) {
        Json epilogues = row["event_epilog"]["chara_list"],
             epilogue = FindRow(epilogues, "shop_item_cd", sold);
        if (epilogue.IsNull()) continue;

        ScenarioReader her(visit);
        if (!her.HasEndWith(epilogue.GetAsString("event_chara_cd")))
            throw Refusal{"1401", "NotSaleShopItemError", "このエピローグは、まだ購入できません。"};
        // The one just bought is already among her stories, so it counts towards the full set.
        if (std::ranges::all_of(epilogues.Elements(),
                                [&](const Json& each) { return OwnsEpilogue(visit, each); }))
            her.Award([](const std::string& type, const Json&) { return type == "aepi"; });
    }
}

JsonValue ListScenarioBonuses(Visit& visit) {
    Event event = Event::AskedEvenIfOver(visit, Event::Family::Scenario);
    JsonValue::Array rows;
    for (const Json& bonus : event.Bonuses()) {
        std::string code = bonus.GetAsString("event_bonus_cd");
        // A negative value means that the bonus has no limit; 0 is one whose time has run out and
        // still sets is_limit_flg.
        int64_t left = event.SecondsLeftFor(bonus);
        rows.push_back({{"special_item_cd", code},
                        {"get_flg", event.hers.bonuses.contains(code) ? 1 : 0},
                        {"is_limit_flg", left >= 0 ? 1 : 0},
                        {"limit_time", left}});
    }
    return {{"special_item_list", rows}};
}

JsonValue VoteWithLove(Visit& visit) {
    Event event = Event::Asked(visit, Event::Family::Scenario);
    std::string him = visit.asked.GetAsString("vote_chara_cd");
    // Checked before Use, so that no points go to someone the event does not list.
    if (FindRow(event.row["vote_chara_list"], "vote_chara_cd", him).IsNull()) throw NotOnHerWay(him);
    event.Use(visit.asked.GetAsLong("vote_parameter", 0), "投票しました", him);
    return Done();
}

const UserActions scenarioStoryActions{{"event/chara/change", ChangeScenarioRoute},
                                       {"event/user/mypagevisited", VisitScenarioMypage},
                                       {"event/story/list", ListScenarioStory},
                                       {"event/story/nextticket", NextScenarioTicket},
                                       {"event/story/valid", ValidateScenarioTicket},
                                       {"event/story/completeticket", CompleteScenarioTicket},
                                       {"event/story/completemission", CompleteScenarioMission},
                                       {"event/epilogue/get", ListEpilogues},
                                       {"event/bonus/specialitem", ListScenarioBonuses},
                                       {"event/parameter/vote", VoteWithLove}};
const Addition scenarioWayInStatus{"event/user/status", TellScenarioWay};
const Addition loveMissionInDeck{"event/deck/get", TellLoveMissionReached};
const Addition epilogueRules{"shop/buyitem", AfterEpilogueSold};

}  // namespace
}  // namespace localgame
