/*
 * Looks up tickets, missions and chapters in the masters, and works out from them and a player's
 * progress where she stands. Each search for a ticket goes through FirstTicketThat, which walks
 * the tickets in the order of route_tickets, so that order decides which is first and which comes
 * next. What is not found comes back as an empty value or a null pointer and not as an error, so
 * callers have to test for it.
 */
#include "localgame/actions/Routes.h"

namespace localgame::routes {
namespace {

std::vector<Ticket> AllTickets(const Data& masters) {
    std::vector<Ticket> tickets;
    std::map<std::string, int64_t> counts;
    for (const Json& row : masters.Find("route_tickets").Elements()) {
        std::string chapter = row.GetAsString("chapter_cd");
        // Tickets are numbered from 1 within their chapter, in the order of the rows: chapters A,
        // A, B give 1, 2, 1.
        tickets.push_back({row, masters.Row("story/list", "main_chapter_cd", chapter), ++counts[chapter]});
    }
    return tickets;
}

template <class Condition>
Ticket FirstTicketThat(const Data& masters, Condition condition) {
    std::vector<Ticket> tickets = AllTickets(masters);
    auto found = std::ranges::find_if(tickets, condition);
    return found == tickets.end() ? Ticket() : *found;
}

bool IsOnRoute(const Ticket& ticket, const std::string& partner, const std::string& route) {
    return ticket.Partner() == partner && ticket.chapter.GetAsString("route_type") == route;
}

std::string AnnouncementOfLetter(const Data& masters, const std::string& letter) {
    for (const Json& mission : masters.Find("mission/mst")["letterannouncement"].Elements())
        if (mission["conditions"].GetAsString("letter_cd") == letter)
            return mission.GetAsString("mission_cd");
    return {};
}

}  // namespace

// The pointer leads into cleared_missions, so it must not be kept across a change to that vector.
const ClearedMission* Routes::FindCleared(const std::string& missionCode) const {
    auto found = std::ranges::find(cleared_missions, missionCode, &ClearedMission::mission_cd);
    return found == cleared_missions.end() ? nullptr : &*found;
}

Ticket FindTicket(const Data& masters, const std::string& code) {
    return FirstTicketThat(masters, [&](const Ticket& ticket) { return ticket.Code() == code; });
}

Ticket FirstTicket(const Data& masters, const std::string& partner, const std::string& route) {
    return FirstTicketThat(masters, [&](const Ticket& ticket) { return IsOnRoute(ticket, partner, route); });
}

Ticket TicketAfter(const Data& masters, const Ticket& ticket) {
    // The search goes on past the given ticket and takes the next one of the same partner and
    // route, skipping those of others in between. The flag is captured by reference, so it
    // survives any copying of the condition. After the last ticket of a route the result is empty.
    bool isPassed = false;
    return FirstTicketThat(masters, [&](const Ticket& other) {
        if (isPassed) return IsOnRoute(other, ticket.Partner(), ticket.chapter.GetAsString("route_type"));
        isPassed = other.Code() == ticket.Code();
        return false;
    });
}

Ticket CurrentTicket(Visit& visit, const std::string& partner) {
    // With no ticket kept yet, or one that the masters do not have, she stands at the partner's
    // first ticket with an empty route type.
    Ticket ticket = FindTicket(visit.masters, ProgressWith(visit, partner).ticket_cd);
    return ticket ? ticket : FirstTicket(visit.masters, partner, "");
}

MissionRow FindMission(const Data& masters, const std::string& code) {
    // The type of a mission is the name of the group in which its row lies, such as "route" or
    // "letterannouncement".
    for (auto& [type, missions] : masters.Find("mission/mst").Members())
        if (Json row = FindRow(missions, "mission_cd", code); !row.IsNull()) return {type, row["conditions"]};
    return {};
}

bool IsAtFork(const Data& masters, const Progress& progress) {
    return FindMission(masters, progress.mission_cd).type == "route";
}

// An empty code finds nothing; otherwise it would match a chapter whose normal story has an empty
// ticket.
Json ChapterOfNormalStory(const Data& masters, const std::string& ticketCode) {
    for (const Json& chapter : masters.Find("story/list").Elements())
        if (!ticketCode.empty() && chapter["normal_story"].GetAsString("ticket_cd") == ticketCode)
            return chapter;
    return {};
}

Love BordersOf(const Data& masters, const std::string& partner) {
    auto missionOf = [&](const Ticket& ticket) {
        return FindMission(masters, ticket.row.GetAsString("mission_cd"));
    };
    // The borders are the conditions of the "route" mission on the partner's first ticket that has
    // one. Without such a ticket both fall back to 0.
    Ticket fork = FirstTicketThat(masters, [&](const Ticket& ticket) {
        return ticket.Partner() == partner && missionOf(ticket).type == "route";
    });
    Json conditions = missionOf(fork).conditions;
    return {conditions.GetAsLong("a_parameter", 0), conditions.GetAsLong("b_parameter", 0)};
}

std::string PendingMission(Visit& visit, const Ticket& current) {
    const Progress& progress = ProgressWith(visit, current.Partner());
    // The order is the priority: a mission already in progress, then the chapter's own if its
    // special story is visible and the mission is not cleared, and last the one announcing a
    // letter that she lacks.
    if (!progress.mission_cd.empty()) return progress.mission_cd;
    if (current.chapter["special_story"].GetAsInt("visible", 0)) {
        std::string announcement = current.chapter["mission"].GetAsString("mission_cd");
        if (!visit.player.Part<Routes>().FindCleared(announcement)) return announcement;
    }
    std::string letter = current.chapter["letter"].GetAsString("letter_cd");
    return Has(visit.player.letters, letter) ? "" : AnnouncementOfLetter(visit.masters, letter);
}

}  // namespace localgame::routes
