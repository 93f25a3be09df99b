#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "localgame/Visit.h"

// The partners' stories. Their chapters are the master story/list; route_tickets.json has each chapter's
// tickets in their order, with what they bring.
namespace localgame::routes {

inline constexpr const char* ticketItem = "nml_001_001";
inline constexpr const char* limitedTicketItem = "nml_013_001";
inline constexpr const char* keyItem = "nml_004_001";

// Where she stands with one partner.
struct Progress {
    std::string ticket_cd;  // empty: at the beginning
    std::string route;
    bool is_paid = false;
    int64_t selection_id = -1;
    std::string mission_cd;       // the ticket is read, and this stands behind it
    int64_t minigame_p_base = 0;  // her lesson points when she came to it
    // What the last ticket has brought, for a client that asks again.
    std::string completed_ticket_cd;
    Json completion;

    void List(FieldList& fields) {
        fields(NAMED(ticket_cd, route, is_paid, selection_id, mission_cd, minigame_p_base));
        fields(NAMED(completed_ticket_cd, completion));
    }
};

struct ClearedMission {
    std::string mission_cd, type, clear_type;

    void List(FieldList& fields) { fields(NAMED(mission_cd, type, clear_type)); }
};

struct Ending {
    std::string chara_cd, route;

    bool operator==(const Ending&) const = default;
    void List(FieldList& fields) { fields(NAMED(chara_cd, route)); }
};

struct Routes {
    static constexpr auto key = "routes";

    std::map<std::string, Progress> of_partner;
    std::set<std::string> read;  // tickets, ever
    std::vector<ClearedMission> cleared_missions;
    std::vector<Ending> endings;  // one each time

    // Null when she has not.
    const ClearedMission* FindCleared(const std::string& missionCode) const;
    void List(FieldList& fields) { fields(NAMED(of_partner, read, cleared_missions, endings)); }
};

// A ticket in its chapter. Both rows are null for one that belongs to no route.
struct Ticket {
    Json row;
    Json chapter;
    int64_t number = 0;  // in the chapter, from 1

    explicit operator bool() const { return !row.IsNull(); }
    std::string Code() const { return row.GetAsString("ticket_cd"); }
    std::string ChapterCode() const { return chapter.GetAsString("main_chapter_cd"); }
    std::string Partner() const { return chapter.GetAsString("chara_cd"); }
    int64_t LastNumber() const { return chapter.GetAsLong("ticket_count", 5); }
    bool EndsChapter() const { return number == LastNumber(); }
};

Ticket FindTicket(const Data& masters, const std::string& code);
// Of the common route, or of a branch.
Ticket FirstTicket(const Data& masters, const std::string& partner, const std::string& route);
// None before a fork, and behind an ending.
Ticket TicketAfter(const Data& masters, const Ticket& ticket);
// None for a partner without a story.
Ticket CurrentTicket(Visit& visit, const std::string& partner);
inline Progress& ProgressWith(Visit& visit, const std::string& partner) {
    return visit.player.Part<Routes>().of_partner[partner];
}

struct MissionRow {
    std::string type;  // the word under which mission/mst lists it; empty when it does not
    Json conditions;
};
MissionRow FindMission(const Data& masters, const std::string& code);
// The chapter before the fork is read, and she has not chosen her way yet.
bool IsAtFork(const Data& masters, const Progress& progress);
// The chapter whose avatar mission leads to that short story when it is cleared in the normal way; or null.
Json ChapterOfNormalStory(const Data& masters, const std::string& ticketCode);
// The love that each branch asks for.
Love BordersOf(const Data& masters, const std::string& partner);
// What stands in her way, or else what the chapter announces and she does not have yet. May be empty.
std::string PendingMission(Visit& visit, const Ticket& current);

inline Refusal OutOfPlace() {
    return {"0601", "UserStoryDataError",
            "物語の進みぐあいが変わっています。\nタイトルに戻って、読みなおしてください。"};
}

}  // namespace localgame::routes
